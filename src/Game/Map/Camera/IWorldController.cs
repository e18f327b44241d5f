namespace Lirra.Game;

/// <summary>Owns a location's camera: where it looks, and how far the player may move it.</summary>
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

    /// <summary>The view is kept inside the map.</summary>
    [NotAuthored] public bool IsBoundsChecking = true;

    /// <summary>2 shows half the width and height.</summary>
    [NotAuthored] public float ReferenceZoom = 1;

    /// <summary>The edges of the map within which the camera stays.</summary>
    [NotAuthored] public BoundsConstraints boundsConstraints = BoundsConstraints.All;

    /// <summary>Moves the camera to a collider's middle in so many seconds.</summary>
    public abstract void ShowTarget(Collider collider, float duration, Vector3 offset);

    public abstract void ShowTarget(GameObject target, float duration, Vector3 offset);

    /// <summary>Allows following, unless the player holds the map or another move runs.</summary>
    public abstract void RequestTracking();

    /// <summary>Called each frame by whoever is followed: pulls the camera a step nearer.</summary>
    public abstract void TrackCollider(Collider collider, float speed, Vector3 offset);

    /// <summary>A close-up that stays with a collider.</summary>
    /// <param name="povCenter">what the view's middle shows, seen from the collider's</param>
    /// <param name="objZoom">share of the view's height that the collider fills; 0 keeps the zoom</param>
    public abstract void BeginTrackCollider(Collider collider, Vector3 povCenter, float objZoom);

    /// <param name="restoreState">back to what the close-up began with</param>
    public abstract void EndTrackCollider(bool restoreState);

    /// <summary>Where the camera has to be to show a place at a zoom, as far as the map's edges let it.</summary>
    public abstract Vector3 GetCameraPosition(Vector3 position, float zoom);

    /// <summary>As which a collider is seen, in world units.</summary>
    public virtual float HeightOf(Collider collider) => collider.Bounds.Size.Y;

    /// <summary>Half the height of the view at zoom 1.</summary>
    public abstract float FindCameraSize();

    /// <summary>The place nearest to a position at which the view shows nothing beyond the map.</summary>
    public abstract Vector3 ConstraintPosition(Vector3 position);

    /// <summary>Puts the middle of the view there, for a scene of the story.</summary>
    public abstract void Look(Vector2 place);
}
