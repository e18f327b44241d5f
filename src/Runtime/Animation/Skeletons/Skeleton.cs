namespace Lirra.Runtime;

/// <summary>A live figure: what it plays, how its parts stand now, and how they are drawn.</summary>
public sealed class Skeleton
{
    readonly PartPose[] pose, before;
    readonly Matrix3x2[] places;
    readonly Sprite?[] pictures;
    string skin = "";
    readonly Legs? legs;
    TrackEntry? shown;
    float wayFrom;
    bool arePlacesStale = true;

    public Skeleton(SkeletonData data)
    {
        Data = data;
        State = new(data);
        pose = data.SetupPose();
        before = data.SetupPose();
        places = new Matrix3x2[data.Parts.Count];
        pictures = new Sprite?[data.Parts.Count];
        legs = data.Soles.Count > 0 ? new(data) : null;
        Dress();
    }

    public SkeletonData Data { get; }
    public SkeletonState State { get; }

    /// <summary>Empty: the pictures of the rig.</summary>
    /// <exception cref="KeyNotFoundException">the figure has no such skin</exception>
    public string Skin
    {
        get => skin;
        set
        {
            if (skin == value)
                return;
            Data.CheckSkin(value);
            skin = value;
            Dress();
        }
    }

    /// <summary>Parts that it lacks or always shows, and what it wears.</summary>
    public FigureLook? Look
    {
        get;
        set
        {
            field = value;
            (hidden, forced, worn) = ([], [], -1);
            if (value == null)
                return;
            var only = value.only.Select(PartAt).ToArray();
            hidden = [.. value.hides.Select(PartAt), .. Enumerable.Range(0, pose.Length).Where(part => only.Length > 0 && !only.Contains(part))];
            forced = [.. value.shows.Select(PartAt), .. only];
            worn = value.wears.Count > 0 ? PartAt(value.on) : -1;
        }
    }

    int[] hidden = [], forced = [];
    int worn = -1;

    int PartAt(string name) => Data.IndexOf(name) is >= 0 and var index ? index
        : throw new KeyNotFoundException($"Skeleton '{Data.Name}' has no part '{name}'");

    public bool FlipX
    {
        get;
        set
        {
            arePlacesStale |= field != value;
            field = value;
        }
    }

    public bool FlipY
    {
        get;
        set
        {
            arePlacesStale |= field != value;
            field = value;
        }
    }

    void Dress()
    {
        for (var i = 0; i < pictures.Length; i++)
            pictures[i] = Data.PictureOf(i, skin) is { } picture ? Assets.Sprite(picture) : null;
    }

    /// <summary>All joints at rest, the first picture of each place.</summary>
    public void SetupPose()
    {
        Data.SetupPose().CopyTo(pose.AsSpan());
        pose.CopyTo(before.AsSpan());
        arePlacesStale = true;
    }

    /// <summary>The ground on which its feet stand, if that is not the figure's own: from the figure's space.</summary>
    internal Matrix4x4 ToGround { get; set; } = Matrix4x4.Identity;

    /// <summary>
    /// How the animation carried the figure in the last frame, for whoever moves it: forward and up in the figure's units, and
    /// degrees of a turn.
    /// </summary>
    public Vector3 Way { get; private set; }

    /// <summary>The same from now to the animation's end.</summary>
    public Vector3 WayAhead => State.Current(0) is { Animation.Root: { } root } entry ? InUnits(root.At(entry.Duration) - root.At(entry.AnimationTime)) : default;

    /// <summary>How far one step leads as drawn, half a round; 0 for what is played on the spot.</summary>
    public float StepLength => State.Current(0) is { Animation.Root: { } root } entry ? InUnits(root.At(entry.Duration)).X / 2 : 0;

    /// <summary>How often the feet have passed each other since the animation began.</summary>
    public int Steps => State.Current(0) is { } entry ? Legs.HalvesOf(entry.Time, entry.Duration) : 0;

