namespace Lirra.Game;

/// <summary>The opponent of duel levels. There is none yet: it is always the player's turn.</summary>
public sealed class AiAssistant : AssistantSingleton<AiAssistant>
{
    /// <summary>Slots that carry the player's jam and the opponent's.</summary>
    [NotAuthored] public int jamAcount, jamBcount;

    [NotAuthored] public bool playerTurn = true;

    public enum BotType
    {
        Noob = 0,
        Normal = 1,
        Profi = 2,
        ExtraProfi = 3,
    }
}
