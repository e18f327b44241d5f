namespace Lirra.Runtime;

/// <summary>Shows a figure on a canvas, its origin on the pivot of its rectangle.</summary>
[AnimationStage(AnimationStage.Skeletons)]
public class SkeletonGraphic : Graphic, ISkeletonView
{
    readonly SkeletonHolder holder;

    public SkeletonGraphic() => holder = new(this);

    [Authored]
    public SkeletonData? Data
    {
        get => holder.Data;
        set => holder.Data = value;
    }

    /// <summary>Played from the start, in a loop.</summary>
    [Authored]
    public string Animation
    {
        get => holder.Animation;
        set => holder.Animation = value;
    }

    [Authored]
    public string Skin
    {
        get => holder.Skin;
        set => holder.Skin = value;
    }

    [Authored] public float TimeScale { get; set; } = 1;

    [Authored]
    public FigureLook? Look
    {
        get => holder.Look;
        set => holder.Look = value;
    }

    [Authored]
    public bool FlipX
    {
        get => holder.FlipX;
        set => holder.FlipX = value;
    }

    [Authored]
    public bool FlipY
    {
        get => holder.FlipY;
        set => holder.FlipY = value;
    }

    public Skeleton Skeleton => holder.Live;

    protected override void Animate()
    {
        if (Data != null)
            Skeleton.Update(Clock.Delta * TimeScale);
    }

    protected internal override void Draw(Painter painter)
    {
        // A canvas counts in the units of the files, the figure in those of the world.
        if (Data != null && Tint.A > 0)
            Skeleton.Draw(painter, Matrix4x4.CreateScale(Sprite.UnitsPerWorld) * Object.ToWorld, Tint);
    }
}
