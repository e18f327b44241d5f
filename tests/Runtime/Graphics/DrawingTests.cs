namespace Lirra.Tests.Runtime;

public class DrawingTests : DrawingTest
{
    public static TheoryData<string, Action<MeshView>> Fronts => new()
    {
        { "sorting layer before order", view => (view.SortingLayer, view.Order) = ("Chips", -5) },
        { "order before queue", view => (view.Order, view.OwnMaterial.Queue) = (1, 100) },
        { "queue before depth", view => (view.OwnMaterial.Queue, view.Object.LocalPosition) = (3001, new(0, 0, 9)) },
        { "depth before age", view => view.Object.LocalPosition = new(0, 0, -1) },
    };

    [Theory]
    [MemberData(nameof(Fronts))]
    public void OneOrderHoldsForAll(string rule, Action<MeshView> bringToFront)
    {
        var first = Area(Red, 0, 0, 1, 1);
        Area(Green, 0, 0, 1, 1);
        AssertNear(Green, At(Take(), 0, 0));
        bringToFront(first);
        Assert.True(At(Take(), 0, 0).R > 0.9f, rule);
    }

    [Fact]
    public void MasksNestThreeDeepAndSpareWhoIsExempt()
    {
        // Each mask is narrower than the one around it; each has content over the whole width.
        int[] references = [128, 64, 32];
        Color[] colors = [Red, Green, Blue];
        for (var level = 0; level < 3; level++)
        {
            var mask = Area(Color.White, 0, 0, 3 - level, 1);
            mask.Material = new(Shader.Find("SpriteMask/Mask")!)
            {
                Queue = 3000 + level * 100,
                Stencil = new(references[level], level == 0 ? Comparison.Always : Comparison.Less, level == 2 ? 127 : 255, 0),
            };
            mask.Order = level;
            var content = Area(colors[level], 0, 0, 4, 2);
            content.Material = new(Shader.Find("SpriteMask/Default")!) { Queue = 3000 + level * 100, Stencil = new(references[level], Comparison.Equal, 255, 15) };
            content.Order = level;
            content.Object.LocalPosition = new(0, 0, -1);
        }
        var exempt = Area(Color.White, 1.8f, 0.8f, 0.2f, 0.2f);
        exempt.Order = 9;
        var picture = Take();
        AssertNear(Blue, At(picture, 0, 0));
        AssertNear(Green, At(picture, 0.75f, 0));
        AssertNear(Red, At(picture, 1.25f, 0));
        AssertNear(Color.Black, At(picture, 1.75f, 0));
        AssertNear(Color.White, At(picture, 1.8f, 0.8f));
    }

    [Fact]
    public void NeighboursThatLookAlikeAreOneCall()
    {
        for (var i = 0; i < 50; i++)
            new GameObject("Piece") { LocalPosition = new(i * 0.05f - 1, 0, 0), LocalScale = new(0.1f) }.Add<SpriteView>().Sprite
                = Assets.Sprite(i % 2 == 0 ? "board/chip-red" : "board/chip-blue");
        Take();
        Assert.Equal(1, Card.Calls);
    }

    [Fact]
    public void WhatHasNoSizeAsksForNoPicture()
    {
        var view = new GameObject("Gone") { LocalScale = Vector3.Zero }.Add<SpriteView>();
        view.Sprite = Assets.Sprite("board/chip-red");
        Take();
        var before = view.Sprite.Rasters.ToArray();
        for (var i = 0; i < 3; i++)
            Take();
        Assert.Equal(before, view.Sprite.Rasters);
        Assert.DoesNotContain(before, raster => raster.Density == 0);
    }

    /// <summary>A picture has few sizes. Glow-worms that each want one of their own would drive out each other's and draw anew for ever.</summary>
    [Fact]
    public void ManyWhoShareAPictureAgreeOnAFewSizes()
    {
        var sprite = Assets.Sprite("effects/glow");
        for (var i = 0; i < 20; i++)
            new GameObject("GlowWorm") { LocalPosition = new(i * 0.1f - 1, 0, 0), LocalScale = new(0.3f + 0.03f * i) }.Add<SpriteView>().Sprite = sprite;
        var (sizes, since) = (0, 0);
        for (var frame = 0; frame < 1500 && since < 100; frame++, since++)
        {
            Offscreen.Run(static () =>
            {
                Clock.Advance(1 / 30f, 1 / 30f);
                Drawing.Renew();
                Drawing.Draw(TimeSpan.FromSeconds(9));
                SpriteSheets.Finish(TimeSpan.FromSeconds(9));
                return true;
            });
            var now = sprite.Rasters.Aggregate(0, HashCode.Combine);
            if (now != sizes)
                (sizes, since) = (now, 0);
        }
        Assert.Equal(100, since);
    }

    /// <summary>The driver is called when a thread ends that has drawn. If it has been unloaded by then, that ends the program.</summary>
    [Fact]
    public void WhoHasDrawnMayLeaveAfterTheWindowHasClosed()
    {
        Take();
        using var hasClosed = new ManualResetEventSlim();
        using var hasDrawn = new ManualResetEventSlim();
        var thread = new Thread(() =>
        {
            Offscreen.Take();
            hasDrawn.Set();
            hasClosed.Wait();
        });
        thread.Start();
        hasDrawn.Wait();
        Offscreen.Close();
        hasClosed.Set();
        thread.Join();
        Take();
    }

