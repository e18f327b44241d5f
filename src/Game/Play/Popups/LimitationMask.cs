namespace Lirra.Game;

/// <summary>The level screen's counter of what ends the level: moves or time.</summary>
public sealed class LimitationMask : Component
{
    static LimitationMask? current;

    public static LimitationMask? main => current.OrNone();

    public GameObject moves = null!, time = null!;

    protected override void OnEnable()
    {
        current = this;
        var isTimed = LevelProfileUtils.Current?.limitation == Limitation.Time;
        moves.IsActive = !isTimed;
        time.IsActive = isTimed;
    }
}
