/*
 * Reads figures from a Markup file and the JSON rig beside it and builds SkeletonData from them.
 * Find looks in a cache shared by all threads and on a miss loads both files and hands them to
 * Read, which also works alone and leaves the cache untouched. Read takes the rig first, because
 * skins, soles and animations name parts by the indices that the rig gives them, then goes through
 * the elements in the order of the file. Frames become seconds here. Mistakes in the Markup, and
 * the usual ones in the rig, come out as AssetException with the element at which they were found.
 */
using System.Collections.Concurrent;
using System.Text.Json;

namespace Lirra.Runtime;

// How figures are written, assets/skeletons/NAME.xml, beside the rig that the artist exports (NAME.json):
//   <Skeleton rig="spark.json" sprites="figures/spark" origin="64,64">
//     <Foot part="shin" sole="286,914,352,914"/>                  heel and toe: feet that stand stay on the ground
//     <Skin name="gold"><Part name="body" sprite="body-gold"/></Skin>
//     <Animation name="idle" length="40" pose="idle">
//       <Part name="tongue" r="0:0 20:6 40:0" s="..."/>             tracks as in clips; they add to the pose
//       <Show frame="30" parts="eyes-closed"/> <Show frame="34" parts="eyes"/>
//       <Hide frame="0" parts="shadow"/>
//       <Event frame="12" name="hit"/>
//       <Root x="0:0 24:384l"/>                                   a round carries it so far; also y and, in degrees, r
//       <Foot part="shin" air="7:17" lift="46"/>                  a step; "at": how far the figure had come when it stood below it
//     </Animation>
//   </Skeleton>
public sealed partial class SkeletonData
{
    /// <summary>
    /// By name. Figures of one name share one SkeletonData, so whoever gets it must not change it.
    /// </summary>
    static readonly ConcurrentDictionary<string, SkeletonData> read = [];

    public static IEnumerable<string> Names => Assets.Files("skeletons", "*.xml").Select(path => Path.GetFileNameWithoutExtension(path));

    public static SkeletonData Find(string name)
    {
        if (read.TryGetValue(name, out var found))
            return found;
        var path = Assets.Locate($"skeletons/{name}.xml");
        if (!File.Exists(path))
            throw new KeyNotFoundException($"There is no skeleton '{name}' in assets/skeletons");
        var file = Markup.Load(path, Assets.ShownAs(path));
        var rig = Assets.Locate($"skeletons/{file["rig"] ?? name + ".json"}");
        // Two threads may both come here and read the files; GetOrAdd gives both the instance that
        // was stored first.
        return read.GetOrAdd(name, Read(name, file, File.ReadAllText(rig)));
    }

    /// <summary>
    /// Figures that are already built keep the data they hold; only the next Find reads the files
    /// again.
    /// </summary>
    internal static void Forget() => read.Clear();

    public static SkeletonData Read(string name, Markup file, string rig)
    {
        var data = new SkeletonData { Name = name };
        try
        {
            using var json = JsonDocument.Parse(rig);
            data.ReadRig(json.RootElement, file["sprites"] ?? name);
        }
        catch (Exception error) when (error is JsonException or InvalidOperationException or KeyNotFoundException)
        {
            // Covers broken JSON, a value of the wrong kind, and a missing property or unknown
            // part, so that the author sees which figure's rig is meant.
            throw new AssetException(file, $"the rig can't be read: {error.Message}");
        }
        // Without an origin the middle of the pictures stands on the object's origin: a size of
        // 128 by 128 gives 64,64.
        data.Origin = file["origin"] is { } origin ? (Vector2)AuthoredText.Parse(typeof(Vector2), origin, file)! : data.Size / 2;
        // A Foot has to stand ahead of the animations that step with it, since ReadFeet makes
        // tracks for the soles read so far.
        foreach (var element in file.Children)
            switch (element.Name)
            {
                case "Skin": data.ReadSkin(element, file["sprites"] ?? name); break;
                case "Animation": data.animations.Add(data.ReadAnimation(element)); break;
                case "Foot": data.ReadSole(element); break;
                default: throw new AssetException(element, $"a skeleton holds Foot, Skin and Animation, not '{element.Name}'");
            }
        return data;
    }

