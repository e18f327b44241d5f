namespace Lirra.Game;

public sealed partial class Analytics
{
    public static class AWSEvent
    {
        /// <summary>The story of one played level, filled while it is played. The names are those of the report.</summary>
        public sealed class LevelFinishData
        {
            /// <summary>Seconds: of all attempts, and of this one.</summary>
            public long time_spent_all, time_spent;

            public int gold_spent, gold_gained, cheshires_spent;
            public int win_moves, added_moves;

            /// <summary>"won", "lost" or "exit".</summary>
            public string? status;

            public bool is_skip_burn;
            public int sessions, reshuffles, wrong_moves;
            public int activated_crossbomb, activated_bomb, activated_colorbomb, activated_petard;
            public int combo_crossbomb, combo_bomb, combo_colorbomb, combo_petard;
            public int combo_colorbomb_crossbomb, combo_colorbomb_bomb, combo_colorbomb_petard;
            public int combo_crossbomb_bomb, combo_petard_crossbomb, combo_petard_bomb;
        }
    }
}
