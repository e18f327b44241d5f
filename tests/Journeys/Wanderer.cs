namespace Lirra.Tests.Journeys;

/// <summary>
/// A player who doesn't read: presses what there is to press, taps beside it, drags, turns the screen, looks away, and strikes
/// Escape at any moment. The same seed does the same things.
/// </summary>
public sealed class Wanderer
{
    readonly Random random;
    readonly List<string> done = [];

    public Wanderer(int seed)
    {
        random = new(seed);
        Dice.Seed(seed);
    }

    /// <summary>The last things that were done, to be read when something is wrong.</summary>
    public string Story => string.Join(", ", done.TakeLast(25));

    public void Wander(int seconds)
    {
        for (var end = Clock.FrameCount + seconds * 30; Clock.FrameCount < end;)
            Act();
    }

    public void Act()
    {
        switch (random.Next(20))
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
                Frame.Run(1f / 30);
                Frame.IsFocused = true;
                break;
            default:
                Note("double tap");
                var place = Anywhere();
                Injected.Click(place);
                Injected.Click(place);
                break;
        }
        for (var frames = random.Next(4) == 0 ? random.Next(40) : random.Next(8); frames >= 0; frames--)
            Frame.Run(1f / 30);
    }

    void PressSomething()
    {
        Canvas.UpdateAll();
        var controls = Canvas.Roots.SelectMany(static root => root.Object.GetAllBelow<Selectable>())
            .Where(static control => control.IsActiveAndEnabled && control.Object.Box != null)
            .Select(static control => (Name: control.Object.Path, Place: PlaceOf(control)))
            .Where(static control => control.Place is { X: >= 0, Y: >= 0 } && control.Place.X < Screen.Width && control.Place.Y < Screen.Height)
            .ToArray();
        if (controls.Length == 0)
            return;
        var (name, place) = controls[random.Next(controls.Length)];
        Note(name);
        Injected.Click(place);
    }

    static Vector2 PlaceOf(Selectable control)
    {
        Span<Vector3> corners = stackalloc Vector3[4];
        control.Object.Box!.WorldCorners(corners);
        return Camera.Main!.ToScreen((corners[0] + corners[2]) / 2);
    }

    Vector2 Anywhere() => new(random.Next(Screen.Width), random.Next(Screen.Height));

    void Note(string what) => done.Add($"{UIAssistant.main.GetCurrentPage()}: {what}");
}
