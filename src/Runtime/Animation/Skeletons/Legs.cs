namespace Lirra.Runtime;

/// <summary>Heel and toe of a leg of two parts, as drawn; the thigh carries the shin.</summary>
sealed record Sole(int Shin, int Thigh, Vector2 Heel, Vector2 Toe)
{
    public Vector2 Middle => (Heel + Toe) / 2;
}

/// <summary>When an animation has a foot in the air, and where the figure's way had it before.</summary>
/// <param name="Before">how far the figure had come when the foot stood below it</param>
readonly record struct FootTrack(float From, float Until, float Lift, float Before);

/// <summary>How an animation carries the figure: file units forward and up, degrees of a turn.</summary>
sealed record RootTrack(Keys? X, Keys? Y, Keys? R)
{
    public Vector3 At(float time) => new(X?.At(time) ?? 0, Y?.At(time) ?? 0, R?.At(time) ?? 0);
}

/// <summary>
/// Keeps a figure's feet on the ground. A foot that is down stays where it came down, whatever moves the figure: knees and the
/// height of the hips follow, and heel or toe turn on the ground.
/// </summary>
sealed class Legs
{
    /// <summary>Feet that their keys lift higher are free (file units).</summary>
    const float Free = 12;

    /// <summary>One left farther from where its keys have it takes a small step there.</summary>
    const float TooFar = 40;

    const float SmallLift = 14, SmallStep = 6 * Keys.Frame, Blend = 3 * Keys.Frame;

    /// <summary>Most that a foot rises or falls in a second, so that none appears in the air.</summary>
    const float Rise = 18 / Keys.Frame;

    /// <summary>Degrees of the sole between standing on the heel and on the toe.</summary>
    const float Roll = 5;

    /// <summary>Of what a leg lacks, what the hips give; at most so many file units.</summary>
    const float SinkShare = 0.4f, MostSink = 50;

    /// <summary>Times its length that a leg may be drawn.</summary>
    const float MostStretch = 1.3f;

    struct Foot
    {
        /// <summary>Where the middle of the sole stands on the ground.</summary>
        public Vector2 Place;

        public float Height;

        /// <summary>Share of its way through the air; below 0 when it is down.</summary>
        public float Flight;

        /// <summary>0 stands, 1 follows its keys.</summary>
        public float Freedom;

        /// <summary>0 on the heel, 1 on the toe.</summary>
        public float Pivot;
    }

    readonly SkeletonData data;
    readonly Sole[] soles;
    readonly Foot[] feet;
    Vector2 from, to;
    TrackEntry? walk;
    int step;
    bool isNew = true;

    public Legs(SkeletonData data)
    {
        this.data = data;
        soles = [.. data.Soles];
        feet = new Foot[soles.Length];
    }

    /// <summary>Somebody moves the figure step by step; else the ground runs under it.</summary>
    public bool IsLed { get; set; }

    /// <summary>These parts follow the feet, which have their own way from one animation to the next.</summary>
    public bool Turns(int part)
    {
        foreach (var sole in soles)
            if (part == sole.Thigh || part == sole.Shin)
                return true;
        return false;
    }

    /// <summary>All feet stand where the next pose has them: after a leap to another place, and for who is carried.</summary>
    public void Land() => isNew = true;

    /// <summary>The step that begins now leads from one place in the world to another.</summary>
    public void Step(TrackEntry entry, Vector2 from, Vector2 to)
    {
        (this.from, this.to, walk) = (from, to, entry);
        step = HalvesOf(entry.Time, entry.Duration);
    }

    public static int HalvesOf(float time, float duration) => duration > 0 ? (int)((time + 1e-3f) / duration * 2) : 0;

