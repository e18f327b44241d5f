namespace Lirra.Game;

/// <summary>
/// A path that winds up round a stand, each turn smaller than the one below, and where its places are seen. A place is flat: how far
/// along the path, and how far from the wall. Lengths are those of the drawings; the view's middle is the middle of the path in front.
/// </summary>
public sealed class Spiral : Component
{
    /// <summary>Lengths of the drawings in a world unit.</summary>
    public const float Unit = 180;

    /// <summary>In front at 1, at the side at 0, and below it behind the wall. From here on things are faint, and no longer seen.</summary>
    public const float Faint = 0.27f, Gone = 0.1f;

    /// <summary>Of pictures that lie before the heroine; the interface does not see it either.</summary>
    const int NearLayer = 2;

    public RoundWorldController world = null!;

    /// <summary>The path as it lies straight, in the drawing's own lengths: where the heroine walks, out of sight.</summary>
    public NavLinePath path = null!;

    /// <summary>Length of a turn, height of the next one above it, and its size beside this one's.</summary>
    public float turn = 3600, rise = 560, shrink = 0.68f;

    /// <summary>Half widths of the wall and of the plate's edge.</summary>
    public float wall = 352, edge = 573;

    /// <summary>How deep the floor looks in front, how far its sides hang back, and how wide it is drawn.</summary>
    public float floor = 180, bow = 84, width = 140;

    /// <summary>Where the path begins and ends.</summary>
    public float from = -7200, to = 18000;

    /// <summary>A place on the path, as it is seen.</summary>
    public readonly record struct Spot(Vector2 Place, float Size, float Near)
    {
        public float Alpha => Math.Clamp((Near - Gone) / (Faint - Gone), 0, 1);
    }

    /// <summary>How long a turn is drawn where it passes the view.</summary>
    public float LengthInFront => (wall + edge) / 2 * MathF.Tau;

    /// <summary>How far along the path the view is.</summary>
    public float View => world.GetAngleRad() / MathF.Tau * turn;

    /// <summary>The angle of the world at which a place is in the middle of the back; it is in front half a turn before.</summary>
    public float AngleOf(float along) => MathF.PI + along / turn * MathF.Tau;

    /// <summary>How far along the path, and how far down from the wall, a point of the straight path's world is.</summary>
    public Vector2 ToPlace(Vector3 world) => path.Object.ToLocal(world) is var place ? new(place.X, place.Y) : default;

    protected override void OnCreate()
    {
        foreach (var button in world.Object.GetAllBelow<LevelButton2D>())
        {
            button.Object.Add<HatElement>();
            foreach (var view in button.Object.GetAllBelow<Renderer>(inactive: true))
                view.Object.Layer = NearLayer;
        }
    }

    /// <param name="ahead">along the path, from the view</param>
    /// <param name="lane">0 at the wall, 1 at the edge</param>
    /// <param name="up">above the floor</param>
    public Spot See(float ahead, float lane, float up = 0)
    {
        var (angle, size) = (MathF.Tau * ahead / turn, MathF.Pow(shrink, ahead / turn));
        var (sin, near) = MathF.SinCos(angle);
        var depth = (lane - 0.5f) * floor * (0.35f + 0.65f * MathF.Max(near, 0));
        var down = -rise * (1 - size) / (1 - shrink) + size * (bow * (near - 1) + depth - up);
        return new(new Vector2(size * (wall + (edge - wall) * lane) * sin, -down) / Unit, size, near);
    }
}
