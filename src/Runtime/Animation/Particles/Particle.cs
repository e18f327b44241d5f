namespace Lirra.Runtime;

/// <summary>One flying picture. Lengths count in slots from the view, or from the world's origin for views that leave a trail.</summary>
public struct Particle
{
    public Vector2 Position, Velocity;
    public float Age, Life;

    /// <summary>Width at the start; the end width keeps its share of it.</summary>
    public float StartSize;

    /// <summary>End width as a share of <see cref="StartSize"/>.</summary>
    public float Growth;

    public Color StartColor;
    public float Angle, Spin, Fall;
    internal ParticleLook Look;
    internal Sprite Sprite;

    public readonly float Progress => Math.Clamp(Age / Life, 0, 1);

    public readonly float Size => StartSize * (1 + (Growth - 1) * Progress);

    /// <summary>The colour it has now, with its fading.</summary>
    public readonly Color Color
    {
        get
        {
            if (Look.Shrinks)
                return StartColor;
            var left = 1 - Progress;
            return StartColor.WithAlpha(StartColor.A * (Look.IsLight ? left : MathF.Min(1, left * 3)));
        }
    }
}
