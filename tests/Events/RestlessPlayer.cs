/*
 * Plays the running game with random input, at thirty frames to the second. Each round draws one
 * number below 60 that picks at most one disturbance and then runs a frame, so numbers from 27 up
 * only let time pass. The draws come from the seed, but how many are used also depends on which
 * buttons the current page shows.
 */
namespace Lirra.Tests.Events;

/// <summary>Taps, drags, presses keys, turns the screen and leaves the window, at any moment and without sense.</summary>
static class RestlessPlayer
{
    public static void Play(int seed, int seconds)
    {
        var chance = new Random(seed);
        for (var frame = 0; frame < seconds * 30; frame++)
        {
            switch (chance.Next(60))
            {
                case < 14:
                    Injected.Click(Somewhere());
                    break;
                // Without a page or a button the guard fails, and draws 14 to 23 do nothing.
                case < 24 when Buttons() is { Count: > 0 } buttons:
                    Canvas.UpdateAll();
                    var at = Camera.Main!.ToScreen(buttons[chance.Next(buttons.Count)].Object.Position);
                    if (at.X > 0 && at.X < Screen.Width)
                        Injected.Click(at);
                    break;
                case 24:
                    Injected.Key(Key.Escape);
                    break;
                case 25:
                    Screen.Set(Screen.Height, Screen.Width);
                    break;
                case 26:
                    // Losing the focus costs a frame of its own, so play can last longer than the
                    // seconds asked for.
                    Frame.IsFocused = false;
                    Frame.Run(1f / 30);
                    Frame.IsFocused = true;
                    break;
            }
            Frame.Run(1f / 30);
        }

        Vector2 Somewhere() => new(chance.Next(Screen.Width), chance.Next(Screen.Height));
        static List<Button> Buttons() => UIAssistant.main.GetPanel(UIAssistant.main.GetCurrentPage())?.Object.GetAllBelow<Button>() ?? [];
    }
}
