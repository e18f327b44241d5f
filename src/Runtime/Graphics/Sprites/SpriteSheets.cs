using System.Collections.Concurrent;

namespace Lirra.Runtime;

/// <summary>Brings sprites to the graphics card: drawn or read on worker threads, then laid on shared pages.</summary>
static class SpriteSheets
{
    // Larger pictures get a texture of their own, so that they don't fill the shared pages.
    const int MostShared = 1024;

    /// <summary>The edge of each picture on a shared page is repeated around it, so that stretched neighbours show no seam.</summary>
    const int Rim = 1;

    // Seconds without use after which a page may go when a new one is needed.
    const float Unused = 5;

    // Seconds without use after which a page goes in any case: the player has left the place it belongs to.
    public const float Left = 15;

    // Seconds after which a large picture goes that is now shown in another density, and any that is not in view while there are plenty,
    // or far too many: a close-up needs few, but those are huge.
    const float Replaced = 0.35f, OutOfView = 1, JustLeft = 0.25f;

    // Bytes from which on large pictures, or shared pages, are plenty. A larger screen needs more of them.
    static long Plenty => (48L << 20) * Screens;
    static long PlentyShared => (32L << 20) * Screens;
    static int Screens => Math.Max(1, Screen.Width * Screen.Height / (1280 * 720));

    static readonly ConcurrentQueue<(Sprite Sprite, float Density, Area Part, SpritePixels? Pixels, Exception? Error)> finished = [];
    static readonly List<Page> pages = [];
    static byte[] rimmed = [];
    static int waiting;

    /// <summary>Counts the drawn frames, also those without focus.</summary>
    public static int Frame { get; private set; }

    /// <summary>Seconds in which frames were drawn. A frame counts for less than any time after which a picture goes, however long it took.</summary>
    public static double Now { get; private set; }

    /// <summary>Longest side in pixels that the graphics card takes.</summary>
    public static int MostPixels { get; set; } = 4096;

    /// <summary>Pixels a file unit for pictures that first appear very small: the board's own.</summary>
    public static float UsualDensity => MathF.Min(Screen.Width, Screen.Height) / 1280f;

    /// <summary>For single pictures: every sprite is drawn in exactly the density that is seen, and the picture waits for it.</summary>
    public static bool IsExact { get; set; }

    public static bool IsBusy => Volatile.Read(ref waiting) > 0;

    /// <param name="part">pixels from the lower left corner; none are all</param>
    public static void Request(Sprite sprite, float density, bool isWhole, Area part = default)
    {
        Interlocked.Increment(ref waiting);
        ThreadPool.UnsafeQueueUserWorkItem(static job =>
        {
            try
            {
                var pixels = SpriteCache.Get(job.sprite, job.density, job.isWhole, job.part);
                pixels.FindSolid();
                finished.Enqueue((job.sprite, job.density, job.part, pixels, null));
            }
            catch (Exception error)
            {
                finished.Enqueue((job.sprite, job.density, job.part, null, error));
            }
        }, (sprite, density, isWhole, part), preferLocal: false);
    }

    /// <summary>Takes what the workers have finished; to be called between frames on the drawing thread.</summary>
    public static void Receive()
    {
        while (finished.TryDequeue(out var item))
        {
            Interlocked.Decrement(ref waiting);
            if (item.Pixels != null)
                using (item.Pixels)
                    item.Sprite.Receive(Place(item.Sprite, item.Density, item.Pixels, !item.Part.IsEmpty), item.Part);
            else if (!File.Exists(item.Sprite.Path))
                item.Sprite.Forget(item.Density, item.Part);        // the player has left its place, and may come back
            else
            {
                item.Sprite.IsBroken = true;
                Log.Error($"The sprite '{item.Sprite}' can't be drawn: {item.Error!.Message}");
            }
        }
    }

    public static void BeginFrame()
    {
        Frame++;
        var before = Now;
        Now += MathF.Min(Clock.RealDelta, Clock.MaximumDelta);
        if (HasPassed(Replaced))
            DropUnused(Left);
        if (BytesOf(shared: true) > 3 * PlentyShared)           // picture after picture, each in a size of its own
            Tidy();
        if (HasPassed(Unused) && BytesOf(shared: true) is var bytes && bytes > PlentyShared)
            Gather(bytes > 1.5f * PlentyShared ? Unused : Left);
        Receive();

        bool HasPassed(float every) => Math.Floor(Now / every) > Math.Floor(before / every);
    }

    /// <summary>Waits until everything asked for is there, but no longer than that.</summary>
    public static void Finish(TimeSpan longest)
    {
        var start = Environment.TickCount64;
        while (IsBusy && Environment.TickCount64 - start < longest.TotalMilliseconds)
        {
            if (finished.IsEmpty)
                Thread.Sleep(1);
            Receive();
        }
    }

    static Raster Place(Sprite owner, float density, SpritePixels drawing, bool isSquare)
    {
        var isShared = !isSquare && Math.Max(drawing.Width, drawing.Height) + 2 * Rim <= MostShared;
        var rim = isShared ? Rim : 0;
        var (width, height) = (drawing.Width + 2 * rim, drawing.Height + 2 * rim);
        int x = 0, y = 0;
        var page = isShared ? FindRoom(width, height, out x, out y) : Add(Card.NewPage(width, height, isShared: false));
        Card.Upload(page, x, y, width, height, isShared ? WithRim(drawing) : drawing.Pixels);
        var raster = new Raster(page, density,
            new((float)(x + rim) / page.Width, (float)(y + height - rim) / page.Height), new((float)(x + width - rim) / page.Width, (float)(y + rim) / page.Height),
            drawing.InkLow, drawing.InkHigh)
        {
            LastUsed = Now, Solid = drawing.Solid,
        };
        page.Rasters.Add((owner, raster));
        return raster;
    }

