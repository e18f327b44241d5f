/*
 * Reads clip markup into MotionClip objects and keeps them by name. The first lookup runs ReadAll
 * over all clip texts; the public Read yields one clip per element, or four or eight for one that
 * turns, and the private Read builds each from its tracks and calls. On the way frames become
 * seconds and x and y are scaled by the file's unit. Malformed keys and calls are reported as
 * AssetException with the element they stand in.
 */
namespace Lirra.Runtime;

// How clips are written:
//   <Clips unit="0.7111111">                                     x and y of all clips below count in this length
//     <Clip name="Awake" s="0:.6 4:1o"/>                         tracks of the player's own target
//     <Clip name="LockTop" turns="4" y="0:0 3:.16o 6:-.04 9:0"/> made for all four sides (8: with diagonals)
//     <Clip name="WallIn" like="SlotIn"/>                        the same keys under another name
//     <Clip name="Take" loop="true" length="40">
//       <Track at="Button" a="0:0 4:1" active="0:0 1:1"/>
//       <Track at="Button" set="Selectable.IsLocked" keys="0:true 10:false"/>
//       <Call frame="8" at="Button" method="Sparkle.Play(gold)"/>
//     </Clip>
//   </Clips>
public sealed partial class MotionClip
{
    /// <summary>
    /// Counter-clockwise from the right in steps of 45 degrees, so that the difference of two
    /// indices times 45 is the turn between them. The order must stay.
    /// </summary>
    static readonly string[] Sides = ["Right", "TopRight", "Top", "TopLeft", "Left", "BottomLeft", "Bottom", "BottomRight"];
    /// <summary>
    /// Filled at first use. Lazy keeps a failure too: after an exception from ReadAll each lookup
    /// throws it again until Forget puts a new one here.
    /// </summary>
    static Lazy<Dictionary<string, MotionClip>> all = new(ReadAll);

    static Dictionary<string, MotionClip> All => all.Value;

    static Dictionary<string, MotionClip> ReadAll()
    {
        var found = new Dictionary<string, MotionClip>();
        foreach (var file in Assets.Texts("clips"))
            foreach (var clip in Read(file))
                if (!found.TryAdd(clip.Name, clip))
                    throw new AssetException(file, $"there is another clip named '{clip.Name}'");
        return found;
    }

    public static IEnumerable<string> Names => All.Keys;

    public static bool Exists(string name) => All.ContainsKey(name);

    public static MotionClip Find(string name)
        => All.TryGetValue(name, out var clip) ? clip : throw new KeyNotFoundException($"There is no clip named '{name}' in assets/clips");

    internal static void Forget() => all = new(ReadAll);

    /// <summary>
    /// An iterator: elements are checked only as the caller walks through the result, so an error
    /// shows after the clips before it were handed out.
    /// </summary>
    public static IEnumerable<MotionClip> Read(Markup file)
    {
        var unit = file["unit"] is { } text ? Number(file, text) : 1;
        foreach (var written in file.Children)
        {
            var element = written;
            if (element.Name != "Clip" || element["name"] is not { } name)
                throw new AssetException(element, "a file of clips holds elements <Clip name=\"...\">");
            // Searches this file only, above and below the element. The name was taken beforehand,
            // so the new clip keeps its own.
            if (element["like"] is { } other)
                element = file.Children.Find(clip => clip["name"] == other)?.With(element)
                    ?? throw new AssetException(element, $"this file has no clip '{other}' to be like");
            if (element["turns"] is not { } turns)
            {
                yield return Read(element, name, unit, 0);
                continue;
            }
            var step = turns switch { "4" => 2, "8" => 1, _ => throw new AssetException(element, $"turns is 4 or 8, not '{turns}'") };
            var own = Array.FindLastIndex(Sides, side => name.EndsWith(side, StringComparison.Ordinal));
            if (own < 0)
                throw new AssetException(element, $"a clip that turns is named after a side, such as {name}Top");
            // Starts at the first side of the same kind, straight or diagonal. LockTop with
            // turns="4" has index 2 and step 2, which makes LockRight (-90), LockTop (0), LockLeft
            // (90) and LockBottom (180).
            for (var i = own % step; i < Sides.Length; i += step)
                yield return Read(element, name[..^Sides[own].Length] + Sides[i], unit, (i - own) * 45);
        }
    }

    static MotionClip Read(Markup element, string name, float unit, float turn)
    {
        var tracks = new List<ClipTrack>();
        var calls = new List<ClipCall>();
        var loops = false;
        float? length = null;
        var own = new ClipTrack();
        foreach (var (key, value) in element.Attributes)
            switch (key)
            {
                case "name" or "turns" or "like": break;
                case "loop": loops = bool.Parse(value); break;
                case "length": length = Number(element, value) * Keys.Frame; break;
                default: ReadValue(own, element, key, value, unit); break;
            }
        // Attributes of the clip itself make a track only if they hold pose or active keys.
        if (own.Pose.Any(keys => keys != null) || own.Active != null)
            tracks.Add(own);
        foreach (var child in element.Children)
            switch (child.Name)
            {
                case "Track": tracks.Add(ReadTrack(child, unit)); break;
                case "Call": calls.Add(ReadCall(child)); break;
                default: throw new AssetException(child, $"a clip holds Track and Call, not '{child.Name}'");
            }
        if (turn != 0)
            foreach (var track in tracks)
                Turn(track, turn);
        // Without a written length the clip ends with its last key or call: a last key at frame 9
        // gives 0.3 seconds. An empty clip has length 0.
        var end = length ?? tracks.SelectMany(Ends).Concat(calls.Select(call => call.Time)).DefaultIfEmpty(0).Max();
        // ClipPlayer steps through the calls by index and stops at the first that is not yet due,
        // so they must be sorted by time. The sort is stable: calls of one frame keep their order
        // in the file.
        return new(name, end, loops, [.. tracks], [.. calls.OrderBy(call => call.Time)]);
    }

