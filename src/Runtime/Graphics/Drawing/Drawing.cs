namespace Lirra.Runtime;

/// <summary>The drawing part of a frame: who is in view, and the picture of all cameras where there is a screen.</summary>
static class Drawing
{
    // How long a frame waits for pictures that were never shown before; then it goes out without them. Rather a late frame,
    // when a new screen opens for the first time, than one with holes.
    static readonly TimeSpan patience = TimeSpan.FromMilliseconds(300);

    // For each camera what it draws now and what it drew last.
    static readonly List<(Painter Now, Painter Before)> painters = [];

    static readonly List<Renderer> seen = [];
    static int frame;

    /// <summary>Set while a window shows the frames.</summary>
    public static bool IsShown { get; set; }

    /// <summary>The last frame drew something new, which has to be brought to the screen.</summary>
    public static bool HasChanged { get; private set; }

    /// <summary>The next frame is drawn even if it looks like the last one.</summary>
    public static void Renew()
    {
        foreach (var (last, _) in painters)
            last.Forget();
    }

    public static void Run()
    {
        Renderers.Look(++frame);
        HasChanged = IsShown && Draw(patience);
    }

    /// <summary>Draws all cameras into the current target.</summary>
    /// <returns>false when everything looks as before and nothing was drawn</returns>
    public static bool Draw(TimeSpan patience)
    {
        SpriteSheets.BeginFrame();
        Renderers.Sort();
        var cameras = Camera.AtWork;
        var isSame = painters.Count == cameras.Count;
        while (painters.Count < cameras.Count)
            painters.Add((new(), new()));
        painters.RemoveRange(cameras.Count, painters.Count - cameras.Count);
        for (var i = 0; i < cameras.Count; i++)
        {
            var (painter, before) = painters[i] = (painters[i].Before, painters[i].Now);
            Collect(cameras[i], painter);
            if (painter.Missing > 0 || SpriteSheets.IsExact && SpriteSheets.IsBusy)
            {
                SpriteSheets.Finish(patience);
                Collect(cameras[i], painter);
            }
            isSame &= cameras[i].Steps == null && painter.LooksLike(before);
        }
        Screen.IsComplete = painters.TrueForAll(static painter => painter.Now.Missing == 0);
        if (isSame)
            return false;
        Card.BeginPicture();
        Card.Clear(Color.Black);
        for (var i = 0; i < cameras.Count; i++)
        {
            Card.Clear(cameras[i].Background);
            Card.Draw(painters[i].Now);
            if (cameras[i].Steps is { } steps)
                RunSteps(cameras[i], steps);
        }
        return true;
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

    static readonly Painter measured = new();

    /// <summary>All but the graphics card's part of a frame, for measuring.</summary>
    internal static void Collect()
    {
        Renderers.Look(++frame);
        Renderers.Sort();
        foreach (var camera in Camera.AtWork)
            Collect(camera, measured);
    }

    static void Collect(Camera camera, Painter painter)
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
                var first = painter.Vertices.Length;
                renderer.Draw(painter);
                if (renderer.CornerTint is { } tint)
                    painter.Tint(first, renderer.Object, tint);
            }
            catch (Exception error)
            {
                Log.Error(renderer, error);
            }
    }
}
