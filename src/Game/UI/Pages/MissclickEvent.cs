namespace Lirra.Game;

/// <summary>Hears a press anywhere beside its targets: how a tooltip or a small panel closes itself.</summary>
public sealed class MissclickEvent : Component
{
    public List<GameObject> targets = [];
    public readonly Signal action = new();

    protected override void Step()
    {
        if (Pointer.WentDown && !targets.Exists(target => IsPointInTarget(target, Pointer.Position)))
            action.Invoke();
    }

    /// <summary>The lower and left edge belong to a target, the upper and right one don't.</summary>
    public static bool IsPointInTarget(GameObject? target, Vector2 point)
    {
        if (!target.Exists())
            return false;
        if (target.Get<BoxBounds2D>() is { } bounds)
            return bounds.IsScreenPointerInBounds(point);
        if (target.Box is not { } box || !Camera.Main.Exists())
            return false;
        Span<Vector3> corners = stackalloc Vector3[4];
        box.WorldCorners(corners);
        var at = Camera.Main.ToWorld(point);
        return at.X >= corners[0].X && at.Y >= corners[0].Y && at.X < corners[2].X && at.Y < corners[2].Y;
    }
}
