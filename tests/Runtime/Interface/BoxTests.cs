/*
 * Checks how a Box gets its rectangle from its parent's, by anchors, pivot, size delta and
 * anchored position. The tests change one side, such as the parent's size, the object's position
 * or its parent, and read the other. The last one builds boxes from markup and compares them with
 * their copies.
 */
namespace Lirra.Tests.Runtime;

public class BoxTests : InterfaceTest
{
    /// <summary>
    /// In the third row the anchors span the whole parent, so the size is 400 − 40 by 200 − 20, and
    /// the centred pivot leaves 20 and 10 at the edges. In the last, anchors at 0.25 and 0.75 give
    /// 100 to 300.
    /// </summary>
    [Theory]
    // anchors, pivot, size delta, place → left, bottom, width, height within a parent of 400 × 200
    [InlineData("0.5,0.5", "0.5,0.5", "0.5,0.5", "100,50", "0,0", "150,75,100,50")]
    [InlineData("0,1", "0,1", "0,1", "100,50", "10,-10", "10,140,100,50")]
    [InlineData("0,0", "1,1", "0.5,0.5", "-40,-20", "0,0", "20,10,360,180")]
    [InlineData("0,0", "1,0", "0.5,0", "0,30", "0,5", "0,5,400,30")]
    [InlineData("0.25,0", "0.75,1", "1,1", "0,0", "0,0", "100,0,200,200")]
    public void ARectangleHangsToItsParentByItsAnchors(string min, string max, string pivot, string size, string at, string expected)
    {
        // Attributes take only constants, so vectors come as text. The invariant culture reads
        // "0.5" alike on every machine.
        static Vector2 V(string text) => new([.. text.Split(',').Select(part => float.Parse(part, System.Globalization.CultureInfo.InvariantCulture))]);
        var parent = Area("Parent", 50, 50, 400, 200);
        var box = new GameObject("Box", parent.Object).Add<Box>();
        (box.AnchorMin, box.AnchorMax, box.Pivot, box.SizeDelta, box.AnchoredPosition) = (V(min), V(max), V(pivot), V(size), V(at));
        string Place()
        {
            // The local position is that of the pivot, seen from the parent's pivot. Adding the
            // own lower left corner and taking off the parent's gives the distance between the
            // corners, whatever the pivots are.
            var low = new Vector2(box.Object.LocalPosition.X, box.Object.LocalPosition.Y) + box.Rect.Min - parent.Rect.Min;
            return FormattableString.Invariant($"{low.X},{low.Y},{box.Size.X},{box.Size.Y}");
        }
        Assert.Equal(expected, Place());

        // It follows its parent there and back.
        parent.SizeDelta = new(700, 500);
        // This moves the parent's own origin, so the box needs a new local position to keep its
        // place in the rectangle.
        parent.Pivot = Vector2.Zero;
        parent.SizeDelta = new(400, 200);
        Assert.Equal(expected, Place());
    }

    [Fact]
    public void MovingTheObjectMovesTheRectangle()
    {
        var parent = Area("Parent", 0, 0, 400, 200);
        var box = Area("Box", 10, 0, 50, 50, parent.Object);
        // The anchor is now the middle of the right edge, 200 from the parent's centre. At a width
        // of 600 it is 300, and with the offset of 10 the box stands at 310.
        box.Anchor = new(1, 0.5f);
        box.Object.LocalPosition += new Vector3(0, 30, 5);
        Assert.Equal(new Vector2(10, 30), box.AnchoredPosition);
        parent.SizeDelta = new(600, 200);
        Assert.Equal(new Vector3(310, 30, 5), box.Object.LocalPosition);
    }

    [Fact]
    public void AnotherParentKeepsThePlaceOrTheValues()
    {
        var (a, b) = (Area("A", -100, 0, 200, 200), Area("B", 100, 50, 400, 400));
        var box = Area("Box", 0, 20, 50, 50, a.Object);
        var place = box.Object.Position;
        // The box stands at −100, 20 on the canvas, which is −200, −30 from the centre of B. The
        // second move keeps these values and not the place.
        box.Object.SetParent(b.Object, keepWorld: true);
        Assert.Equal(0, Vector3.Distance(place, box.Object.Position), 4);
        box.Object.SetParent(a.Object, keepWorld: false);
        Assert.Equal(new Vector2(-200, -30), new(MathF.Round(box.AnchoredPosition.X), MathF.Round(box.AnchoredPosition.Y)));
    }

    [Fact]
    public void AWrittenRectangleIsTheSameInWhateverOrderItIsWritten()
    {
        static Box Read(string attributes) => new Blueprint(Markup.Read(new MemoryStream(System.Text.Encoding.UTF8.GetBytes(
            $"<Object name=\"Parent\"><Box sizeDelta=\"400,200\"/><Object name=\"Box\" position=\"0,3\"><Box {attributes}/></Object></Object>")), "test.xml"))
            .Copy(null).Children[0].Box!;
        foreach (var text in new[]
                 {
                     "pivot=\"0,1\" anchorMin=\"0,0\" anchorMax=\"1,1\" offsetMin=\"10,20\" offsetMax=\"-30,0\"",
                     "offsetMax=\"-30,0\" offsetMin=\"10,20\" anchorMax=\"1,1\" anchorMin=\"0,0\" pivot=\"0,1\"",
                 })
        {
            var box = Read(text);
            // The object's position of 0, 3 is added to both offsets and so leaves the size alone:
            // 400 − 10 − 30 by 200 − 20.
            Assert.Equal((new Vector2(10, 23), new Vector2(-30, 3), new Vector2(360, 180)), (box.OffsetMin, box.OffsetMax, box.Size));
            Assert.Equal(box.Rect, box.Object.Parent!.Copy().Children[0].Box!.Rect);
            Assert.Equal(box.Object.LocalPosition, box.Object.Parent.Copy().Children[0].LocalPosition);
        }
    }
}
