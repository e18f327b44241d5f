namespace Lirra.Game;

/// <summary>Passes its own width, height or both on to a child.</summary>
public sealed class ChildSizeFitter : Component, IResized
{
    public enum Axis { Horizontal, Vertical, Both }

    public Box? child;
    public Axis axis;

    void IResized.OnResized()
    {
        if (!child.Exists() || Object.Box is not { } own)
            return;
        child.SizeDelta = new(axis == Axis.Vertical ? child.Size.X : own.Size.X, axis == Axis.Horizontal ? child.Size.Y : own.Size.Y);
    }
}
