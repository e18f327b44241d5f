/*
 * Drives the pointer through Injected and checks which buttons are clicked, what state they show
 * and what Pointer reports. Input is only queued by the Injected calls; Frames lets the interface
 * work it off, and an injected click takes two frames, one for the press and one for the release.
 * Positions are given from the middle of the canvas and turned into pixels by Pixel. Buttons made
 * by AddButton write their names to a shared list, so its content shows both which were clicked
 * and in what order.
 */
namespace Lirra.Tests.Runtime;

public class PointerTests : InterfaceTest
{
    /// <summary>
    /// The test framework creates a new instance for each test, so the list starts empty every
    /// time.
    /// </summary>
    readonly List<string> seen = [];

    /// <summary>
    /// The Image gives the button an area that the pointer can hit. Of controls that overlap, the
    /// one added later lies in front.
    /// </summary>
    Button AddButton(string name, float x, float y, float width = 100, float height = 100, GameObject? parent = null)
    {
        var image = Area<Image>(name, x, y, width, height, parent);
        var button = image.Object.Add<Button>();
        button.onClick.Add(() => seen.Add(name));
        return button;
    }

    [Fact]
    public void AClickGoesToTheFrontmostControl()
    {
        AddButton("Back", 0, 0);
        var front = AddButton("Front", 50, 0);
        Area<Label>("Text", 0, 0, 50, 50, front.Object).Text = "Play";
        Frames(1);
        // Back covers -50 to 50 and Front 0 to 100, so 40 lies on both. It also lies on the text,
        // which spans 25 to 75 and passes the click on to its button.
        Injected.Click(Pixel(40, 0));
        Injected.Click(Pixel(-40, 0));
        Injected.Click(Pixel(0, 300));
        // Three clicks of two frames each.
        Frames(6);
        Assert.Equal(["Front", "Back"], seen);
    }

    [Theory]
    [InlineData(TouchPhase.Ended)]
    [InlineData(TouchPhase.Canceled)]
    public void TheMouseClicksAgainAfterItWasLetGoBesideAFinger(TouchPhase end)
    {
        AddButton("Button", 0, 0);
        AddButton("Other", 0, 200);
        Frames(1);
        Injected.Press(Pixel(0, 200));
        Frames(1);
        // In the canceled case the mouse stays down while the finger comes and goes, and is let go
        // only afterwards. In the other case that later release finds no button held.
        if (end == TouchPhase.Ended)
            Injected.Release();
        Injected.Touch(1, TouchPhase.Began, Pixel(0, 300));
        Frames(1);
        Injected.Touch(1, end, Pixel(0, 300));
        Frames(2);
        Injected.Release();
        Frames(1);
        // Only the click that follows matters here, not what the earlier input set off.
        seen.Clear();
        Injected.Click(Pixel(0, 0));
        Frames(3);
        Assert.Equal(["Button"], seen);
    }

    [Fact]
    public void APictureInFrontTakesTheClickUnlessItIsNoTarget()
    {
        AddButton("Button", 0, 0);
        var cover = Area<Image>("Cover", 0, 0, 300, 300);
        Frames(1);
        Injected.Click(Pixel(0, 0));
        Frames(2);
        Assert.Empty(seen);
        // A picture that is no target stays visible but lets the pointer through to what lies
        // behind it.
        cover.IsTarget = false;
        Injected.Click(Pixel(0, 0));
        Frames(2);
        Assert.Equal(["Button"], seen);
    }

    [Theory]
    [InlineData("released elsewhere")]
    [InlineData("not interactable")]
    [InlineData("group not interactable")]
    [InlineData("group lets the pointer through")]
    [InlineData("canvas takes no pointer")]
    [InlineData("window loses the focus")]
    public void NoClickWhen(string what)
    {
        var button = AddButton("Button", 0, 0);
        var group = canvas.Object.Add<FadeGroup>();
        Frames(1);
        // Each case spoils just one condition; the comparisons leave all the others as a click
        // needs them.
        button.Interactable = what != "not interactable";
        group.Interactable = what != "group not interactable";
        group.BlocksPointer = what != "group lets the pointer through";
        canvas.TakesPointer = what != "canvas takes no pointer";
        Injected.Press(Pixel(0, 0));
        Frames(1);
        // The button reaches 50 to each side, so the release at 200 happens outside it.
        if (what == "released elsewhere")
            Injected.Move(Pixel(200, 0));
        if (what == "window loses the focus")
        {
            // The focus is missing for one whole frame between press and release, which is enough
            // to drop the press.
            Frame.IsFocused = false;
            Frames(1);
            Frame.IsFocused = true;
        }
        Injected.Release();
        Frames(2);
        Assert.Empty(seen);
        Assert.NotEqual(ControlState.Pressed, button.State);
    }

    [Fact]
    public void TheStateFollowsThePointer()
    {
        var button = AddButton("Button", 0, 0);
        List<ControlState> states = [];
        // The state is taken only after a frame, since the input has no effect before that.
        void Do(Action what)
        {
            what();
            Frames(1);
            states.Add(button.State);
        }
        Frames(1);
        Do(() => Injected.Move(Pixel(0, 0)));
        Do(() => Injected.Press(Pixel(0, 0)));
        Do(() => Injected.Move(Pixel(300, 0)));
        // The press is still held, so coming back shows the button as pressed again without a new
        // press.
        Do(() => Injected.Move(Pixel(0, 0)));
        Do(() => Injected.Release());
        Do(() => Injected.Move(Pixel(300, 0)));
        // A lock stops the button from reacting but leaves its look as it was: the state stays
        // Normal, whereas Interactable = false turns it to Disabled, with or without a lock.
        Do(() => button.Lock(true));
        Assert.False(button.IsInteractable);
        Do(() => button.Lock(false));
        Do(() => button.Interactable = false);
        Do(() => button.Lock(true));
        Assert.Equal([ControlState.Highlighted, ControlState.Pressed, ControlState.Normal, ControlState.Pressed,
            ControlState.Highlighted, ControlState.Normal, ControlState.Normal, ControlState.Normal, ControlState.Disabled, ControlState.Disabled], states);
    }

