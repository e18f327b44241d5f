namespace Lirra.Game;

/// <summary>Owns the map's camera.</summary>
public abstract class IWorldController : Component
{
    [System.Flags]
    public enum BoundsConstraints
    {
        None = 0,
        Left = 1,
        Top = 2,
        Right = 4,
        Bottom = 8,
        All = 255,
    }

    /// <summary>Following a collider is allowed.</summary>
    [NotAuthored] public bool CanTrack;

    /// <summary>The player may drag and zoom.</summary>
    [NotAuthored] public bool IsInputEnabled = true;

    [NotAuthored] public bool IsBoundsChecking = true;

    /// <summary>2 shows half the width and height.</summary>
    [NotAuthored] public float ReferenceZoom = 1;

    /// <summary>The edges of the map within which the camera stays.</summary>
    [NotAuthored] public BoundsConstraints boundsConstraints = BoundsConstraints.All;

    /// <summary>Moves the camera there in so many seconds.</summary>
    public abstract void ShowTarget(GameObject target, float duration, Vector3 offset);
}
