/*
 * Draws effects into an offscreen picture and compares the colours of single points. The
 * constructor sets a square screen of 200 by 200 and a camera of size 1 on black, so the view runs
 * from -1 to 1 both ways and At can turn such a position into a pixel. Graphic and Picture supply
 * something that fills this view, on a canvas or in the world. A test changes an effect, lets a
 * frame run where the effect needs one, and takes a picture.
 */
namespace Lirra.Tests.Fx;

public class MaterialEffectTests : WorldTest
{
    readonly Camera camera;

    public MaterialEffectTests()
    {
        Screen.Set(200, 200);
        camera = new GameObject("Camera").Add<Camera>();
        (camera.Size, camera.Background) = (1, Color.Black);
    }

    /// <summary>
    /// The screen is shared by the tests, so its usual size has to be put back.
    /// </summary>
    public override void Dispose()
    {
        Screen.Set(720, 1280);
        base.Dispose();
    }

    /// <summary>
    /// 0 is pixel 100 and .97 is pixel 197. A position of 1 would be pixel 200, just outside the
    /// picture, so positions stay below it.
    /// </summary>
    static Color At(Picture picture, float x, float y) => picture[(int)((x + 1) * 100), (int)((y + 1) * 100)];

    static T Graphic<T>(string text = "") where T : Graphic, new()
    {
        var canvas = new GameObject("Canvas");
        canvas.Add<Box>();
        // The canvas is as large as the screen, so one of its units is one pixel.
        canvas.Add<Canvas>().ReferenceSize = new(200, 200);
        var item = new GameObject("Graphic", canvas);
        item.Add<Box>().SizeDelta = new(200, 200);
        return item.Add<T>();
    }

    /// <summary>
    /// At 0 degrees the start is at the top, and the angle turns it clockwise: 90 puts it on the
    /// right, 180 at the bottom.
    /// </summary>
    [Theory]
    [InlineData(0, 0, 0.9f, 0, -0.9f)]
    [InlineData(90, 0.9f, 0, -0.9f, 0)]
    [InlineData(180, 0, -0.9f, 0, 0.9f)]
    public void AGradientRunsFromEndToStart(float angle, float startX, float startY, float endX, float endY)
    {
        var gradient = Graphic<Image>().Object.Add<GraphicGradient>();
        // The fields are set while the effect is off, so that switching it on applies them all
        // together.
        gradient.Enabled = false;
        (gradient.start, gradient.end, gradient.angle) = (new(1, 0, 0), new(0, 0, 1), angle);
        gradient.Enabled = true;
        Frames(2);
        var picture = Offscreen.Take();
        Assert.True(At(picture, startX, startY) is { R: > .9f, B: < .1f });
        Assert.True(At(picture, endX, endY) is { R: < .1f, B: > .9f });
        // In the middle, red and blue are mixed in equal parts.
        Assert.Equal(At(picture, 0, 0).R, At(picture, 0, 0).B, .02f);
        gradient.Enabled = false;
        Assert.Equal(Color.White, At(Offscreen.Take(), 0, 0));
    }

    SpriteView Picture()
    {
        var view = new GameObject("Picture").Add<SpriteView>();
        (view.Sprite, view.Size) = (Assets.Sprite("world/ui/coin"), new(2, 2));
        return view;
    }

    /// <summary>Each changes the picture while it is on and leaves no trace.</summary>
    [Theory]
    [InlineData("hue")]
    [InlineData("group")]
    [InlineData("material")]
    [InlineData("water")]
    public void WhatIsSwitchedOffLeavesThePictureAsItWas(string what)
    {
        var view = Picture();
        var before = Offscreen.Take();
        Component effect = what switch
        {
            "hue" => view.Object.Add<SpriteHSV>(),
            "group" => view.Object.Add<SpriteHSVGroup>(),
            "water" => view.Object.Add<WaterScroll>(),
            _ => view.Object.Add<ApplyMaterial>(),
        };
        effect.Enabled = false;
        // The water has nothing to set, so it has no case here.
        switch (effect)
        {
            case SpriteHSV one: one.hue = 120; break;
            case SpriteHSVGroup group: group.hue = 120; break;
            case ApplyMaterial apply: (apply.material, apply.color) = (Material.Find("Standard"), new(0, 1, 0)); break;
        }
        effect.Enabled = true;
        Frames(2);
        var seen = At(Offscreen.Take(), .5f, .5f);
        // A hue turned by 120 degrees and the green material must both bring green above red; the
        // water must take nearly all the red away.
        Assert.True(seen.R < (what == "water" ? .1f : seen.G), $"{seen}");
        effect.Enabled = false;
        Assert.Equal(At(before, .5f, .5f), At(Offscreen.Take(), .5f, .5f));
        // Looking the same isn't enough: the view must also have given up the material that the
        // effect put on it.
        Assert.False(view.HasMaterial);
    }

    [Fact]
    public void RaysShineAroundTheirMiddle()
    {
        var rays = new GameObject("Rays").Add<GodRays>();
        Frames(1);
        var bright = At(Offscreen.Take(), .05f, .05f).R;
        rays.intensity = .2f;
        rays.color = new(1, 0, 0);
        // No frame runs in between, so the new intensity and colour have to reach the very next
        // picture.
        var seen = Offscreen.Take();
        Assert.True(At(seen, .05f, .05f).R < bright / 2);
        Assert.Equal(0, At(seen, .05f, .05f).B);
        Assert.Equal(0, At(seen, .97f, .97f).R);
    }

    [Fact]
    public void AnImageFallsIntoFlakes()
    {
        var image = Graphic<Image>();
        image.Sprite = Assets.Sprite("world/ui/coin");
        image.Material = Material.Find("FX/Dissolve");
        var dissolve = image.Object.Add<DissolveAnimator>();
        (dissolve.targetSprite, dissolve._dissolveStrength) = (image, 0);
        Frames(1);
        Assert.True(At(Offscreen.Take(), 0, .3f).R > .5f);
        dissolve._dissolveStrength = 1;
        // The frame lets the animator pass the strength on to the material. At 1 nothing of the
        // image is left and the black background shows.
        Frames(1);
        Assert.Equal(Color.Black, At(Offscreen.Take(), 0, .3f));
    }

    [Fact]
    public void OnlyAMovingCamerasPictureIsSmeared()
    {
        var view = new GameObject("Wall").Add<MeshView>();
        view.Mesh = new();
        // The wall covers the right half of the view, with its edge in the middle.
        view.Mesh.Set([new(0, -5, 0), new(0, 5, 0), new(5, 5, 0), new(5, -5, 0)], [], [], [0, 1, 2, 0, 2, 3]);
        var blur = camera.Object.Add<MobileMotionBlur>();
        (blur.Distance, blur.FastFilter) = (1, 1);
        // The first picture gives the blur a camera position to compare the next one with.
        Offscreen.Take();
        Assert.Equal(Color.Black, At(Offscreen.Take(), -.1f, 0));
        camera.Object.Position += new Vector3(.5f, 0, 0);
        // The wall's edge is now at -0.5, and leaves a trace.
        Assert.InRange(At(Offscreen.Take(), -.6f, 0).R, .1f, .9f);
        // The camera has stood still since the last picture, so the trace is gone.
        Assert.Equal(Color.Black, At(Offscreen.Take(), -.6f, 0));
    }
}
