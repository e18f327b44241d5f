namespace Lirra.Game;

/// <summary>A booster at work in the level: made anew for each use, it ends by destroying itself.</summary>
public abstract class IBoosterLogic : InventoryObject
{
    static IBoosterLogic? active;

    public static IBoosterLogic? current => active.OrNone();

    /// <summary>The board takes no moves meanwhile.</summary>
    public bool turnOffController = true;

    /// <summary>Called with whether the booster was spent.</summary>
    [NotAuthored] public Action<bool> onBoosterFinished = static _ => { };

    protected override void OnEnable()
    {
        if (turnOffController)
            TurnController(false);
        active = this;
        StartRoutine(Logic());
    }

    /// <summary>The last one called; the one before may still be on its way out.</summary>
    protected bool IsCurrent => active == this;

    protected override void OnDisable()
    {
        if (!IsCurrent)
            return;
        active = null;
        if (turnOffController)
            TurnController(true);
    }

    /// <summary>What the booster does, step by step.</summary>
    protected abstract IEnumerator Logic();

    /// <summary>The player puts it back.</summary>
    public abstract void Stop();

    public static void TurnController(bool on)
    {
        if (ControlAssistant.main is { } control)
            control.Enabled = on;
    }
}