    /// <summary>Seen from close by, a landscape consists of squares: it looks as if it had been drawn as a whole, and takes little room.</summary>
    [Fact]
    public void ALandscapeSeenFromCloseByHasNoSeams()
    {
        Offscreen.Close();                          // nothing is left of other tests' pictures
        Screen.Set(640, 360);
        Camera.Size = 0.5f;                         // two pixels for each unit of the file
        var view = new GameObject("Ground").Add<SpriteView>();
        view.Sprite = Assets.Sprite("world/map/4-ground");
        var size = view.Sprite.Pixels * 2;
        var corner = new Vector2(900, 850);         // four squares meet in the picture
        Camera.Object.LocalPosition = new((corner + new Vector2(320, 180) - size / 2) / 360, Camera.Object.LocalPosition.Z);
        var picture = Take();
        using var whole = SpritePixels.Make(view.Sprite, 2, isWhole: true);
        const float Edge = 90;                      // a line's edge is softened a little otherwise when less of it is drawn
        var off = 0;
        for (var y = 0; y < picture.Height; y++)
            for (var x = 0; x < picture.Width; x++)
            {
                var expected = whole.Row(whole.Height - 1 - (int)corner.Y - y).Slice(((int)corner.X + x) * 4, 3);
                var seen = picture[x, y];
                off += MathF.Abs(seen.R * 255 - expected[0]) + MathF.Abs(seen.G * 255 - expected[1]) + MathF.Abs(seen.B * 255 - expected[2]) > Edge ? 1 : 0;
            }
        Assert.True(off < 10, $"{off} pixels look otherwise");
        Assert.True(view.Sprite.Rasters.Sum(static raster => raster.Area.Size) < 3 * picture.Width * picture.Height);
    }

    /// <summary>Most pictures of a place are not seen again when it was left; the few that are free their page for others.</summary>
    [Fact]
    public void WhatIsStillSeenMovesTogether()
    {
        Offscreen.Close();                          // nothing is left of other tests' pictures
        Screen.Set(1280, 720);
        // Colours between two pixels of a page are mixed in 256 steps. A third of a pixel is far from where two steps meet: there
        // another place on a page would round otherwise.
        var place = new Vector3(0.3f / 360, 0.3f / 360, 0);
        var names = Assets.SpriteNames.Where(static name => name.StartsWith("board/")).ToArray();
        // Side by side: what lies behind another picture isn't drawn, and which one comes first is up to the threads.
        var views = names.Select((name, i) => new GameObject(name) { LocalPosition = place + new Vector3((i % 8 - 4) * 150f / 360, (i / 8 - 3) * 100f / 360, 0) }
            .Add<SpriteView>()).ToArray();
        for (var i = 0; i < views.Length; i++)
            views[i].Sprite = Assets.Sprite(names[i]);
        Take();
        // Which pictures share a page depends on who was drawn first. On the fullest one there is enough that can go.
        var kept = views.Where(static view => view.Sprite!.Rasters is [{ Page.IsShared: true }]).GroupBy(static view => view.Sprite!.Rasters[0].Page)
            .MaxBy(static page => page.Sum(static view => view.Sprite!.Rasters[0].Area.Size))!.First();
        foreach (var view in views)
            if (view != kept)
                view.Object.Destroy();
        var before = Take();
        var page = Assert.Single(kept.Sprite!.Rasters).Page;
        Pass(SpriteSheets.Left - 0.5f);
        Offscreen.Take();                           // it is in use, and the others are not
        Pass(1);
        Offscreen.Run(static () =>
        {
            while (SpriteSheets.Gather())           // one page at a time, the one with the most to lose first
            {
            }
            return true;
        });
        Assert.NotSame(page, Assert.Single(kept.Sprite.Rasters).Page);
        Drawing.Renew();
        Assert.Equal(0, before.Differences(Offscreen.Take()));

        static void Pass(float seconds) => Offscreen.Run(() =>
        {
            for (var end = SpriteSheets.Now + seconds; SpriteSheets.Now < end;)
                SpriteSheets.BeginFrame();
            return true;
        });
    }

    /// <summary>On a slow machine, too, the pictures of the last place go before the player has been in the next for minutes.</summary>
    [Theory]
    [InlineData(10)]
    [InlineData(60)]
    public void WhatWasLeftGoesAfterTheSameTimeAtAnyPace(int rate)
    {
        var view = new GameObject("Left").Add<SpriteView>();
        view.Sprite = Assets.Sprite("interface/pages/loading");
        Take();
        view.Object.Destroy();
        Take();
        var frames = 0;
        Offscreen.Run(() =>
        {
            for (; view.Sprite.Rasters.Count > 0 && frames < 20 * rate; frames++)
            {
                Clock.Advance(1f / rate, 1f / rate);
                SpriteSheets.BeginFrame();
            }
            return true;
        });
        Assert.InRange((float)frames / rate, SpriteSheets.Left - 1, SpriteSheets.Left + 1);
    }