    [Fact]
    public void PointersKnowWhetherTheyLieOverTheInterface()
    {
        AddButton("Button", 0, 0);
        Frames(1);
        Injected.Move(Pixel(0, 0));
        Frames(1);
        Assert.True(Pointer.IsOverInterface());
        Injected.Move(Pixel(0, 200));
        Frames(1);
        Assert.False(Pointer.IsOverInterface());
        Injected.Touch(77, TouchPhase.Began, Pixel(10, 10));
        Frames(1);
        // The argument is the touch's place among the current ones, not its id: the finger is
        // number 77 and is asked for as 0.
        Assert.True(Pointer.IsOverInterface(0));
        Assert.Equal((true, true), (Pointer.IsDown, Pointer.WentDown));
        Injected.Touch(77, TouchPhase.Ended, Pixel(10, 10));
        Frames(1);
        Assert.Equal(["Button"], seen);
    }

    /// <summary>Else no finger could play the board while the mouse rests on a button beside it.</summary>
    [Fact]
    public void TheMouseLiesOverNothingWhileFingersAreAtWork()
    {
        AddButton("Button", 0, 0);
        Frames(1);
        Injected.Move(Pixel(0, 0));
        Frames(1);
        Injected.Touch(1, TouchPhase.Began, Pixel(0, 200));
        Frames(1);
        // The finger lies beside the button and the mouse on it, so a true from the call without
        // an argument could only come from the mouse.
        Assert.Equal((true, false, false), (Pointer.WentDown, Pointer.IsOverInterface(), Pointer.IsOverInterface(0)));
        Injected.Touch(1, TouchPhase.Ended, Pixel(0, 200));
        Frames(2);
        // After the finger has gone, a move by one pixel brings the mouse back into play.
        Injected.Move(Pixel(1, 0));
        Frames(1);
        Assert.True(Pointer.IsOverInterface());
    }

    [Fact]
    public void APressAndItsReleaseAreSeenInTwoFrames()
    {
        // Both halves of the click are injected at once, yet each gets its own frame, so code that
        // polls once per frame misses neither.
        Injected.Click(Pixel(0, 0));
        Frames(1);
        Assert.Equal((true, true, false), (Pointer.IsDown, Pointer.WentDown, Pointer.WentUp));
        Frames(1);
        Assert.Equal((false, false, true), (Pointer.IsDown, Pointer.WentDown, Pointer.WentUp));
        Frames(1);
        Assert.False(Pointer.WentUp);
    }

    [Fact]
    public void DraggingAListLetsGoOfItsButtonsAndScrolls()
    {
        var view = Area<Image>("List", 0, 0, 300, 300).Object.Add<ScrollView>();
        // The content is twice as high as the view and starts with its top at the view's top: -150
        // + 300 = 150. The item at 250 in it therefore appears at 100, where the press lands.
        view.Content = Area("Content", 0, -150, 300, 600, view.Object);
        AddButton("Item", 0, 250, parent: view.Content.Object);
        Frames(1);
        Injected.Press(Pixel(0, 100));
        Frames(1);
        for (var y = 0; y <= 100; y += 20)
        {
            Injected.Move(Pixel(0, 100 + y));
            Frames(1);
        }
        // The finger went up by 100 but the content by 80: the first step of 20 only starts the
        // drag.
        Assert.Equal(-150 + 80, view.Content.AnchoredPosition.Y, 1);
        Injected.Release();
        Frames(60);
        Assert.Empty(seen);
        // The content may glide on after the release, but no further than 150, where its lower
        // edge meets the view's.
        Assert.InRange(view.Content.AnchoredPosition.Y, -70, 150.1f);

        Injected.Move(Pixel(0, 0));
        Injected.Wheel(new(0, -100));
        Frames(1);
        Assert.Equal((0f, 150f), (view.Position.Y, MathF.Round(view.Content.AnchoredPosition.Y, 1)));
    }

    [Fact]
    public void WhatAWindowCutsOffTakesNoClicksAndFollowsIt()
    {
        var window = Area("Window", 0, 0, 200, 200);
        window.Object.Add<ClipBox>();
        var item = AddButton("Item", 0, 130, parent: window.Object);
        Frames(1);
        // The window ends at 100 and the item spans 80 to 180, so 90 hits its visible strip and
        // 110 the part cut off.
        Injected.Click(Pixel(0, 90));
        Injected.Click(Pixel(0, 110));
        Frames(4);
        Assert.Equal(["Item"], seen);

        window.AnchoredPosition = new(0, 100);
        Frames(1);
        // The clip is kept in world units, hence the conversion. The window's upper edge is now at
        // 100 + 100 = 200, and the item must have taken over the new limit.
        Assert.Equal(camera.ToWorld(Pixel(0, 200)).Y, item.Get<Image>()!.Clip!.Value.Max.Y, 4);
        Injected.Click(Pixel(0, 190));
        Injected.Click(Pixel(0, 210));
        Frames(4);
        Assert.Equal(["Item", "Item"], seen);
    }
}
