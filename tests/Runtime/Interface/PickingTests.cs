/*
 * Lays colliders over one another and asks Picking which of them a point hits. Sorting layer
 * decides first, then the order within it, then the depth, and among equals the one created last.
 * The other tests narrow the choice by a mask of layers, by the collider's shape and by what a
 * camera draws.
 */
namespace Lirra.Tests.Runtime;

public class PickingTests : WorldTest
{
    /// <summary>
    /// All items share the place (1, 1), so only the sorting can decide between them. Without a
    /// layer the item gets no SpriteView at all.
    /// </summary>
    static BoxCollider Item(string name, string? layer = null, int order = 0, float z = 0)
    {
        var item = new GameObject(name) { LocalPosition = new(1, 1, z) };
        // The left side is evaluated from left to right, so the SpriteView has been added by the
        // time Get looks for it.
        if (layer != null)
            (item.Add<SpriteView>().SortingLayer, item.Get<SpriteView>()!.Order) = (layer, order);
        return item.Add<BoxCollider>();
    }

    [Theory]
    [InlineData("Chips", 0, 0, "Slots", 9, 0)]       // drawn later, whatever the order within the layer
    [InlineData("Chips", 2, 0, "Chips", 1, -5)]
    [InlineData("Chips", 0, -1, "Chips", 0, 1)]      // nearer to the viewer
    [InlineData("Slots", 0, 0, null, 0, -5)]         // without a picture it counts as in the layer "Default"...
    public void TheFrontmostIsHit(string? layer, int order, float z, string? otherLayer, int otherOrder, float otherZ)
    {
        var expected = layer == "Slots" ? "Other" : "Front";
        Item("Front", layer, order, z);
        Item("Other", otherLayer, otherOrder, otherZ);
        Assert.Equal(expected, Picking.At(new Vector2(1, 1))!.Object.Name);
    }

    [Fact]
    public void OfEqualsTheYoungestIsHitAndShapesCount()
    {
        Item("Old");
        var young = Item("Young");
        Assert.Same(young, Picking.At(new Vector2(1, 1)));
        young.Object.Layer = 10;
        // The mask has every bit set but the tenth, which leaves out the younger item.
        Assert.Equal("Old", Picking.At(new Vector2(1, 1), ~(1 << 10))!.Object.Name);
        Assert.Null(Picking.At(new Vector2(1.6f, 1)));

        var round = new GameObject("Round") { LocalPosition = new(5, 5, 0), LocalScale = new(2) }.Add<CircleCollider>();
        Assert.Same(round, Picking.At(new Vector2(5.9f, 5)));
        // This point is about 1.13 from the middle: outside the circle, though a square around it
        // would contain it.
        Assert.Null(Picking.At(new Vector2(5.8f, 5.8f)));
    }

    [Fact]
    public void ACameraHitsOnlyWhatItDraws()
    {
        Screen.Set(720, 1280);
        var camera = new GameObject("Camera").Add<Camera>();
        (camera.Object.Position, camera.Size) = (new(1, 1, -10), 2);
        var item = Item("Item");
        Assert.Same(item, Picking.At(camera, new(360, 640)));
        // The item was left on its initial layer, which this mask doesn't include.
        camera.Layers = 1 << 3;
        Assert.Null(Picking.At(camera, new(360, 640)));
    }
}
