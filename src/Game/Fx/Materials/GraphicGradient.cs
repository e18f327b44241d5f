namespace Lirra.Game;

/// <summary>Tints an image or a text of the interface with two colours that run into each other.</summary>
public sealed class GraphicGradient : Component
{
    /// <summary>At angle 0 the colours of the upper and of the lower edge.</summary>
    public Color start = Color.White, end = Color.White;

    /// <summary>Degrees; at 90 the colours run from left (<see cref="end"/>) to right.</summary>
    [Range(-180f, 180f)] public float angle;

    /// <summary>Otherwise the angle is that on the screen, also in a long rectangle.</summary>
    public bool ignoreRatio = true;

    Graphic? graphic;

    protected override void OnEnable()
    {
        graphic = Get<Graphic>();
        graphic?.CornerTint = Tint;
    }

    protected override void OnDisable() => graphic?.CornerTint = null;

    Color Tint(Vector2 at)
    {
        var rect = graphic!.Rect;
        var dir = UIGradientUtils.RotationDir(angle);
        if (!ignoreRatio)
            dir = UIGradientUtils.CompensateAspectRatio(rect, dir);
        return Color.Lerp(end, start, (UIGradientUtils.LocalPositionMatrix(rect, dir) * at).Y);
    }

    public static class UIGradientUtils
    {
        /// <summary>Turns a place into one along and across a gradient.</summary>
        public readonly record struct Matrix2x3(float m00, float m01, float m02, float m10, float m11, float m12)
        {
            public static Vector2 operator *(in Matrix2x3 m, Vector2 v)
                => new(m.m00 * v.X - m.m01 * v.Y + m.m02, m.m10 * v.X + m.m11 * v.Y + m.m12);
        }

        public static Vector2 RotationDir(float angle)
        {
            var (sin, cos) = MathF.SinCos(float.DegreesToRadians(angle));
            return new(cos, sin);
        }

        public static Vector2 CompensateAspectRatio(Rect rect, Vector2 dir)
            => Vector2.Normalize(new(dir.X * rect.Height / rect.Width, dir.Y));

        /// <summary>The rectangle's middle becomes (0.5, 0.5), its edges 0 and 1 along the direction.</summary>
        public static Matrix2x3 LocalPositionMatrix(Rect rect, Vector2 dir)
        {
            var (c, s) = (dir.X, dir.Y);
            var (min, size) = (rect.Min, rect.Size);
            var (ax, ay) = (min.X / size.X + .5f, min.Y / size.Y + .5f);
            return new(c / size.X, s / size.Y, -(ax * c - ay * s - .5f), s / size.X, c / size.Y, -(ax * s + ay * c - .5f));
        }
    }
}