    /// <summary>How much of the present step the animation has made, 0 to 1.</summary>
    public float StepShare
    {
        get
        {
            if (State.Current(0) is not { Animation.Root: { } root, Duration: > 0 } entry)
                return 1;
            var half = entry.Duration / 2;
            var begun = Steps * half;
            var (from, to) = (root.At(begun % entry.Duration).X, root.At(begun % entry.Duration + half).X);
            return to == from ? 1 : Math.Clamp((root.At(begun % entry.Duration + entry.Time - begun).X - from) / (to - from), 0, 1);
        }
    }

    static Vector3 InUnits(Vector3 way) => way with { X = way.X / Sprite.UnitsPerWorld, Y = way.Y / Sprite.UnitsPerWorld };

    /// <summary>Somebody moves the figure and says its steps; else it walks on the spot.</summary>
    public bool IsLed
    {
        get => legs?.IsLed == true;
        set => legs?.IsLed = value;
    }

    /// <summary>Said where the feet pass each other: the step that begins leads from one place in the world to another.</summary>
    public void Step(Vector2 from, Vector2 to)
    {
        if (State.Current(0) is { } entry)
            legs?.Step(entry, from, to);
    }

    /// <summary>The feet are to stand where the pose has them: after a leap to another place, and while something carries the figure.</summary>
    public void Land() => legs?.Land();

    /// <summary>Lets time pass and takes the pose of what plays; 0 seconds show a new animation at once.</summary>
    public void Update(float seconds)
    {
        var entry = State.Current(0);
        var from = entry == null ? 0 : entry == shown ? wayFrom : entry.Time;
        State.Update(seconds);
        Measure(entry == State.Current(0) ? from : 0);
        Apply(seconds);
    }

    void Measure(float from)
    {
        Way = default;
        if (State.Current(0) is not { } entry)
            return;
        wayFrom = entry.Time;
        if (entry.Animation.Root is not { } root)
            return;
        var (round, before) = (entry.Duration, MathF.Min(from, entry.Time));
        if (round > 0)
            Way = InUnits(Along(entry.Time) - Along(before));

        Vector3 Along(float time) => entry.Loop ? root.At(time % round) + root.At(round) * MathF.Floor(time / round) : root.At(time);
    }

    /// <summary>Takes the pose of what plays now.</summary>
    public void Apply() => Apply(0);

    void Apply(float seconds)
    {
        if (State.Current(0) is { } main)
        {
            if (main != shown)
            {
                pose.CopyTo(before.AsSpan());
                shown = main;
            }
            main.Animation.Start.CopyTo(pose.AsSpan());
            Take(main, 1);
            var mix = main.Mix ?? State.Mix;
            if (mix > 0 && main.MixedTime < mix)
                for (var i = 0; i < pose.Length; i++)
                    if (legs?.Turns(i) != true)
                        pose[i] = PartPose.Mix(before[i], pose[i], main.MixedTime / mix);
        }
        for (var track = 1; track < State.TrackCount; track++)
            if (State.Current(track) is { } over)
            {
                // What lies over another comes and goes softly.
                var mix = over.Mix ?? State.Mix;
                var left = over.Loop ? mix : over.Duration - over.Time;
                Take(over, mix > 0 ? Math.Clamp(MathF.Min(over.Time, left) / mix, 0, 1) : 1);
            }
        foreach (var part in forced)
            Data.Show(pose, part, true);
        foreach (var part in hidden)
            pose[part].IsShown = false;
        if (State.Current(0) is { } playing)
            legs?.Stand(pose, playing, seconds, Root * Flat(ToGround));
        arePlacesStale = true;
    }

    void Take(TrackEntry entry, float weight)
    {
        var time = entry.AnimationTime;
        foreach (var (at, part, isShown) in entry.Animation.Shows)
            if (at <= time)
                Data.Show(pose, part, isShown);
        foreach (var (index, keys) in entry.Animation.Tracks)
        {
            ref var part = ref pose[index];
            var (rest, under) = (entry.Animation.Start[index], part);
            part.Move = rest.Move + new Vector2(At(PoseValue.X, 0), At(PoseValue.Y, 0));
            part.Scale = rest.Scale * new Vector2(At(PoseValue.W, 1), At(PoseValue.H, 1));
            part.Angle = rest.Angle + At(PoseValue.R, 0);
            part.Alpha = At(PoseValue.A, 1);
            if (weight < 1)
                part = PartPose.Mix(under, part, weight);

            float At(PoseValue value, float otherwise) => keys[(int)value]?.At(time) ?? otherwise;
        }
    }

