/*
 * Runs a window with a small guest component that closes it from its fifth step, then compares the
 * order of the callbacks noted in the shared list: focus lost, quit, disable, destroy.
 */
namespace Lirra.Tests.Runtime;

public class WindowTests : WorldTest
{
    static readonly List<string> seen = [];

    sealed class Guest : Component
    {
        int steps;

        protected override void Step()
        {
            // The fifth step closes the window; a step noted after that would spoil the expected
            // list.
            if (++steps == 5)
                Window.Close();
            if (steps > 5)
                seen.Add("step after closing");
        }

        protected override void OnFocus(bool focused) => seen.Add($"focus {focused}");
        protected override void OnQuit() => seen.Add("quit");
        protected override void OnDisable() => seen.Add("disable");
        protected override void OnDestroy() => seen.Add($"destroy after {steps} steps");
    }

    [Fact]
    public void ClosingIsLosingTheFocusThenTheEndOfEverything()
    {
        seen.Clear();
        Offscreen.ChooseDriver();
        try
        {
            Window.Run("Test", "board/chip-red", "board/chip-red", Color.Black, static () =>
            {
                new GameObject("Camera").Add<Camera>();
                new GameObject("Guest").Add<Guest>().Object.Add<SpriteView>().Sprite = Assets.Sprite("board/chip-red");
            });
        }
        catch (NoScreenException error)
        {
            // Where no window can be opened the test is skipped, not failed.
            Assert.Skip(error.Message);
        }
        Assert.Equal(["focus False", "quit", "disable", "destroy after 5 steps"], seen);
        Assert.Equal(1, Card.Calls);
        Screen.Set(720, 1280);
    }
}
