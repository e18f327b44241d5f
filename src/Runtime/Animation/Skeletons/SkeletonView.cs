/*
 * Passes the figure's settings to a holder and works on the live skeleton it returns: Animate
 * moves it on, Draw paints it and LocalBounds measures it. These three check Data first, because
 * reading Skeleton without data throws.
 */
namespace Lirra.Runtime;

/// <summary>Shows a figure in the world.</summary>
[AnimationStage(AnimationStage.Skeletons)]
public sealed class SkeletonView : Renderer, ISkeletonView
{
    readonly SkeletonHolder holder;

    public SkeletonView() => holder = new(this);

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

    [Authored] public Color Color { get; set; } = Color.White;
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

    /// <summary>Its time stands still, whatever it plays: while nobody sees it, for instance.</summary>
    public bool IsResting { get; set; }

    protected override void Animate()
    {
        // Resting also leaves ToGround as it was, while Draw goes on painting the figure.
        if (Data == null || IsResting)
            return;
        Skeleton.ToGround = Object.ToWorld;
        // With a TimeScale of 0.5, a frame of 0.02 seconds moves the figure on by 0.01.
        Skeleton.Update(Clock.Delta * TimeScale);
    }

    /// <summary>
    /// Asking for the bounds builds the figure if none is live yet.
    /// </summary>
    public override Bounds LocalBounds => Data != null ? Skeleton.Bounds : default;

    protected internal override void Draw(Painter painter)
    {
        // At zero alpha only the painting is skipped; Animate still moves the time on.
        var tint = Color * Shade;
        if (Data != null && tint.A > 0)
            Skeleton.Draw(painter, Object.ToWorld, tint);
    }
}
