namespace Lirra.Runtime;

/// <summary>Shows a figure in the world.</summary>
[AnimationStage(AnimationStage.Skeletons)]
public sealed class SkeletonView : Renderer, ISkeletonView
{
    Skeleton? skeleton;
    string skin = "";

    [Authored] public SkeletonData? Data { get; set; }

    /// <summary>Played from the start, in a loop.</summary>
    [Authored] public string Animation { get; set; } = "";

    [Authored] public Color Color { get; set; } = Color.White;
    [Authored] public float TimeScale { get; set; } = 1;
    [Authored] public bool FlipX { get; set; }
    [Authored] public bool FlipY { get; set; }

    public float Alpha
    {
        get => Color.A;
        set => Color = Color.WithAlpha(value);
    }

    [Authored]
    public string Skin
    {
        get => skeleton?.Skin ?? skin;
        set
        {
            skin = value;
            if (skeleton != null)
                skeleton.Skin = value;
        }
    }

    public bool IsValid => Data != null;

    public Skeleton Skeleton
    {
        get
        {
            if (skeleton == null || skeleton.Data != Data)
            {
                skeleton = new(Data ?? throw new InvalidOperationException($"{this} has no skeleton data")) { Skin = skin };
                if (Animation != "")
                    skeleton.State.Set(0, Animation, true);
                skeleton.Apply();
            }
            return skeleton;
        }
    }

    public SkeletonState State => Skeleton.State;

    public void SetupPose() => Skeleton.SetupPose();

    public void Advance(float seconds) => Skeleton.Update(seconds);

    protected override void Animate()
    {
        if (Data != null)
            Skeleton.Update(Clock.Delta * TimeScale);
    }

    public override Bounds LocalBounds => Data != null ? Flipped.Bounds : default;

    protected internal override void Draw(Painter painter)
    {
        if (Data != null && Color.A > 0)
            Flipped.Draw(painter, Object.ToWorld, Color * Object.PoseTint);
    }

    Skeleton Flipped
    {
        get
        {
            (Skeleton.FlipX, Skeleton.FlipY) = (FlipX, FlipY);
            return Skeleton;
        }
    }
}
