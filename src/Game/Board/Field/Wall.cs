namespace Lirra.Game;

/// <summary>A piece of the border around a field: a straight side along a slot's edge, or a corner.</summary>
public sealed class Wall : Component, IShowHideAnimation
{
    /// <summary>By how much more than its depth a straight side makes room for an inner corner, in world units.</summary>
    const float InnerCorner = 0.46f;

    /// <summary>Half the depth of the border, in world units.</summary>
    public static float thickness { get; private set; }

    /// <summary>How far from the slot's edge the piece's middle lies.</summary>
    public float offset;

    /// <summary>Depth and length.</summary>
    public Vector2 size;

    ClipPlayer? _animation;
    SpriteView _spriteRenderer = null!;
    Side _side;
    bool _straight;

    protected override void OnCreate()
    {
        thickness = size.X / 2;
        _animation = Get<ClipPlayer>();
        _spriteRenderer = Get<SpriteView>()!;
    }

    /// <param name="position">centre of the cell on whose edge or corner it stands</param>
    /// <param name="inside">a corner that turns into a notch</param>
    public static Wall CreateWall(Side side, Vector3 position, bool inside, GameObject? parent = null)
    {
        var straight = Utils.IsStraightSide(side);
        var wall = Assets.Copy<Wall>(straight ? "WallSide" : inside ? "WallCornerInside" : "WallCornerOutside", parent);
        wall.Initialize(side, position, straight, inside);
        return wall;
    }

    public void Initialize(Side side, Vector3 position, bool straight, bool inside)
    {
        (_side, _straight) = (side, straight);
        Object.Name = "Wall_" + side;
        Object.Angle += Utils.SideToAngle(side) - (straight ? 0 : inside ? 225 : 45);
        Object.LocalPosition = position + Utils.SideVector(side) * (offset + ProjectParameters.main.slot_offset / 2);
    }

    /// <summary>Shortens a straight side where it meets outer corners: at its clockwise end, at the other.</summary>
    public void CutOutside(bool begin, bool end) => Cut(begin, end, size.X);

    /// <summary>Shortens it where it meets inner corners; when nothing is left the piece goes.</summary>
    public void CutInside(bool begin, bool end) => Cut(begin, end, size.X + InnerCorner);

    void Cut(bool begin, bool end, float room)
    {
        if (!_straight || !begin && !end)
            return;
        var drawn = _spriteRenderer.DrawnSize;
        drawn.Y -= room / 2 * ((begin ? 1 : 0) + (end ? 1 : 0));
        if (drawn.Y <= 0)
        {
            Object.IsActive = false;
            return;
        }
        _spriteRenderer.Size = drawn;
        // What is cut from one end moves the middle towards the other.
        Object.LocalPosition += Utils.SideVector(Utils.RotateSide(_side, -2)) * (room / 4 * ((begin ? 1 : 0) - (end ? 1 : 0)));
    }

    public void OnShowAnimation() => _animation.OrNone()?.Play("WallIn");
    public void OnHideAnimation() => _animation.OrNone()?.Play("WallOut");
    public GameObject GetTransform() => Object;
}