    void ReadRig(JsonElement rig, string sprites)
    {
        Size = Pair(rig.GetProperty("viewBox"));
        // A part may stand before its parent.
        var names = rig.GetProperty("parts").EnumerateArray().Select(part => part.GetProperty("name").GetString()!).ToList();
        // Parts are added in the order of the names, so an index into names is also the index into
        // parts, even while parts is still being filled.
        foreach (var part in rig.GetProperty("parts").EnumerateArray())
        {
            var name = part.GetProperty("name").GetString()!;
            // The property must be there; a JSON null marks a part that nothing carries, and its
            // parent becomes -1.
            var parent = part.GetProperty("parent").GetString();
            var isJoint = part.TryGetProperty("bone", out _);
            var bounds = part.TryGetProperty("bounds", out var box) ? new Vector4(box[0].GetSingle(), box[1].GetSingle(), box[2].GetSingle(), box[3].GetSingle()) : default;
            var picture = isJoint ? null : PathOf(part.TryGetProperty("picture", out var other) ? other.GetString()! : name, sprites);
            parts.Add(new(name, parent == null ? -1 : Named(parent), Pair(part.GetProperty("pivot")), bounds, picture));
        }
        // A null in a row becomes -1, a choice that draws nothing. Rows have to be complete before
        // the poses are read, since SetupPose and Show go by them.
        foreach (var row in rig.GetProperty("order").EnumerateArray())
            Rows.Add([.. row.EnumerateArray().Select(part => part.GetString() is { } name ? Named(name) : -1)]);
        if (rig.TryGetProperty("poses", out var all))
            foreach (var pose in all.EnumerateObject())
                poses[pose.Name] = ReadPose(pose.Value);

        int Named(string name) => names.IndexOf(name) is >= 0 and var index ? index : throw new KeyNotFoundException($"there is no part '{name}'");
    }

    /// <summary>Pictures lie in the skeleton's own folder; with a slash ahead they are borrowed from elsewhere.</summary>
    static string PathOf(string picture, string sprites) => picture.StartsWith('/') ? picture[1..] : $"{sprites}/{picture}";

    /// <summary>
    /// Starts from the setup pose, so a rig pose writes down only what differs. Angles, moves and
    /// scales replace the resting values. The order of the steps counts: lift changes a move that
    /// was read before it, and a later show or hide overrules the face and the hands.
    /// </summary>
    PartPose[] ReadPose(JsonElement pose)
    {
        var result = SetupPose();
        if (pose.TryGetProperty("angles", out var angles))
            foreach (var angle in angles.EnumerateObject())
                result[At(angle.Name)].Angle = angle.Value.GetSingle();
        if (pose.TryGetProperty("moves", out var moves))
            foreach (var move in moves.EnumerateObject())
                result[At(move.Name)].Move = Pair(move.Value);
        if (pose.TryGetProperty("scales", out var scales))
            foreach (var scale in scales.EnumerateObject())
                result[At(scale.Name)].Scale = Pair(scale.Value);
        // y points down, so lifting subtracts. Only parts without a parent are moved, because the
        // others hang from them: a move of 4 and a lift of 10 give -6.
        if (pose.TryGetProperty("lift", out var lift))
            for (var i = 0; i < parts.Count; i++)
                if (parts[i].Parent < 0)
                    result[i].Move.Y -= lift.GetSingle();
        // The value completes the name of a part: "eyes" with "closed" shows "eyes-closed" and
        // clears the rest of its row.
        foreach (var (word, prefix) in (ReadOnlySpan<(string, string)>)[("eyes", "eyes-"), ("mouth", "mouth-")])
            if (pose.TryGetProperty(word, out var face))
                Show(result, At(prefix + face.GetString()), true);
        if (pose.TryGetProperty("hands", out var hands) && hands.GetString() == "open")
            foreach (var part in parts)
                if (part.Name.EndsWith("-open") && part.Name.StartsWith("arm-"))
                    Show(result, IndexOf(part.Name), true);
        if (pose.TryGetProperty("show", out var show))
            foreach (var part in show.EnumerateArray())
                Show(result, At(part.GetString()!), true);
        // Clears only the part itself, where Show with false would clear its whole row.
        if (pose.TryGetProperty("hide", out var hide))
            foreach (var part in hide.EnumerateArray())
                result[At(part.GetString()!)].IsShown = false;
        return result;

        int At(string name) => IndexOf(name) is >= 0 and var index ? index : throw new KeyNotFoundException($"there is no part '{name}'");
    }

