/*
 * Feeds the game random input drawn from one seeded source, so that a failure can be repeated. Act
 * does one thing and then runs a few frames, and Wander repeats it for a given time. Hurry presses
 * with hardly a pause, and ActOnMap works on the map instead of the controls. They all run frames
 * themselves and note what they do with the page it happened on, which Story returns for failure
 * messages.
 */
namespace Lirra.Tests.Journeys;

/// <summary>
/// A player who doesn't read: presses what there is to press, taps beside it, drags, turns the screen, looks away, presses two things at once, and strikes
/// Escape at any moment. The same seed does the same things.
/// </summary>
public sealed class Wanderer
{
    readonly Random random;
    readonly List<string> done = [];

    public Wanderer(int seed)
    {
        random = new(seed);
        // Dice is shared, so making another wanderer starts its sequence again.
        Dice.Seed(seed);
    }

    /// <summary>The last things that were done, to be read when something is wrong.</summary>
    public string Story => string.Join(", ", done.TakeLast(25));

    public void Wander(int seconds)
    {
        // Time is counted at 30 frames a second and checked only between acts, so the last act may
        // run past the end. Zero seconds do nothing.
        for (var end = Clock.FrameCount + seconds * 30; Clock.FrameCount < end;)
            Act();
    }

    public void Act()
    {
        // Of 22 numbers, 12 press a control, two each tap, strike Escape or press two controls,
        // and one each drags, turns the screen, looks away or taps twice.
        switch (random.Next(22))
        {
            case < 12:
                PressSomething();
                break;
            case < 14:
                Note("tap");
                Injected.Click(Anywhere());
                break;
            case < 16:
                Note("Escape");
                Injected.Key(Key.Escape);
                break;
            case 16:
                Note("drag");
                Injected.Press(Anywhere());
                Frame.Run(1f / 30);
                Injected.Move(Anywhere());
                Frame.Run(1f / 30);
                Injected.Release();
                break;
            case 17:
                Note("turn");
                Screen.Set(Screen.Height, Screen.Width);
                break;
            case 18:
                Note("look away");
                Frame.IsFocused = false;
                // The game needs a frame without focus to notice the loss before it comes back.
                Frame.Run(1f / 30);
                Frame.IsFocused = true;
                break;
            case 19 or 20:
                PressTwo();
                break;
            default:
                Note("double tap");
                var place = Anywhere();
                // Both clicks are given before any frame runs, to find handlers that would react
                // twice.
                Injected.Click(place);
                Injected.Click(place);
                break;
        }
        // Counts down to zero inclusive, so at least one frame runs. One time in four the pause is
        // up to 40 frames, otherwise up to 8.
        for (var frames = random.Next(4) == 0 ? random.Next(40) : random.Next(8); frames >= 0; frames--)
            Frame.Run(1f / 30);
    }

    /// <summary>Presses as fast as the fingers can.</summary>
    public void Hurry(int presses)
    {
        for (; presses > 0; presses--)
        {
            // One in eight strikes Escape, two press two controls, and five press one. A single
            // frame follows, so presses land while windows still move.
            switch (random.Next(8))
            {
                case 0:
                    Note("Escape");
                    Injected.Key(Key.Escape);
                    break;
                case < 3:
                    PressTwo();
                    break;
                default:
                    PressSomething();
                    break;
            }
            Frame.Run(1f / 30);
        }
    }

