namespace Lirra.Game;

/// <summary>One target on the bar: its icon, and how much is left or a check mark.</summary>
public sealed class ChipTargetItem : Component
{
    /// <summary>For <see cref="FieldTarget.Chip"/> the object's name is the kind of piece.</summary>
    public FieldTarget fieldTarget;

    public UIWords.Keys uiKey;
    public LocalizedString description;

    /// <summary>How large a thing of the icon's picture is on the bar.</summary>
    public Vector3 GetWorldScaleFactor() => throw new NotImplementedException();

    public void PumpAnimate() => throw new NotImplementedException();
    public bool IsTargetItem(FieldTarget fieldTarget, string name) => throw new NotImplementedException();
}