    static IEnumerable<float> Ends(ClipTrack track)
        => track.Pose.Append(track.Active).Where(keys => keys != null).Select(keys => keys!.End).Concat(track.Members.Select(member => member.Values[^1].Time));

    static ClipTrack ReadTrack(Markup element, float unit)
    {
        var track = new ClipTrack();
        if (element["set"] is { } member)
        {
            var dot = member.IndexOf('.');
            if (dot < 1 || element["keys"] is not { } keys)
                throw new AssetException(element, "to change a member write set=\"Component.Member\" keys=\"0:value ...\"");
            // ToArray has to run inside Guard: Split is lazy and would otherwise throw its
            // FormatException outside. The values stay text, because their type is known only once
            // BoundMember finds the member.
            var values = Guard(element, () => Keys.Split(keys).Select(key => (key.Frame * Keys.Frame, key.Value)).ToArray());
            track.Members.Add(new(member[..dot], member[(dot + 1)..], values, element));
        }
        foreach (var (key, value) in element.Attributes)
            if (key is not ("set" or "keys"))
                ReadValue(track, element, key, value, unit);
        return track;
    }

    /// <summary>
    /// Stores one attribute in the track. The letters are the names of PoseValue in lower case; the
    /// test for a lower-case letter also keeps out digits, which Enum.TryParse would accept as
    /// numbers. The letter s gives width and height the same keys.
    /// </summary>
    static void ReadValue(ClipTrack track, Markup element, string key, string value, float unit)
    {
        if (key == "at")
            track.At = value;
        else if (key == "drive")
            track.Drives = bool.Parse(value);
        else if (key == "active")
            track.Active = Guard(element, () => Keys.Parse(value.Replace("true", "1").Replace("false", "0")).Held());
        else if (key == "s")
            track.Pose[(int)PoseValue.W] = track.Pose[(int)PoseValue.H] = Guard(element, () => Keys.Parse(value));
        else if (key.Length == 1 && Enum.TryParse<PoseValue>(key, true, out var number) && char.IsLower(key[0]))
        {
            // Files count turns clockwise, as one reads a picture; the world counts the other way.
            var scale = number switch { PoseValue.X or PoseValue.Y => unit, PoseValue.R => -1, _ => 1 };
            // With a unit of 0.5, x="3:.16" is stored as 0.08 at 0.1 seconds; r="0:10" becomes
            // -10.
            track.Pose[(int)number] = Guard(element, () => Keys.Parse(value)).Map(v => v * scale);
        }
        else
            throw new AssetException(element, $"a track has no '{key}': it has at, drive, active, set and keys, and s w h x y r a b");
    }

    static ClipCall ReadCall(Markup element)
    {
        // A missing method is read as empty text, which Parse refuses, so the error names this
        // element.
        var call = Guard(element, () => ClipCall.Parse(element["method"] ?? ""));
        return call with { Time = Number(element, element["frame"] ?? "0") * Keys.Frame, At = element["at"], Source = element };
    }

    /// <summary>Turns a movement made for one side to another one.</summary>
    static void Turn(ClipTrack track, float degrees)
    {
        var (sin, cos) = MathF.SinCos(degrees * MathF.PI / 180);
        var (x, y) = (track.Pose[(int)PoseValue.X], track.Pose[(int)PoseValue.Y]);
        if (x != null && y != null)
            throw new NotSupportedException("a clip that turns moves along one direction");
        if ((y ?? x) is { } along)
        {
            // The direction of the movement after the turn: (0, 1) for y or (1, 0) for x, rotated
            // counter-clockwise. LockTop's y of .16 turned by -90 becomes x .16, and turned by 180
            // it becomes y -.16.
            var (ax, ay) = y != null ? (-sin, cos) : (cos, sin);
            // The sine or cosine of a quarter turn is not quite 0 in floats. Such a remainder
            // becomes null, so that the clip leaves this value alone instead of holding it near 0.
            track.Pose[(int)PoseValue.X] = MathF.Abs(ax) < 1e-6f ? null : along.Map(v => v * ax);
            track.Pose[(int)PoseValue.Y] = MathF.Abs(ay) < 1e-6f ? null : along.Map(v => v * ay);
        }
        // Applies to tracks without x or y as well, so that their stretching follows the side.
        track.Axis += degrees;
    }

    static float Number(Markup at, string text) => (float)AuthoredText.Parse(typeof(float), text, at)!;

    /// <summary>
    /// Adds the place in the markup to a FormatException; other exceptions pass through. The read
    /// must finish its work before it returns, not hand back a lazy sequence.
    /// </summary>
    static T Guard<T>(Markup at, Func<T> read)
    {
        try
        {
            return read();
        }
        catch (FormatException error)
        {
            throw new AssetException(at, error.Message);
        }
    }
}
