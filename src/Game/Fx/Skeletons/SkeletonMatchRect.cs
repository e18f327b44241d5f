namespace Lirra.Game;

/// <summary>Scales a figure so that it fills this rectangle, whatever size the rectangle gets.</summary>
public sealed class SkeletonMatchRect : Component, IResized
{
    public SkeletonGraphic? skeletonGraphic;

    /// <summary>Not stretched: as large as fits.</summary>
    public bool preserveAspect;

    protected override void OnEnable() => UpdateDimensions();

    public void OnResized() => UpdateDimensions();

    void UpdateDimensions()
    {
        if (!skeletonGraphic.Exists() || !skeletonGraphic.IsValid || Object.Box is not { } box)
            return;
        var drawn = skeletonGraphic.Skeleton.Bounds.Size * Sprite.UnitsPerWorld;
        if (drawn.X <= 0 || drawn.Y <= 0)
            return;
        var (x, y) = (box.SizeDelta.X / drawn.X, box.SizeDelta.Y / drawn.Y);
        if (preserveAspect)
            x = y = MathF.Min(x, y);
        skeletonGraphic.Object.LocalScale = new(x, y, 0);
    }
}
