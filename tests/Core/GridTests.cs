/*
 * Checks the arithmetic of the eight directions and of int2 coordinates through plain calls, with
 * no world or scene. Directions are checked by laws that tie the helpers to one another, then by
 * fixed examples of turning. Coordinates are checked by operators, parsing and bounds. No state is
 * shared but the read-only list of sides.
 */
namespace Lirra.Tests.Core;

public class GridTests
{
    static readonly Side[] around = Utils.allSides;

    [Fact]
    public void DirectionsTurnMirrorAndPointAsTheyLie()
    {
        foreach (var side in around)
        {
            Assert.Equal(side, Utils.MirrorSide(Utils.MirrorSide(side)));
            Assert.Equal(Utils.MirrorSide(side), Utils.RotateSide(side, 4));
            Assert.Equal(int2.zero, Utils.SideOffset(side) + Utils.MirrorSide(side));
            Assert.Equal(side, Utils.DirectionToSide(Utils.SideOffset(side) * 3));
            Assert.Equal(Utils.SideOffset(side), Utils.GetBaseSides(side).Aggregate(int2.zero, (sum, part) => sum + part));
            // Cos of 90 degrees comes out in floats as a tiny non-zero number whose sign would be
            // -1 or 1, so four decimals are kept before the sign is taken.
            var angle = Utils.SideToAngle(side) * MathF.PI / 180;
            Assert.Equal((Math.Sign(MathF.Round(MathF.Cos(angle), 4)), Math.Sign(MathF.Round(MathF.Sin(angle), 4))), (Utils.SideOffsetX(side), Utils.SideOffsetY(side)));
        }
        Assert.Equal([Side.Top, Side.Right], Utils.GetBaseSides(Side.TopRight));
    }

    /// <summary>
    /// Positive steps go clockwise: Left plus 3 passes TopLeft and Top and ends at TopRight. Null
    /// counts as the place before Top.
    /// </summary>
    [Theory]
    [InlineData(Side.Top, 8, Side.Top)]
    [InlineData(Side.Top, -1, Side.TopLeft)]
    [InlineData(Side.Left, 3, Side.TopRight)]
    [InlineData(Side.Null, 1, Side.Top)]
    [InlineData(Side.Null, 0, Side.TopLeft)]
    public void TurnsInStepsOf45Degrees(Side side, int steps, Side expected) => Assert.Equal(expected, Utils.RotateSide(side, steps));

    [Fact]
    public void NoCoordinateIsNotTheCoordinateThatMarksNone()
    {
        int2? none = null;
        Assert.False(none == int2.Null);
        Assert.True(none == null);
        Assert.Equal(new int2(int.MinValue, int.MinValue), int2.Null);
    }

    [Fact]
    public void CoordinatesReckonAndRead()
    {
        Assert.Equal(new int2(8, -3), new int2(2, 3) * new int2(4, -1));
        Assert.Equal(new int2(-1, -1), int2.zero + Side.BottomLeft);
        Assert.Equal(new int2(5, 4), new int2(5, 5) - Side.Top);
        Assert.Equal(new int2(12, -3), int2.Parse("12x-3"));
        // Whatever follows the second number is ignored.
        Assert.Equal(new int2(1, 2), int2.Parse("1x2x3"));
        Assert.Throws<FormatException>(() => int2.Parse("12,3"));
        Assert.Equal("(0, -7)", new int2(0, -7).ToString());
        Assert.Equal(5, int2.zero.Magnitude(new(3, 4)));
        // The upper bounds belong to the area: 2 is a hit, 3 is not.
        Assert.True(new int2(2, 2).IsItHit(0, 0, 2, 2));
        Assert.False(new int2(3, 2).IsItHit(0, 0, 2, 2));
    }
}
