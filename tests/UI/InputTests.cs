/*
 * Sends injected touches, presses and keys to small scenes of buttons and checks which of them
 * respond. A scene is built by hand, input is injected in canvas coordinates turned into pixels,
 * and nothing is checked until Frames has let the game take it in. Buttons made by AddButton share
 * one list, so the order of names in it is the order of clicks.
 */
using Lirra.Tests.Runtime;

namespace Lirra.Tests.UI;

public class InputTests : InterfaceTest
{
    readonly List<string> clicked = [];

    /// <summary>
    /// The listener is added here first, so a click is noted even when a test adds another listener
    /// that closes the window.
    /// </summary>
    Button AddButton(string name, float x, float y, GameObject? parent = null)
    {
        var button = Area<Image>(name, x, y, 100, 100, parent).Object.Add<Button>();
        button.onClick.Add(() => clicked.Add(name));
        return button;
    }

    [Fact]
    public void OfFingersThatLeaveTogetherOnlyTheFirstClicks()
    {
        new GameObject("Input").Add<TouchInputModuleFix>();
        AddButton("Left", -200, 0);
        AddButton("Right", 200, 0);
        Frames(1);
        void Both(TouchPhase phase)
        {
            Injected.Touch(1, phase, Pixel(-200, 0));
            Injected.Touch(2, phase, Pixel(200, 0));
            Frames(1);
        }
        Both(TouchPhase.Began);
        Both(TouchPhase.Ended);
        Assert.Equal(["Left"], clicked);
        // A frame without touches parts the two rounds. In the second one the right finger leaves
        // a frame before the left, and both clicks count.
        Frames(1);
        Both(TouchPhase.Began);
        Injected.Touch(2, TouchPhase.Ended, Pixel(200, 0));
        Frames(1);
        Injected.Touch(1, TouchPhase.Ended, Pixel(-200, 0));
        Frames(1);
        Assert.Equal(["Left", "Right", "Left"], clicked);
    }

    [Theory]
    [InlineData(0, 0, false)]
    [InlineData(0, -50, false)]     // the lower edge belongs to the target, the upper one doesn't
    [InlineData(0, 50, true)]
    [InlineData(-51, 0, true)]
    [InlineData(51, 0, true)]
    public void APressBesideAllTargetsIsAMisclick(float x, float y, bool isMisclick)
    {
        var misclick = Area<MissclickEvent>("Panel", 0, 0, 10, 10);
        // Being inside one target is enough: a press at (0, 0) is far from Other and still no
        // misclick.
        misclick.targets.Add(Area("Target", 0, 0, 100, 100).Object);
        misclick.targets.Add(Area("Other", 300, 300, 10, 10).Object);
        var heard = 0;
        misclick.action.Add(() => heard++);
        Frames(1);
        Injected.Press(Pixel(x, y));
        Frames(2);
        Assert.Equal(isMisclick ? 1 : 0, heard);
    }

    [Fact]
    public void TheBackKeyPressesOnlyTheFrontButtonThatMayBePressed()
    {
        AddButton("Behind", 0, 0).Object.Add<AndroidBackButton>();
        var window = Area("Window", 0, 0, 400, 400).Object;
        var front = AddButton("Front", 0, 0, window);
        front.Object.Add<AndroidBackButton>();
        // Locked is added after Front at the same place, so the key has to pass over it to reach
        // Front.
        AddButton("Locked", 0, 0, window).Object.Add<AndroidBackButton>().Get<Button>()!.Interactable = false;

        Injected.Key(Key.Escape);
        Frames(2);
        Assert.Equal(["Front"], clicked);

        // From here on a click on Front also closes its window, so the second press still counts
        // for Front and only the third gets to Behind.
        front.onClick.Add(() => window.IsActive = false);
        Injected.Key(Key.Escape);
        Frames(2);
        Assert.Equal(["Front", "Front"], clicked);
        Injected.Key(Key.Escape);
        Frames(2);
        Assert.Equal(["Front", "Front", "Behind"], clicked);
    }
}