    /// <param name="toWorld">from the drawing to the world</param>
    public void Stand(PartPose[] pose, TrackEntry entry, float seconds, in Matrix3x2 toWorld)
    {
        if (!Matrix3x2.Invert(toWorld, out var toDrawing))
            return;
        var tracks = entry.Animation.Feet;
        if (walk != entry)
        {
            // Another way of walking goes on from where the last step led.
            (from, to) = walk != null ? (to, to + to - from) : (Vector2.Transform(data.Origin, toWorld), Vector2.Transform(data.Origin, toWorld));
            (walk, step) = (tracks.Length > 0 ? entry : null, HalvesOf(entry.Time, entry.Duration));
        }
        for (var i = 0; i < feet.Length; i++)
            if (tracks.Length > 0)
                Walk(ref feet[i], soles[i], tracks[i], entry, seconds, toWorld);
            else
                Rest(i, pose, seconds, toWorld);
        isNew = false;
        Sink(pose, toDrawing);
        for (var i = 0; i < feet.Length; i++)
            Bend(ref feet[i], soles[i], pose, toDrawing);
    }

    /// <summary>Keys say when the foot is in the air; the step says where it comes down.</summary>
    void Walk(ref Foot foot, Sole sole, in FootTrack track, TrackEntry entry, float seconds, in Matrix3x2 toWorld)
    {
        var (time, round) = (entry.AnimationTime, entry.Duration);
        var length = entry.Animation.Root?.At(round).X ?? 0;
        var since = time - track.From;
        var way = entry.Animation.Root?.At(time).X ?? 0;
        if (since < 0)
            (since, way) = (since + round, way + length);
        var air = track.Until - track.From;
        var flight = since < air ? since / air : -1;
        foot.Freedom = MathF.Max(0, foot.Freedom - seconds / Blend);
        if (!IsLed || isNew)
        {
            var ahead = track.Before + length * (flight < 0 ? 1 : Ease(flight)) - way;
            foot.Place = Vector2.Transform(sole.Middle + new Vector2(ahead, 0), toWorld);
        }
        else if (flight >= 0)
        {
            var landing = HalvesOf(entry.Time + (1 - flight) * air - 0.01f, round) - step;
            var place = (landing <= 0 ? to : to + (to - from)) + Vector2.TransformNormal(sole.Middle - data.Origin, toWorld);
            var (before, now) = (foot.Flight < 0 ? (flight > 0.3f ? flight : 0) : foot.Flight, flight);
            if (now >= before)
                foot.Place += (place - foot.Place) * ((Ease(now) - Ease(before)) / MathF.Max(1e-3f, 1 - Ease(before)));
        }
        else if (foot.Flight >= 0 && (track.From - time + round) % round < 4 * Keys.Frame)
            // Left in the air by another way of walking, and about to leave the ground in this one.
            flight = foot.Flight;
        else if (foot.Flight >= 0)
            // The last stretch before it came down lay between two frames.
            foot.Place = (HalvesOf(entry.Time - since + air - 0.01f, round) < step ? from : to) + Vector2.TransformNormal(sole.Middle - data.Origin, toWorld);
        foot.Flight = flight;
        Lift(ref foot, flight < 0 ? 0 : track.Lift * MathF.Sin(MathF.PI * flight), seconds);
    }