    /// <summary>Plays with a map as children do: flings it, zooms with wheel and fingers, and taps what stands there.</summary>
    public void ActOnMap()
    {
        switch (random.Next(7))
        {
            case 0:
                Note("fling");
                var (from, to) = (Anywhere(), Anywhere());
                Injected.Press(from);
                // Covers a quarter of the way per move. The release follows the last move without
                // a frame between, so the finger leaves while still in motion.
                for (var i = 1; i <= 4; i++)
                {
                    Frame.Run(1f / 30);
                    Injected.Move(Vector2.Lerp(from, to, i / 4f));
                }
                Injected.Release();
                break;
            case 1:
                Note("wheel");
                Injected.Move(Anywhere());
                Injected.Wheel(new(random.Next(-1, 2), random.Next(-6, 7)));
                break;
            case 2:
                Note("pinch");
                Pinch();
                break;
            case 3:
                Note("turn");
                Screen.Set(Screen.Height, Screen.Width);
                break;
            default:
                // Three times in seven something with a collider on the map's layer is clicked.
                // Without such things or without a location nothing is pressed, but the frames
                // below still run.
                var things = Collider.All.Where(static thing => thing.Object.Layer == Location.MapLayer).ToArray();
                if (things.Length == 0 || Location.main is not { } location)
                    break;
                var thing = things[random.Next(things.Length)];
                Note(thing.Object.Name);
                Injected.Click(location.mainCamera.ToScreen(thing.Bounds.Center));
                break;
        }
        for (var frames = random.Next(12); frames >= 0; frames--)
            Frame.Run(1f / (random.Next(2) == 0 ? 30 : 60));
    }

    void Pinch()
    {
        Vector2[] fingers = [Anywhere(), Anywhere()];
        var goals = new[] { Anywhere(), Anywhere() };
        // Six steps: the first puts both fingers down, and the other five move them a fifth of the
        // way each, so they end exactly at their goals.
        for (var i = 0; i <= 5; i++)
        {
            for (var finger = 0; finger < 2; finger++)
                Injected.Touch(finger, i == 0 ? TouchPhase.Began : TouchPhase.Moved, Vector2.Lerp(fingers[finger], goals[finger], i / 5f));
            Frame.Run(1f / 30);
        }
        // Either finger may leave first, and one may be taken away by the system.
        var first = random.Next(2);
        Injected.Touch(first, random.Next(3) == 0 ? TouchPhase.Canceled : TouchPhase.Ended, goals[first]);
        Frame.Run(1f / 30);
        // The index 1 - first is the other finger. Both have to be lifted, or a touch would stay
        // down into the next act.
        Injected.Touch(1 - first, TouchPhase.Ended, goals[1 - first]);
    }

    void PressSomething()
    {
        if (ChooseControl() is { } place)
            Injected.Click(place);
    }

    /// <summary>With two fingers, in the same moment.</summary>
    void PressTwo()
    {
        // The two draws are independent, so both fingers may land on the same control.
        if (ChooseControl() is not { } first || ChooseControl() is not { } second)
            return;
        // Both touches change phase before the frame runs, so the game sees two presses begin
        // together and end together.
        foreach (var phase in new[] { TouchPhase.Began, TouchPhase.Ended })
        {
            Injected.Touch(0, phase, first);
            Injected.Touch(1, phase, second);
            Frame.Run(1f / 30);
        }
    }

    /// <returns>its place, if there is any</returns>
    Vector2? ChooseControl()
    {
        // Brings the layout up to date first, or the corners could belong to an earlier
        // arrangement.
        Canvas.UpdateAll();
        // The check for a Box must come before PlaceOf, which relies on it. Controls whose centre
        // is off the screen are dropped, since no finger could reach them.
        var controls = Canvas.Roots.SelectMany(static root => root.Object.GetAllBelow<Selectable>())
            .Where(static control => control.IsActiveAndEnabled && control.Object.Box != null)
            .Select(static control => (Name: control.Object.Path, Place: PlaceOf(control)))
            .Where(static control => control.Place is { X: >= 0, Y: >= 0 } && control.Place.X < Screen.Width && control.Place.Y < Screen.Height)
            .ToArray();
        if (controls.Length == 0)
            return null;
        var (name, place) = controls[random.Next(controls.Length)];
        Note(name);
        return place;
    }

    static Vector2 PlaceOf(Selectable control)
    {
        Span<Vector3> corners = stackalloc Vector3[4];
        control.Object.Box!.WorldCorners(corners);
        // Corners 0 and 2 lie opposite each other, so their mean is the centre: (0, 0) and (100,
        // 40) give (50, 20).
        return Camera.Main!.ToScreen((corners[0] + corners[2]) / 2);
    }

    Vector2 Anywhere() => new(random.Next(Screen.Width), random.Next(Screen.Height));

    void Note(string what) => done.Add($"{UIAssistant.main.GetCurrentPage()}: {what}");
}