    [Fact]
    public void SlicedPicturesKeepTheirBorders()
    {
        var sprite = Assets.Sprite("world/ui/panel");
        var own = Show(-1.5f, sprite.Size);
        var wide = Show(0, sprite.Size * new Vector2(2, 1));
        var picture = Take();
        // From the left edge inwards both look the same, though one is twice as wide.
        for (var inwards = 0.01f; inwards < 0.2f; inwards += 0.02f)
            AssertNear(At(picture, own.Bounds.Min.X + inwards, 0.1f), At(picture, wide.Bounds.Min.X + inwards, 0.1f), 0.1f);

        SpriteView Show(float left, Vector2 size)
        {
            var view = new GameObject("Panel") { LocalPosition = new(left + size.X / 2, 0, 0) }.Add<SpriteView>();
            (view.Sprite, view.Mode, view.Size) = (sprite, SpriteMode.Sliced, size);
            return view;
        }
    }

    [Theory]
    [InlineData(FillFrom.Left, -0.5f, 0, 0.5f, 0)]
    [InlineData(FillFrom.Right, 0.5f, 0, -0.5f, 0)]
    [InlineData(FillFrom.Bottom, 0, -0.5f, 0, 0.5f)]
    [InlineData(FillFrom.Top, 0, 0.5f, 0, -0.5f)]
    public void HalfFilledPicturesShowTheirFilledHalf(FillFrom from, float x, float y, float emptyX, float emptyY)
    {
        var view = new GameObject("Slot").Add<SpriteView>();
        (view.Sprite, view.Size, view.Fill, view.FillFrom) = (Assets.Sprite("board/slot-light"), new(1.6f), 0.5f, from);
        var picture = Take();
        Assert.NotEqual(Color.Black, At(picture, x, y));
        Assert.Equal(Color.Black, At(picture, emptyX, emptyY));
    }

    [Fact]
    public void LightIsAddedAndBrightensBeyondWhite()
    {
        Area(new(0.25f, 0.25f, 0), 0, 0, 4, 2);
        var light = Area(new(0.5f, 0, 0.5f, 0.5f), -1, 0, 2, 2);
        light.Additive = true;
        var bright = Area(new(0.5f, 0.5f, 0.5f), 1, 0, 2, 2);
        bright.OwnMaterial.Color = new(1.4f, 1.4f, 1.4f);
        var picture = Take();
        AssertNear(new(0.5f, 0.25f, 0.25f), At(picture, -1, 0));
        AssertNear(new(0.7f, 0.7f, 0.7f), At(picture, 1, 0));
    }

    [Fact]
    public void EachCameraDrawsItsOwnLayersOverTheOthers()
    {
        Area(Red, -1, 0, 2, 2);
        Area(Green, 1, 0, 2, 2).Object.Layer = 3;
        Camera.Layers = 1;
        var second = new GameObject("Second") { LocalPosition = new(2, 0, 0) }.Add<Camera>();
        (second.Size, second.Order, second.Layers) = (1, 1, 1 << 3);
        var picture = Take();
        // The second camera stands 2 to the right, so its picture lies 2 to the left.
        AssertNear(Green, At(picture, -1, 0));
        AssertNear(Color.Black, At(picture, 1, 0));
    }

    [Fact]
    public void WhatACameraDrewCanBeDrawnAgainThroughMaterials()
    {
        Area(Red, -1, 0, 2, 2);
        Area(Blue, 1, 0, 2, 2);
        var colourless = new Material(Shader.Find("FX/HSV")!);
        colourless.SetFloat("_Saturation", 0);
        Camera.Rendered += step =>
        {
            var small = step.Temporary(50, 25);
            step.Draw(step.Source, small, Material.Find("Sprites/Default"));
            step.Draw(small, null, colourless);
        };
        var picture = Take();
        AssertNear(new(0.3f, 0.3f, 0.3f), At(picture, -1, 0));
        AssertNear(new(0.11f, 0.11f, 0.11f), At(picture, 1, 0));
    }

    [Fact]
    public void LettersStandOnTheirLineWithRimAndShadow()
    {
        var words = new GameObject("Words").Add<Words>();
        words.Layout.Text = "I";
        words.Layout.Style = new(2) { Outline = Red, Shadow = Blue };
        var picture = Take();
        AssertNear(Color.White, At(picture, 0, 0));
        AssertNear(Color.White, At(picture, 0, 0.5f));
        // The line is 0.12 of the size thick, its rim 0.045.
        AssertNear(Red, At(picture, 0.16f, 0));
        AssertNear(Color.Black, At(picture, 0.26f, 0));
        AssertNear(Blue, At(picture, 0, -0.86f));
    }

    sealed class Words : Renderer
    {
        public readonly TextLayout Layout = new();

        public override Bounds LocalBounds => new(new(-2, -1, 0), new(2, 1, 0));
        protected internal override void Draw(Painter painter) => Layout.Draw(painter, Object.ToWorld, Color.White);
    }
}
