namespace Lirra.Runtime;

/// <summary>A live figure: what it plays, how its parts stand now, and how they are drawn.</summary>
public sealed class Skeleton
{
    readonly PartPose[] pose, before;
    readonly Matrix3x2[] places;
    readonly Sprite?[] pictures;
    string skin = "";
    TrackEntry? shown;
    bool arePlacesStale = true;

    public Skeleton(SkeletonData data)
    {
        Data = data;
        State = new(data);
        pose = data.SetupPose();
        before = data.SetupPose();
        places = new Matrix3x2[data.Parts.Count];
        pictures = new Sprite?[data.Parts.Count];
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

    /// <summary>Lets time pass and takes the pose of what plays; 0 seconds show a new animation at once.</summary>
    public void Update(float seconds)
    {
        State.Update(seconds);
        Apply();
    }

    /// <summary>Takes the pose of what plays now.</summary>
    public void Apply()
    {
        if (State.Current(0) is { } main)
        {
            if (main != shown)
            {
                pose.CopyTo(before.AsSpan());
                shown = main;
            }
            Take(main, main.Animation.Start);
            var mix = main.Mix ?? State.Mix;
            if (mix > 0 && main.MixedTime < mix)
                for (var i = 0; i < pose.Length; i++)
                    pose[i] = PartPose.Mix(before[i], pose[i], main.MixedTime / mix);
        }
        for (var track = 1; track < State.TrackCount; track++)
            if (State.Current(track) is { } over)
                Take(over, null);
        arePlacesStale = true;
    }

    void Take(TrackEntry entry, PartPose[]? start)
    {
        start?.CopyTo(pose.AsSpan());
        var time = entry.AnimationTime;
        foreach (var (at, part, isShown) in entry.Animation.Shows)
            if (at <= time)
                Data.Show(pose, part, isShown);
        foreach (var (index, keys) in entry.Animation.Tracks)
        {
            ref var part = ref pose[index];
            var rest = start?[index] ?? PartPose.Rest;
            part.Move = rest.Move + new Vector2(At(PoseValue.X, 0), At(PoseValue.Y, 0));
            part.Scale = rest.Scale * new Vector2(At(PoseValue.W, 1), At(PoseValue.H, 1));
            part.Angle = rest.Angle + At(PoseValue.R, 0);
            part.Alpha = At(PoseValue.A, 1);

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
    public Vector2 JointOf(string part) => Data.IndexOf(part) is >= 0 and var index ? Vector2.Transform(Data.Parts[index].Pivot, PlaceOf(index))
        : throw new KeyNotFoundException($"Skeleton '{Data.Name}' has no part '{part}'");

    void Place()
    {
        arePlacesStale = false;
        var unit = 1 / Sprite.UnitsPerWorld;
        var root = Matrix3x2.CreateTranslation(-Data.Origin) * Matrix3x2.CreateScale(FlipX ? -unit : unit, FlipY ? unit : -unit);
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
        // Clockwise on paper, since y points down there.
        places[index] = Matrix3x2.CreateTranslation(-part.Pivot) * Matrix3x2.CreateScale(now.Scale) * Matrix3x2.CreateRotation(now.Angle * (MathF.PI / 180))
            * Matrix3x2.CreateTranslation(part.Pivot + now.Move) * (part.Parent < 0 ? root : places[part.Parent]);
    }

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
                    var place = PlaceOf(index);
                    var middle = Vector2.Transform(picture.Origin + picture.Pixels / 2, place);
                    // The sprite is drawn with y up about its middle, the rig counts down from the top.
                    const float unit = Sprite.UnitsPerWorld;
                    var matrix = new Matrix4x4(place.M11 * unit, place.M12 * unit, 0, 0, -place.M21 * unit, -place.M22 * unit, 0, 0, 0, 0, 1, 0, middle.X, middle.Y, 0, 1) * toWorld;
                    painter.Draw(picture, matrix, new SpriteShape(-picture.Size / 2, picture.Size), color with { A = color.A * pose[index].Alpha });
                }
    }
}
