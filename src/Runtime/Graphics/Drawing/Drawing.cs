namespace Lirra.Runtime;

/// <summary>The drawing part of a frame: who is in view, and the picture of all cameras where there is a screen.</summary>
static class Drawing
{
    // How long a frame waits for pictures that were never shown before; then it goes out without them.
    static readonly TimeSpan patience = TimeSpan.FromMilliseconds(40);

    static readonly Painter painter = new();
    static readonly List<Renderer> seen = [];
    static int frame;

    /// <summary>Set while a window shows the frames.</summary>
    public static bool IsShown { get; set; }

    public static void Run()
    {
        Renderers.Look(++frame);
        if (IsShown)
            Draw(patience);
    }

    /// <summary>Draws all cameras into the current target.</summary>
    public static void Draw(TimeSpan patience)
    {
        SpriteSheets.BeginFrame();
        Card.BeginPicture();
        Renderers.Sort();
        Card.Clear(Color.Black);
        foreach (var camera in Camera.AtWork)
        {
            Collect(camera);
            if (painter.Missing > 0 || SpriteSheets.IsExact && SpriteSheets.IsBusy)
            {
                SpriteSheets.Finish(patience);
                Collect(camera);
            }
            Card.Clear(camera.Background);
            Card.Draw(painter);
            if (camera.Steps is { } steps)
                RunSteps(camera, steps);
        }
    }

    static void RunSteps(Camera camera, Action<ImageStep> steps)
    {
        using var image = new ImageStep();
        try
        {
            steps(image);
        }
        catch (Exception error)
        {
            Log.Error(camera, error);
        }
    }

    /// <summary>All but the graphics card's part of a frame, for measuring.</summary>
    internal static void Collect()
    {
        Renderers.Look(++frame);
        Renderers.Sort();
        foreach (var camera in Camera.AtWork)
            Collect(camera);
    }

    static void Collect(Camera camera)
    {
        var sight = new Sight(camera);
        seen.Clear();
        foreach (var renderer in Renderers.All)
            if (renderer != null && sight.Contains(renderer))
                seen.Add(renderer);
        if (!sight.IsStraight)
            Renderers.SortFor(camera, seen);
        painter.Begin(camera);
        foreach (var renderer in seen)
            try
            {
                painter.Begin(renderer);
                renderer.Draw(painter);
            }
            catch (Exception error)
            {
                Log.Error(renderer, error);
            }
    }
}
