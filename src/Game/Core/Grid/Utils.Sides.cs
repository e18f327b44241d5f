namespace Lirra.Game;

// Arithmetic of directions. Whatever is not one of the eight counts as Side.Null.
public static partial class Utils
{
    /// <summary>Clockwise from the top.</summary>
    public static readonly Side[] allSides =
        [Side.Top, Side.TopRight, Side.Right, Side.BottomRight, Side.Bottom, Side.BottomLeft, Side.Left, Side.TopLeft];

    public static readonly Side[] straightSides = [Side.Top, Side.Bottom, Side.Right, Side.Left];
    public static readonly Side[] slantedSides = [Side.TopLeft, Side.TopRight, Side.BottomRight, Side.BottomLeft];
    public static readonly Side[] horizontalSides = [Side.Left, Side.Right];
    public static readonly Side[] verticalSides = [Side.Top, Side.Bottom];

    public static bool IsStraightSide(Side side) => side is >= Side.Top and <= Side.Left;
    public static bool IsSlantedSide(Side side) => side is >= Side.TopRight and <= Side.BottomLeft;
    public static bool IsHorizontalSide(Side side) => side is Side.Right or Side.Left;
    public static bool IsVerticalSide(Side side) => side is Side.Top or Side.Bottom;

    /// <summary>Each step turns by 45 degrees clockwise, a negative one the other way.</summary>
    public static Side RotateSide(Side side, int steps) => allSides[(Array.IndexOf(allSides, side) + steps) & 7];

    public static Side MirrorSide(Side side) => side switch
    {
        Side.Top => Side.Bottom,
        Side.Bottom => Side.Top,
        Side.Right => Side.Left,
        Side.Left => Side.Right,
        Side.TopRight => Side.BottomLeft,
        Side.TopLeft => Side.BottomRight,
        Side.BottomRight => Side.TopLeft,
        Side.BottomLeft => Side.TopRight,
        _ => Side.Null,
    };

    /// <summary>One step towards the side.</summary>
    public static int2 SideOffset(Side side) => new(SideOffsetX(side), SideOffsetY(side));

    /// <summary>The same step in the world, a unit along each axis.</summary>
    public static Vector3 SideVector(Side side) => new(SideOffsetX(side), SideOffsetY(side), 0);

    public static int SideOffsetX(Side side) => side switch
    {
        Side.Right or Side.TopRight or Side.BottomRight => 1,
        Side.Left or Side.TopLeft or Side.BottomLeft => -1,
        _ => 0,
    };

    public static int SideOffsetY(Side side) => side switch
    {
        Side.Top or Side.TopRight or Side.TopLeft => 1,
        Side.Bottom or Side.BottomRight or Side.BottomLeft => -1,
        _ => 0,
    };

    public static Side SideHorizontal(Side side) => SideOffsetX(side) switch { > 0 => Side.Right, < 0 => Side.Left, _ => Side.Null };
    public static Side SideVertical(Side side) => SideOffsetY(side) switch { > 0 => Side.Top, < 0 => Side.Bottom, _ => Side.Null };

    /// <summary>Degrees, counter-clockwise from the right.</summary>
    public static float SideToAngle(Side side) => side switch
    {
        Side.TopRight => 45,
        Side.Top => 90,
        Side.TopLeft => 135,
        Side.Left => 180,
        Side.BottomLeft => 225,
        Side.Bottom => 270,
        Side.BottomRight => 315,
        _ => 0,
    };

    /// <summary>The side that points the same way, however far the direction reaches.</summary>
    public static Side DirectionToSide(int2 direction) => (Math.Sign(direction.x), Math.Sign(direction.y)) switch
    {
        (1, 1) => Side.TopRight,
        (1, 0) => Side.Right,
        (1, -1) => Side.BottomRight,
        (0, 1) => Side.Top,
        (0, -1) => Side.Bottom,
        (-1, 1) => Side.TopLeft,
        (-1, 0) => Side.Left,
        (-1, -1) => Side.BottomLeft,
        _ => Side.Null,
    };

    /// <summary>The straight sides that make up a side: the vertical one first.</summary>
    public static List<Side> GetBaseSides(Side side)
    {
        var sides = new List<Side>(2);
        if (SideVertical(side) is var vertical and not Side.Null)
            sides.Add(vertical);
        if (SideHorizontal(side) is var horizontal and not Side.Null)
            sides.Add(horizontal);
        return sides;
    }
}
