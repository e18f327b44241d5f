namespace Lirra.Game;

/// <summary>Says how large a hole over this object is, or sends the hole to another rectangle.</summary>
public sealed class SmoothHoleTarget : Component
{
    /// <summary>Full width and height.</summary>
    public Vector2 radius;

    public Box? customTarget;

    public Vector2 holeRadius
    {
        get
        {
            if ((customTarget.OrNone() ?? Object.Box) is { } box)
                radius = box.Size;
            return radius;
        }
    }
}
