namespace Lirra.Game;

/// <summary>One target on the popup before a level.</summary>
public sealed class TargetItemView : Component
{
    public void Initialize(ChipTargetItem targetItem, int count) => throw new NotImplementedException();
}