    /// <summary>Where a part stands, in the object's space: a point of its picture, in file units, becomes a point there.</summary>
    public Matrix3x2 PlaceOf(int part)
    {
        if (arePlacesStale)
            Place();
        return places[part];
    }

    /// <summary>The joint of a part in the object's space, for things that a figure carries.</summary>
    public Vector2 JointOf(string part) => PartAt(part) is var index ? Vector2.Transform(Data.Parts[index].Pivot, PlaceOf(index)) : default;

    static Matrix3x2 Flat(in Matrix4x4 place) => new(place.M11, place.M12, place.M21, place.M22, place.M41, place.M42);

    Matrix3x2 Root
    {
        get
        {
            const float unit = 1 / Sprite.UnitsPerWorld;
            return Matrix3x2.CreateTranslation(-Data.Origin) * Matrix3x2.CreateScale(FlipX ? -unit : unit, FlipY ? unit : -unit);
        }
    }

    void Place()
    {
        arePlacesStale = false;
        var root = Root;
        Span<bool> done = stackalloc bool[places.Length];
        for (var i = 0; i < places.Length; i++)
            PlacePart(i, root, done);
    }

    void PlacePart(int index, in Matrix3x2 root, Span<bool> done)
    {
        if (done[index])
            return;
        done[index] = true;
        var part = Data.Parts[index];
        if (part.Parent >= 0)
            PlacePart(part.Parent, root, done);
        ref var now = ref pose[index];
        places[index] = Local(part, now) * (part.Parent < 0 ? root : places[part.Parent]);
    }

    /// <summary>Clockwise on paper, since y points down there.</summary>
    internal static Matrix3x2 Local(SkeletonPart part, in PartPose now)
        => Matrix3x2.CreateTranslation(-part.Pivot) * Matrix3x2.CreateScale(now.Scale) * Matrix3x2.CreateRotation(now.Angle * (MathF.PI / 180))
            * Matrix3x2.CreateTranslation(part.Pivot + now.Move);

    public Bounds Bounds
    {
        get
        {
            Vector2 low = new(float.MaxValue), high = new(float.MinValue);
            for (var i = 0; i < pose.Length; i++)
                if (pose[i].IsShown && pictures[i] is { } picture)
                {
                    var place = PlaceOf(i);
                    for (var corner = 0; corner < 4; corner++)
                    {
                        var point = Vector2.Transform(picture.Origin + picture.Pixels * new Vector2(corner & 1, corner >> 1), place);
                        low = Vector2.Min(low, point);
                        high = Vector2.Max(high, point);
                    }
                }
            return low.X <= high.X ? new(new(low, 0), new(high, 0)) : default;
        }
    }

    internal void Draw(Painter painter, in Matrix4x4 toWorld, Color color)
    {
        foreach (var row in Data.Rows)
            foreach (var index in row)
                if (index >= 0 && pose[index].IsShown && pictures[index] is { } picture)
                {
                    Draw(painter, picture, index, toWorld, color);
                    if (index == worn)
                        foreach (var over in Look!.wears)
                            Draw(painter, over, index, toWorld, color);
                }
    }

    void Draw(Painter painter, Sprite picture, int part, in Matrix4x4 toWorld, Color color)
    {
        var place = PlaceOf(part);
        var middle = Vector2.Transform(picture.Origin + picture.Pixels / 2, place);
        // The sprite is drawn with y up about its middle, the rig counts down from the top.
        const float unit = Sprite.UnitsPerWorld;
        var matrix = new Matrix4x4(place.M11 * unit, place.M12 * unit, 0, 0, -place.M21 * unit, -place.M22 * unit, 0, 0, 0, 0, 1, 0, middle.X, middle.Y, 0, 1) * toWorld;
        painter.Draw(picture, matrix, new SpriteShape(-picture.Size / 2, picture.Size), color with { A = color.A * pose[part].Alpha });
    }
}
