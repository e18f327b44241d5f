/*
 * Checks how TrueSpriteMask cuts the renderers below it by means of the stencil. A mask takes a
 * value that depends on its depth among the masks that are on, and writes a reference and a
 * comparison into the materials of its pieces. Mask and Piece build the tree, and Cut reads back
 * what a piece was given. New masks and pieces need a frame or a call of update or updateSprites
 * before the result can be read, whereas switching a mask on or off takes effect at once.
 */
namespace Lirra.Tests.Fx;

public class MaskTests : WorldTest
{
    static TrueSpriteMask Mask(GameObject? parent = null, bool inverted = false)
    {
        var mask = new GameObject("Mask", parent).Add<TrueSpriteMask>();
        mask.inverted = inverted;
        return mask;
    }

    static SpriteView Piece(GameObject parent) => new GameObject("Piece", parent).Add<SpriteView>();

    static (int, Comparison) Cut(Renderer piece) => (piece.Material.Stencil.Reference, piece.Material.Stencil.Comparison);

    [Fact]
    public void MasksNestThreeDeepAndEachCutsItsOwn()
    {
        var first = Mask();
        var second = Mask(first.Object);
        var third = Mask(second.Object);
        SpriteView[] pieces = [Piece(first.Object), Piece(second.Object), Piece(third.Object)];
        Frames(1);
        // The value halves with each level, from 128 to 32, and the queue below rises by 100.
        Assert.Equal([128, 64, 32], new[] { first, second, third }.Select(mask => mask.stencilId));
        Assert.Equal([3000, 3100, 3200], pieces.Select(piece => piece.Material.Queue));
        Assert.Equal([(128, Comparison.Equal), (64, Comparison.Equal), (32, Comparison.Equal)], pieces.Select(Cut));
        Assert.Equal(new Stencil(32, Comparison.Less, 127, 0), third.maskMaterial.Stencil);

        using var errors = new ExpectedErrors();
        var fourth = Mask(third.Object);
        Frames(1);
        Assert.Equal("Maximum number of mask levels has been exceeded: max=2 current=3", errors.Lines[0]);
        // The fourth mask stays on the deepest level, 2, and takes the next value there, 32 + 1.
        Assert.Equal((33, 2), (fourth.stencilId, fourth.level));
    }

    /// <summary>Else the number of a lantern that isn't in view yet hovers beside the board.</summary>
    [Fact]
    public void TextsAreCutLikePictures()
    {
        var mask = Mask();
        var text = new GameObject("Number", mask.Object).Add<Label>();
        Frames(1);
        Assert.Equal((mask.stencilId, Comparison.Equal), Cut(text));
    }

    /// <summary>
    /// No frame runs between the steps: a mask has to hand its pieces over the moment it is
    /// switched.
    /// </summary>
    [Fact]
    public void AMaskSwitchedOffLeavesItsContentToTheOneAround()
    {
        var outer = Mask();
        var inner = Mask(outer.Object);
        var piece = Piece(inner.Object);
        Frames(1);
        inner.Enabled = false;
        Assert.Equal((128, Comparison.Equal), Cut(piece));
        outer.Enabled = false;
        Assert.Equal(Comparison.Always, Cut(piece).Item2);
        inner.Enabled = true;
        // With the outer mask off, the inner one is now the outermost and moves from 64 up to 128.
        Assert.Equal((128, Comparison.Equal), (inner.stencilId, Cut(piece).Item2));
    }

    /// <summary>
    /// NotEqual is enough for a mask on its own. Inside another mask it would also let through what
    /// lies outside the outer one, so a different comparison is expected there.
    /// </summary>
    [Theory]
    [InlineData(false, Comparison.NotEqual)]
    [InlineData(true, Comparison.Less)]
    public void AnInvertedMaskCutsOut(bool nested, Comparison expected)
    {
        var mask = Mask(nested ? Mask().Object : null, inverted: true);
        var piece = Piece(mask.Object);
        Frames(1);
        Assert.Equal(expected, Cut(piece).Item2);
    }

    [Fact]
    public void OneMaskMoreThanThereAreValuesIsSaidAndAFreedValueIsUsedAgain()
    {
        // ToList creates the masks once; without it, each pass over the sequence would make new
        // ones.
        var masks = Enumerable.Range(0, 31).Select(_ => Mask()).ToList();
        Frames(1);
        using var errors = new ExpectedErrors();
        var late = Mask();
        Frames(1);
        Assert.Equal(["Maximum number of mask per levels has been exceeded: 31"], errors.Lines);
        // Without a free value the mask gets 0 and keeps trying: its next update takes what has
        // been freed.
        Assert.Equal(0, late.stencilId);
        masks[4].Object.DestroyNow();
        late.update();
        // The values of this level start at 128, so masks[4] had 128 + 4.
        Assert.Equal(132, late.stencilId);
    }

    [Fact]
    public void APieceThatFliesOutIsSeenEverywhereAndOthersStayCut()
    {
        var mask = Mask();
        var (flying, staying) = (Piece(mask.Object), Piece(mask.Object));
        var inside = Piece(flying.Object);
        Frames(1);
        // The skip covers the whole branch, which is why the piece inside the flying one is free
        // as well. It shows once the mask is applied again.
        SkipMasking.SkipObject(flying.Object);
        mask.updateSprites();
        Assert.Equal([Comparison.Always, Comparison.Always, Comparison.Equal], new[] { flying, inside, staying }.Select(piece => Cut(piece).Item2));

        var free = new GameObject("Free");
        SkipMasking.SkipObject(free);
        // An object with nothing to cut gets no component added.
        Assert.Empty(free.Components);
    }

    [Fact]
    public void WhatComesLaterAndWhatLiesElsewhereIsCutWhenTheMaskIsAppliedAgain()
    {
        var mask = Mask();
        Frames(1);
        var (late, elsewhere) = (Piece(mask.Object), Piece(new GameObject("Elsewhere")));
        Assert.NotEqual(Comparison.Equal, Cut(late).Item2);
        // The null and the mask itself are to be dropped from the list, while the piece from
        // elsewhere stays in it.
        mask.maskedObjects.AddRange([elsewhere.Object, null, mask.Object]);
        mask.update();
        Assert.Equal([Comparison.Equal, Comparison.Equal], new[] { late, elsewhere }.Select(piece => Cut(piece).Item2));
        Assert.Equal([elsewhere.Object], mask.maskedObjects);
        // The cut must not end up in the shared material, or pictures outside of masks would be
        // cut too.
        Assert.Equal(Comparison.Always, Material.Find("Sprites/Default").Stencil.Comparison);
    }

    [Fact]
    public void ApplyingAMaskAgainAllocatesNothing()
    {
        var mask = Mask();
        for (var i = 0; i < 200; i++)
            Piece(mask.Object);
        Frames(1);
        // One run beforehand, so that what is set up once isn't counted. With 200 pieces, even a
        // small allocation for each would show.
        mask.updateSprites();
        var before = GC.GetAllocatedBytesForCurrentThread();
        mask.updateSprites();
        Assert.Equal(0, GC.GetAllocatedBytesForCurrentThread() - before);
    }
}