    /// <summary>Without keys of its own a foot stands, unless the pose lifts it.</summary>
    void Rest(int index, PartPose[] pose, float seconds, in Matrix3x2 toWorld)
    {
        ref var foot = ref feet[index];
        var sole = soles[index];
        var keyed = Vector2.Transform(sole.Middle, Chain(pose, sole.Shin));
        var height = sole.Middle.Y - keyed.Y;
        var place = Vector2.Transform(keyed with { Y = sole.Middle.Y }, toWorld);
        if (isNew || height > Free)
        {
            foot.Place = place;
            foot.Flight = -1;
            foot.Height = MathF.Max(0, height);
            foot.Freedom = height > Free ? isNew ? 1 : MathF.Min(1, foot.Freedom + seconds / Blend) : 0;
            return;
        }
        foot.Freedom = MathF.Max(0, foot.Freedom - seconds / Blend);
        var unit = MathF.Max(1e-6f, new Vector2(toWorld.M11, toWorld.M12).Length());
        var isOtherDown = feet.Length < 2 || feet[(index + 1) % feet.Length].Flight < 0;
        if (foot.Flight < 0 && isOtherDown && Vector2.Distance(foot.Place, place) > TooFar * unit)
            foot.Flight = 0;
        if (foot.Flight < 0)
        {
            Lift(ref foot, 0, seconds);
            return;
        }
        // In the air, if only by the walk that has just ended: down the shortest way.
        var before = Ease(foot.Flight);
        foot.Flight = MathF.Min(1, foot.Flight + seconds / SmallStep);
        foot.Place += (place - foot.Place) * ((Ease(foot.Flight) - before) / MathF.Max(1e-3f, 1 - before));
        Lift(ref foot, SmallLift * MathF.Sin(MathF.PI * foot.Flight), seconds);
        if (foot.Flight >= 1)
            (foot.Flight, foot.Place) = (-1, place);
    }

    static void Lift(ref Foot foot, float to, float seconds)
        => foot.Height += Math.Clamp(to - foot.Height, -Rise * seconds, Rise * seconds);

    static float Ease(float t) => t * t * (3 - 2 * t);

    /// <summary>From the drawing as it is to the drawing in its pose.</summary>
    Matrix3x2 Chain(PartPose[] pose, int part)
    {
        var place = Matrix3x2.Identity;
        for (var at = part; at >= 0; at = data.Parts[at].Parent)
            place *= Skeleton.Local(data.Parts[at], pose[at]);
        return place;
    }

    /// <summary>The point of the ground on which the foot turns.</summary>
    static Vector2 Ground(in Foot foot, Sole sole, in Matrix3x2 toDrawing)
        => Vector2.Transform(foot.Place, toDrawing) + Vector2.Lerp(sole.Heel, sole.Toe, foot.Pivot) - sole.Middle - new Vector2(0, foot.Height);

    /// <summary>
    /// Lowers the hips where a leg doesn't reach its place. The rest is left to <see cref="Bend"/>: a foot nearer to the one who
    /// looks on is farther down in the picture than her leg is long.
    /// </summary>
    void Sink(PartPose[] pose, in Matrix3x2 toDrawing)
    {
        var drop = 0f;
        for (var i = 0; i < feet.Length; i++)
        {
            var (sole, thigh) = (soles[i], data.Parts[soles[i].Thigh]);
            var hip = Vector2.Transform(thigh.Pivot + pose[sole.Thigh].Move, Chain(pose, thigh.Parent));
            var (upper, lower) = Lengths(sole, feet[i].Pivot);
            var reach = (upper + lower) * 0.998f;
            var ground = Ground(feet[i], sole, toDrawing);
            var aside = MathF.Min(MathF.Abs(ground.X - hip.X), reach * 0.9f);
            drop = MathF.Max(drop, (ground.Y - MathF.Sqrt(reach * reach - aside * aside) - hip.Y) * (1 - feet[i].Freedom));
        }
        if (drop > 0 && feet.Length > 0)
            pose[data.Parts[soles[0].Thigh].Parent].Move.Y += MathF.Min(drop * SinkShare, MostSink);
    }

    (float Upper, float Lower) Lengths(Sole sole, float pivot)
    {
        var knee = data.Parts[sole.Shin].Pivot;
        return (Vector2.Distance(data.Parts[sole.Thigh].Pivot, knee), Vector2.Distance(knee, Vector2.Lerp(sole.Heel, sole.Toe, pivot)));
    }

