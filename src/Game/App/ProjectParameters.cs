namespace Lirra.Game;

/// <summary>Settings of the whole game, written with the start-up scene.</summary>
public sealed class ProjectParameters : AssistantSingleton<ProjectParameters>
{
    /// <summary>Frames a second.</summary>
    public int FPS = 60;

    /// <summary>The largest field, in slots, that the level camera fits to the screen.</summary>
    public int max_field_width = 9, max_field_height = 10;

    /// <summary>Of falling pieces, in world units and seconds.</summary>
    public float chip_acceleration = 20, chip_max_velocity = 17;

    /// <summary>Seconds.</summary>
    public float swap_duration = 0.2f;

    /// <summary>Seconds between two pieces that leave a generator or pass a slot straight down.</summary>
    public float chip_gravity_delay;

    /// <summary>Minutes for one life.</summary>
    public int refilling_time = 30;

    /// <summary>Seconds without a move until the board shows which way things fall.</summary>
    public float gravityAnimationDelay = 5;

    /// <summary>World units between the centres of two neighbouring slots.</summary>
    public float slot_offset = 0.7111111f;

    public string ios_AppID = "";

    /// <summary>From this current level on the player may skip the bonus stage of a won level.</summary>
    public int skipBurnLastMovesFromLevel;

    /// <summary>The current level at which the game may ask to send notifications.</summary>
    public int notificationWindowActivationLevel = 8;

    /// <summary>Seconds.</summary>
    public float reshuffleDelay = 1;

    /// <summary>The lowest current level at which the daily reward can be doubled.</summary>
    public int doubleDailyMinLevel = 10;

    public LevelSettings levelSettings = new();

    /// <summary>Praise for moves with many matches, the least demanding first.</summary>
    public List<ComboFeedback.Feedback> feedbacks = [];

    protected override void OnCreate() => Clock.TargetRate = FPS;

    /// <summary>Amounts of gold.</summary>
    public sealed class LevelSettings
    {
        public int normalGoldReward, hardGoldReward;
        public int burnSimpleBombGold, burnCrossBombGold, burnColorBombGold, burnLadybirdGold;
    }
}
