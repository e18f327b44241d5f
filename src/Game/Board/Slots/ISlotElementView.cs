namespace Lirra.Game;

/// <summary>Something that hangs on a slot and comes and goes with it when a large field scrolls.</summary>
public abstract class ISlotElementView : Component
{
    /// <summary>Seconds.</summary>
    public float showDuration = 0.25f, hideDuration = 0.25f;

    /// <summary>Keeps it whole although it reaches beyond the field's edge.</summary>
    public abstract void IgnoreMask();

    public abstract void Show();
    public abstract void Hide();
}