    /// <summary>All joints at rest; of each row the first part is shown.</summary>
    internal PartPose[] SetupPose()
    {
        // A new array at each call, so the caller may write into it.
        var pose = new PartPose[parts.Count];
        Array.Fill(pose, PartPose.Rest);
        // A row that begins with -1 starts empty, and a part that is in no row starts hidden.
        foreach (var row in Rows)
            if (row[0] >= 0)
                pose[row[0]].IsShown = true;
        return pose;
    }

    /// <summary>Brings a part into its row's place, or empties the place.</summary>
    internal void Show(PartPose[] pose, int part, bool shown)
    {
        // Parts of a row exclude each other, so all of them are cleared first, the given one too.
        // With shown false the row therefore stays empty; a part in no row just gets its flag.
        foreach (var row in Rows)
            if (row.Contains(part))
                foreach (var other in row)
                    if (other >= 0)
                        pose[other].IsShown = false;
        pose[part].IsShown = shown;
    }

    void ReadSkin(Markup element, string sprites)
    {
        var skin = new Dictionary<int, string>();
        // Holds only the parts that the skin changes; for the others PictureOf falls back to the
        // rig's picture. If a part is named twice, the last one counts.
        foreach (var part in element.Children)
            skin[PartAt(part, part["name"])] = PathOf(part["sprite"] ?? "", sprites);
        skins[element["name"] ?? throw new AssetException(element, "a skin needs a name")] = skin;
    }

    void ReadSole(Markup element)
    {
        var shin = PartAt(element, element["part"]);
        var sole = (Vector4)AuthoredText.Parse(typeof(Vector4), element["sole"] ?? "", element)!;
        // The order of the two tests matters: a shin without a parent would make the second one
        // look up index -1.
        if (parts[shin].Parent < 0 || parts[parts[shin].Parent].Parent < 0)
            throw new AssetException(element, "a foot belongs to a shin, that to a thigh, and that to the hips");
        Soles.Add(new(shin, parts[shin].Parent, new(sole.X, sole.Y), new(sole.Z, sole.W)));
    }

    /// <summary>
    /// Gives one track for each sole, in the order of Soles, so that both lists can be read by the
    /// same index. As soon as an animation has one Foot, it needs one for each sole.
    /// </summary>
    FootTrack[] ReadFeet(Markup element, RootTrack? root, float length)
    {
        if (!element.Children.Exists(child => child.Name == "Foot"))
            return [];
        return [.. Soles.Select(sole =>
        {
            var foot = element.Children.Find(child => child.Name == "Foot" && child["part"] == parts[sole.Shin].Name)
                ?? throw new AssetException(element, $"the foot of {parts[sole.Shin].Name} has no step");
            var air = (foot["air"] ?? "").Split(':');
            if (air.Length != 2)
                throw new AssetException(foot, "write the frames in which the foot is in the air: air=\"7:17\"");
            var (from, until) = (Number(air[0]) * Keys.Frame, Number(air[1]) * Keys.Frame);
            // It stood below the figure in the middle of the time for which it was down.
            var middle = (until - length + from) / 2;
            // A negative middle lies in the round before, so the root is read one round later and
            // the way of a whole round taken off. In a round of 24 frames that leads evenly over
            // 384, air 7:17 gives middle 0 and a way of 0; air 5:15 gives middle -2, thus 352 -
            // 384 = -32.
            var before = foot["at"] is { } at ? Number(at) : middle >= 0 ? root?.At(middle).X ?? 0 : (root?.At(middle + length).X - root?.At(length).X) ?? 0;
            return new FootTrack(from, until, Number(foot["lift"] ?? "40"), before);

            float Number(string text) => (float)AuthoredText.Parse(typeof(float), text, foot)!;
        })];
    }