    static Page FindRoom(int width, int height, out int x, out int y)
    {
        foreach (var page in pages)
            if (page.IsShared && page.TryPlace(width, height, out x, out y))
                return page;
        var added = Add(NewShared());
        added.TryPlace(width, height, out x, out y);
        return added;
    }

    static Page NewShared()
    {
        var side = Math.Min(2048, MostPixels);
        return Card.NewPage(side, side, isShared: true);
    }

    /// <summary>Without a graphics card a new page takes some frames' time: better now than when the next window opens.</summary>
    public static void MakeRoom()
    {
        if (!pages.Exists(static page => page is { IsShared: true, IsHalfEmpty: true }))
            pages.Add(NewShared());
    }

    static Page Add(Page page)
    {
        DropUnused(Unused);
        pages.Add(page);
        return page;
    }

    static ReadOnlySpan<byte> WithRim(SpritePixels drawing)
    {
        var (width, height) = (drawing.Width + 2 * Rim, drawing.Height + 2 * Rim);
        if (rimmed.Length < width * height * 4)
            rimmed = new byte[width * height * 4];
        var wide = rimmed.AsSpan(0, width * height * 4);
        for (var y = 0; y < height; y++)
        {
            var from = drawing.Row(Math.Clamp(y - Rim, 0, drawing.Height - 1));
            var to = wide.Slice(y * width * 4, width * 4);
            from.CopyTo(to[(Rim * 4)..]);
            from[..4].CopyTo(to);
            from[^4..].CopyTo(to[^4..]);
        }
        return wide;
    }

    static void DropUnused(float seconds)
    {
        var bytes = BytesOf(shared: false);
        var longest = bytes > 4 * Plenty ? JustLeft : bytes > Plenty ? MathF.Min(OutOfView, seconds) : seconds;
        for (var i = pages.Count - 1; i >= 0; i--)
        {
            var page = pages[i];
            if (page.IsShared ? page.Rasters.Count == 0 || page.Rasters.Exists(item => item.Raster.LastUsed > Now - seconds) : !IsDone(page, longest))
                continue;
            foreach (var (owner, raster) in page.Rasters)
                owner.Forget(raster);
            Card.Drop(page);
            pages.RemoveAt(i);
        }
    }

    /// <summary>Another place has been loaded: pages and large pictures that were not in view in the last moment go, and more where there is plenty.</summary>
    public static void Tidy()
    {
        DropUnused(Replaced);
        while (BytesOf(shared: true) > PlentyShared && Gather(Replaced))
        {
        }
    }

    /// <summary>
    /// A page goes only when nothing on it is in use, and some of what every place shows lies among the pictures of each. From a page
    /// that is mostly left it moves to the others.
    /// </summary>
    /// <param name="seconds">without use, after which a picture counts as left</param>
    /// <returns>false when there is no such page</returns>
    internal static bool Gather(float seconds = Left)
    {
        const float MostlyLeft = 0.4f;

        Page? emptiest = null;
        var most = 0L;
        foreach (var page in pages)
        {
            var left = 0L;
            if (page.IsShared)
                foreach (var (_, raster) in page.Rasters)
                    left += IsLeft(raster) ? raster.Area.Size : 0;
            if (left > most)
                (emptiest, most) = (page, left);
        }
        if (emptiest == null || most < MostlyLeft * emptiest.Width * emptiest.Height)
            return false;
        pages.Remove(emptiest);
        foreach (var (owner, raster) in emptiest.Rasters)
            if (IsLeft(raster))
                owner.Forget(raster);
            else
            {
                var from = raster.Area;
                var page = FindRoom(from.Width + 2 * Rim, from.Height + 2 * Rim, out var x, out var y);
                Card.Copy(emptiest, from.Left - Rim, from.Bottom - Rim, page, x, y, from.Width + 2 * Rim, from.Height + 2 * Rim);
                var moved = raster.On(page, new(x + Rim, y + Rim, x + Rim + from.Width, y + Rim + from.Height));
                page.Rasters.Add((owner, moved));
                owner.Replace(raster, moved);
            }
        Card.Drop(emptiest);
        return true;

        bool IsLeft(Raster raster) => raster.LastUsed <= Now - seconds;
    }

    static long BytesOf(bool shared)
    {
        var sum = 0L;
        foreach (var page in pages)
            if (page.IsShared == shared)
                sum += 4L * page.Width * page.Height;
        return sum;
    }

    static bool IsDone(Page page, float seconds)
    {
        var (owner, raster) = page.Rasters[0];
        return raster.LastUsed <= Now - seconds || raster.LastUsed <= Now - Replaced && owner.HasNewer(raster);
    }

    /// <summary>The graphics card is gone and all that lay on it.</summary>
    public static void Forget()
    {
        foreach (var page in pages)
            foreach (var (owner, raster) in page.Rasters)
                owner.Forget(raster);
        pages.Clear();
    }
}