    /// <summary>Turns thigh and shin so that the sole comes to its place, the knee ahead.</summary>
    void Bend(ref Foot foot, Sole sole, PartPose[] pose, in Matrix3x2 toDrawing)
    {
        if (foot.Freedom >= 1)
            return;
        var (thigh, keyed, keyedShin) = (data.Parts[sole.Thigh], pose[sole.Thigh].Angle, pose[sole.Shin].Angle);
        var above = Chain(pose, thigh.Parent);
        var hip = Vector2.Transform(thigh.Pivot + pose[sole.Thigh].Move, above);
        var turned = Degrees(MathF.Atan2(above.M12, above.M11));
        var (low, high, aside) = (0f, 1f, Vector2.Zero);
        for (var round = 0; round < 8; round++)
        {
            foot.Pivot = (low + high) / 2;
            var tilt = Reach(foot.Pivot, sole, Ground(foot, sole, toDrawing) + aside - hip, turned, ref pose[sole.Thigh], ref pose[sole.Shin]);
            // The point of the sole on which it turns, and how far it is turned, belong together.
            if (foot.Pivot < Math.Clamp(0.5f + tilt / Roll, 0, 1))
                low = foot.Pivot;
            else
                high = foot.Pivot;
        }
        // A stretched leg is drawn a little askew.
        for (var round = 0; round < 3 && pose[sole.Thigh].Scale.Y > 1; round++)
        {
            aside += Ground(foot, sole, toDrawing) - Vector2.Transform(Vector2.Lerp(sole.Heel, sole.Toe, foot.Pivot), Chain(pose, sole.Shin));
            Reach(foot.Pivot, sole, Ground(foot, sole, toDrawing) + aside - hip, turned, ref pose[sole.Thigh], ref pose[sole.Shin]);
        }
        Turn(ref pose[sole.Thigh].Angle, keyed, foot.Freedom);
        Turn(ref pose[sole.Shin].Angle, keyedShin, foot.Freedom);
        pose[sole.Thigh].Scale.Y += (1 - pose[sole.Thigh].Scale.Y) * foot.Freedom;
    }

    /// <returns>degrees by which the sole is turned against the ground</returns>
    float Reach(float pivot, Sole sole, Vector2 way, float turned, ref PartPose thigh, ref PartPose shin)
    {
        var knee = data.Parts[sole.Shin].Pivot;
        var (drawnUpper, drawnLower) = (knee - data.Parts[sole.Thigh].Pivot, Vector2.Lerp(sole.Heel, sole.Toe, pivot) - knee);
        var stretch = Math.Clamp(way.Length() / (0.998f * (drawnUpper.Length() + drawnLower.Length())), 1, MostStretch);
        var (upper, lower) = (drawnUpper.Length() * stretch, drawnLower.Length() * stretch);
        var length = Math.Clamp(way.Length(), MathF.Abs(upper - lower) + 1, upper + lower - 0.01f);
        var bend = MathF.Acos(Math.Clamp((upper * upper + length * length - lower * lower) / (2 * upper * length), -1, 1));
        var direction = MathF.Atan2(way.Y, way.X);
        var toKnee = upper * new Vector2(MathF.Cos(direction - bend), MathF.Sin(direction - bend));
        var toFoot = length * new Vector2(MathF.Cos(direction), MathF.Sin(direction)) - toKnee;
        var upperTurn = Degrees(direction - bend - MathF.Atan2(drawnUpper.Y, drawnUpper.X));
        var lowerTurn = Degrees(MathF.Atan2(toFoot.Y, toFoot.X) - MathF.Atan2(drawnLower.Y, drawnLower.X));
        (thigh.Angle, shin.Angle) = (Within(upperTurn - turned), Within(lowerTurn - upperTurn));
        thigh.Scale = new(1, stretch);
        return lowerTurn;
    }

    static void Turn(ref float angle, float keyed, float freedom) => angle += (keyed - angle) * freedom;

    static float Degrees(float radians) => Within(radians * (180 / MathF.PI));
    static float Within(float degrees) => MathF.IEEERemainder(degrees, 360);
}