    SkeletonAnimation ReadAnimation(Markup element)
    {
        var events = new List<SkeletonEvent>();
        var tracks = new List<PartTrack>();
        var shows = new List<(float Time, int Part, bool IsShown)>();
        RootTrack? root = null;
        foreach (var child in element.Children)
            switch (child.Name)
            {
                case "Event":
                    events.Add(new(child["name"] ?? throw new AssetException(child, "an event needs a name"), Frame(child), child["text"] ?? ""));
                    break;
                case "Show" or "Hide":
                    // Each part gets an entry of its own at the same time, in the order written.
                    foreach (var part in (child["parts"] ?? "").Split(' ', StringSplitOptions.RemoveEmptyEntries))
                        shows.Add((Frame(child), PartAt(child, part), child.Name == "Show"));
                    break;
                case "Part":
                    tracks.Add(ReadTrack(child));
                    break;
                case "Root":
                    root = new(ReadKeys(child, "x"), ReadKeys(child, "y"), ReadKeys(child, "r"));
                    break;
                // Left to ReadFeet at the end, which needs the root and the length, and these are
                // known only after all children.
                case "Foot":
                    break;
                default:
                    throw new AssetException(child, $"an animation holds Part, Show, Hide, Event, Root and Foot, not '{child.Name}'");
            }
        if (element["pose"] is { } pose && !poses.ContainsKey(pose))
            throw new AssetException(element, $"the rig has no pose '{pose}': it has {string.Join(", ", poses.Keys)}");
        // Without a written length the animation lasts until its last key, event or change of
        // parts; keys of Root don't count. The added 0 keeps Max from failing when there are none.
        var ends = tracks.SelectMany(track => track.Values).Where(keys => keys != null).Select(keys => keys!.End)
            .Concat(events.Select(one => one.Time)).Concat(shows.Select(one => one.Time)).DefaultIfEmpty(0);
        var length = element["length"] is { } text ? (float)AuthoredText.Parse(typeof(float), text, element)! * Keys.Frame : ends.Max();
        // Animations with the same pose share its array as their Start, so it may only be copied
        // from. The sort is stable: of changes at one time the later in the file is applied last
        // and wins within a row.
        return new(element["name"] ?? throw new AssetException(element, "an animation needs a name"), length,
            [.. events.OrderBy(one => one.Time)], [.. tracks], element["pose"] is { } start ? poses[start] : SetupPose(), [.. shows.OrderBy(one => one.Time)])
        {
            Root = root,
            Feet = ReadFeet(element, root, length),
        };
    }

    static Keys? ReadKeys(Markup element, string name) => element[name] is { } text ? (Keys)AuthoredText.Parse(typeof(Keys), text, element)! : null;

    PartTrack ReadTrack(Markup element)
    {
        // One slot for each PoseValue. What isn't written stays null, and playing then takes 0 for
        // moves and angle, 1 for scale and alpha.
        var values = new Keys?[7];
        // "s" puts the same keys into width and height; if "w" or "h" is written too, the
        // attribute that comes later wins.
        foreach (var (key, text) in element.Attributes)
            if (key == "s")
                values[(int)PoseValue.W] = values[(int)PoseValue.H] = Read(text);
            else if (key != "name")
                values[(int)(key switch
                {
                    "x" => PoseValue.X,
                    "y" => PoseValue.Y,
                    "w" => PoseValue.W,
                    "h" => PoseValue.H,
                    "r" => PoseValue.R,
                    "a" => PoseValue.A,
                    _ => throw new AssetException(element, $"a part has no '{key}': it has s w h x y r a"),
                })] = Read(text);
        return new(PartAt(element, element["name"]), values);

        // Keys knows only the text, so its error is passed on with the element in which the text
        // stands.
        Keys Read(string text)
        {
            try
            {
                return Keys.Parse(text);
            }
            catch (FormatException error)
            {
                throw new AssetException(element, error.Message);
            }
        }
    }

    int PartAt(Markup at, string? name) => name != null && IndexOf(name) is >= 0 and var index ? index
        : throw new AssetException(at, $"there is no part '{name}': there are {string.Join(", ", parts.Select(part => part.Name))}");

    /// <summary>
    /// Seconds of the element's frame; without one it happens at the start.
    /// </summary>
    static float Frame(Markup at) => (float)AuthoredText.Parse(typeof(float), at["frame"] ?? "0", at)! * Keys.Frame;

    static Vector2 Pair(JsonElement pair) => new(pair[0].GetSingle(), pair[1].GetSingle());
}
