using System.Runtime.InteropServices;

namespace Lirra.Runtime;

/// <summary>The drawing part of a frame: who is in view, and the picture of all cameras where there is a screen.</summary>
static class Drawing
{
    // How long a frame waits for pictures that were never shown before; then it goes out without them. Rather a late frame,
    // when a new screen opens for the first time, than one with holes.
    static readonly TimeSpan patience = TimeSpan.FromMilliseconds(300);

    // For each camera what it draws now and what it drew last; then the same for the curtain, and what lies over it.
    static readonly List<(Painter Now, Painter Before)> painters = [];

    static readonly List<Renderer> seen = [];
    static readonly Region changes = new();
    static readonly Selection selection = new();

    static readonly Ground ground = new();

    /// <summary>What was drawn last, to be drawn over where it changes.</summary>
    static Target? kept;

    static int frame;

    /// <summary>Set while a window shows the frames.</summary>
    public static bool IsShown { get; set; }

    /// <summary>The last frame drew something new, which has to be brought to the screen.</summary>
    public static bool HasChanged { get; private set; }

    /// <summary>How far the quickest thing has moved in the last frame, in heights of the screen.</summary>
    public static float Movement { get; private set; }

    /// <summary>The next frame is drawn as a whole.</summary>
    public static void Renew()
    {
        foreach (var (last, _) in painters)
            last.Forget();
    }

    public static void Run()
    {
        Renderers.Look(++frame);
        HasChanged = IsShown && Draw(patience);
        if (!IsShown)
            Movement = 0;
    }

    /// <summary>Brings the kept picture up to date with all cameras; only what has changed is drawn.</summary>
    /// <returns>false when everything looks as before and nothing was drawn</returns>
    public static bool Draw(TimeSpan patience)
    {
        SpriteSheets.BeginFrame();
        Renderers.Sort();
        changes.Begin(Screen.Width, Screen.Height);
        Movement = 0;
        var cameras = Camera.AtWork;
        var count = cameras.Count > 0 ? cameras.Count + 1 : 0;
        if (painters.Count != count || kept == null || kept.Page.Width != Screen.Width || kept.Page.Height != Screen.Height)
            changes.AddAll();
        while (painters.Count < count)
            painters.Add((new(), new()));
        painters.RemoveRange(count, painters.Count - count);
        ground.Begin(painters);
        ground.SetCurtain(painters, changes, ref kept);
        var missing = 0;
        for (var i = 0; i < (ground.HasCurtain ? count : cameras.Count); i++)
        {
            var (painter, before) = painters[i] = (painters[i].Before, painters[i].Now);
            var isFront = i == cameras.Count;
            var camera = cameras[isFront ? ^1 : i];
            Collect(camera, painter, isFront);
            // What stands behind a large picture's squares comes first, then they are asked for.
            for (var tries = SpriteSheets.IsExact ? 3 : 1; tries > 0 && (painter.Missing > 0 || SpriteSheets.IsExact && SpriteSheets.IsBusy); tries--)
            {
                SpriteSheets.Finish(ground.IsHidden ? TimeSpan.Zero : patience);
                Collect(camera, painter, isFront);
            }
            if (camera.Steps != null)
                changes.AddAll();
            if (i == ground.Camera && !ground.HasCurtain && !changes.IsEmpty)
                ground.Changes.AddAll();
            painter.NoteChanges(before, ground.HasCurtain && !isFront ? ground.Waiting : changes,
                i == ground.Camera && !ground.HasCurtain && Card.IsSoftware ? ground.Changes : null);
            Movement = MathF.Max(Movement, painter.Movement);
            missing += painter.Missing;
        }
        if (ground.HasCurtain)
            ground.Choose(painters[^1].Now, changes);
        Screen.IsComplete = ground.IsDrawn && missing == 0;
        if (changes.IsEmpty && ground.Changes.IsEmpty)
            return false;
        Paint();
        return !changes.IsEmpty;
    }

