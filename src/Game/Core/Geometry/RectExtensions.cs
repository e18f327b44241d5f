namespace Lirra.Game;

public static class RectExtensions
{
    /// <summary>Grown on every side; shrunk by a negative length.</summary>
    public static Rect Inflated(this Rect r, Vector2 delta) => new(r.Min - delta, r.Size + 2 * delta);
}