    /// <summary>Draws what is collected already once more, as a whole and with what is hidden: it must look the same.</summary>
    internal static void PaintWhole()
    {
        changes.AddAll();
        Paint(withHidden: true);
    }

    static void Paint(bool withHidden = false)
    {
        changes.Close();
        Card.Calls = 0;
        Card.SetSize(Screen.Width, Screen.Height);
        var cameras = Camera.AtWork;
        var (first, begin) = (0, 0);
        if (!withHidden && cameras.Count > 0 && (ground.HasCurtain || Card.IsSoftware && ground.Prepare(painters[ground.Camera].Now, changes.IsWhole)))
        {
            (first, begin) = ground.HasCurtain ? (cameras.Count, 0) : (ground.Camera, painters[ground.Camera].Now.GroundPieces);
            ground.Changes.Close();
            ground.Use();
            for (var i = 0; i <= first && !ground.Changes.IsEmpty; i++)
                Paint(i, ground.Changes.Areas, i < first ? .. : ..begin);
            Keep();
            ground.Copy(changes.Areas);
        }
        else
            Keep();
        for (var i = first; i < cameras.Count; i++)
        {
            Paint(i, changes.Areas, i == first ? begin.. : .., withHidden);
            if (cameras[i].Steps is { } steps)
                RunSteps(cameras[i], steps);
        }
        if (ground.HasCurtain)
            Paint(cameras.Count, changes.Areas, .., withHidden);
    }

    /// <summary>Draws a camera's pieces where something has changed.</summary>
    static void Paint(int camera, List<Area> areas, Range pieces, bool withHidden = false)
    {
        Color? background = pieces.Start.Value > 0 || camera == Camera.AtWork.Count ? null : Camera.AtWork[camera].Background ?? (camera == 0 ? Color.Black : null);
        selection.Clear();
        foreach (var area in areas)
            painters[camera].Now.Select(area, background, pieces, selection, withHidden);
        Card.Draw(painters[camera].Now, selection);
    }

    /// <summary>Makes the kept picture the one that is drawn into, in the screen's size.</summary>
    static void Keep()
    {
        if (kept != null && (kept.Page.Width != Screen.Width || kept.Page.Height != Screen.Height))
        {
            kept.Dispose();
            kept = null;
        }
        kept ??= new(Screen.Width, Screen.Height);
        kept.Use();
    }

    /// <summary>Copies the kept picture into the window, stretched if it has another size.</summary>
    /// <param name="onlyChanges">the window still shows the one before, so what was drawn anew is enough</param>
    public static void Show(int width, int height, bool onlyChanges = false)
    {
        if (onlyChanges && HasChanged && kept?.Page is { } page && page.Width == width && page.Height == height)
            kept.Show(changes.Areas);
        else
            kept?.Show(width, height);
    }

    /// <summary>The kept picture's pixels: red, green, blue, opacity; the lowest row first.</summary>
    public static Picture Read() => (kept ?? throw new InvalidOperationException("Nothing has been drawn")).Read();

    /// <summary>The graphics card is gone, and the picture with it.</summary>
    public static void Lose()
    {
        kept = null;
        ground.Lose();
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

    /// <param name="isFront">only the curtain and what lies over it</param>
    static void Collect(Camera camera, Painter painter, bool isFront = false)
    {
        var sight = new Sight(camera);
        seen.Clear();
        foreach (var renderer in Renderers.All)
            if (renderer != null && sight.Contains(renderer))
                seen.Add(renderer);
        if (!sight.IsStraight)
            Renderers.SortFor(camera, seen);
        var curtain = ground.HasCurtain && camera == Camera.AtWork[^1] ? seen.IndexOf(Screen.Curtain!) : -1;
        if (curtain < 0)
            curtain = seen.Count;
        painter.Begin(camera);
        foreach (var renderer in CollectionsMarshal.AsSpan(seen)[isFront ? curtain.. : ..curtain])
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
