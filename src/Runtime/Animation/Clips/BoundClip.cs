/*
 * Ties each track of a MotionClip to an object once, so that playing needs no further search for
 * them. Begin notes the starting places, Apply then writes the values for a given time, and Finish
 * settles what is switched on. A track reaches its object in one of two ways: through a PoseMix,
 * which receives a weight, or, if it Drives, by direct writes that ignore the weight.
 */
namespace Lirra.Runtime;

/// <summary>A clip whose tracks have found their objects and members below one player.</summary>
sealed class BoundClip
{
    /// <summary>
    /// One track with its object. Place is the position that driven offsets are added to; it is
    /// first taken at binding and renewed by Begin.
    /// </summary>
    sealed class Part(GameObject target, ClipTrack track, PoseMix? mix)
    {
        public readonly GameObject Target = target;
        public readonly ClipTrack Track = track;
        public readonly PoseMix? Mix = mix;
        public readonly List<BoundMember> Members = [];
        public Vector3 Place = target.LocalPosition;
        public readonly SpriteView? Picture = track.Drives ? target.GetBelow<SpriteView>(inactive: true) : null;
    }

    readonly GameObject owner;
    readonly List<Part> parts = [];

    public BoundClip(MotionClip clip, GameObject owner, GameObject target, Func<GameObject, PoseMix> mixOf)
    {
        this.owner = owner;
        foreach (var track in clip.Tracks)
        {
            // An object that is not there is passed over: one clip serves views that differ in their ornaments.
            if ((track.At == null ? target : owner.Child(track.At)) is not { } at)
                continue;
            // A PoseMix is asked for only if the track does not drive and has at least one pose
            // curve.
            var poses = !track.Drives && Array.Exists(track.Pose, keys => keys != null);
            var part = new Part(at, track, poses ? mixOf(at) : null);
            foreach (var member in track.Members)
                part.Members.Add(BoundMember.Of(at, member));
            parts.Add(part);
        }
    }

    /// <summary>All objects are still there.</summary>
    public bool IsWhole => !parts.Exists(part => part.Target.IsGone);

    /// <summary>A clip that drives an object starts from where that stands now.</summary>
    public void Begin()
    {
        foreach (var part in parts)
            if (!part.Target.IsGone)
                part.Place = part.Target.LocalPosition;
    }

    /// <summary>
    /// Only poses heed the weight; members and the active state are written in full at any weight.
    /// Objects that have gone since binding are skipped.
    /// </summary>
    public void Apply(float time, float weight)
    {
        foreach (var part in parts)
        {
            if (part.Target.IsGone)
                continue;
            if (part.Mix is { } mix)
                Pose(part.Track, mix, time, weight);
            else if (part.Track.Drives)
                Drive(part, time);
            foreach (var member in part.Members)
                member.Apply(time);
            if (part.Track.Active is { } active)
                part.Target.IsActive = active.At(time + ClipPlayer.Slack) >= 0.5f;
        }
    }

    /// <summary>Below the player everything is switched on or off as after the last frame.</summary>
    public void Finish()
    {
        // Takes the curve's last value, wherever playing stopped. The owner is left out, so the
        // end of a clip does not switch the player's own object.
        foreach (var part in parts)
            if (part.Track.Active is { } active && part.Target != owner && !part.Target.IsGone)
                part.Target.IsActive = active.Last >= 0.5f;
    }

    static void Pose(ClipTrack track, PoseMix mix, float time, float weight)
    {
        // The index is the PoseValue; a missing curve sets nothing in the mix.
        for (var i = 0; i < track.Pose.Length; i++)
            if (track.Pose[i] is { } keys)
                mix.Set(i, keys.At(time), weight);
        mix.SetAxis(track.Axis);
    }

    static void Drive(Part part, float time)
    {
        var (target, keys) = (part.Target, part.Track.Pose);
        // Offsets count from Place and not from the current position, so they don't add up over
        // frames. From Place (10, 5), X at 3 without a Y curve gives (13, 5).
        if (keys[(int)PoseValue.X] != null || keys[(int)PoseValue.Y] != null)
            target.LocalPosition = part.Place + new Vector3(At(PoseValue.X, 0), At(PoseValue.Y, 0), 0);
        // Scale is absolute: a side without a curve keeps its present value, and Z becomes 1.
        if (keys[(int)PoseValue.W] != null || keys[(int)PoseValue.H] != null)
            target.LocalScale = new(At(PoseValue.W, target.LocalScale.X), At(PoseValue.H, target.LocalScale.Y), 1);
        if (keys[(int)PoseValue.R] != null)
            target.Angle = At(PoseValue.R, 0);
        if (keys[(int)PoseValue.A] != null && part.Picture is { IsGone: false } picture)
            picture.Color = picture.Color.WithAlpha(At(PoseValue.A, 1));

        float At(PoseValue value, float rest) => keys[(int)value]?.At(time) ?? rest;
    }

    /// <summary>
    /// A call without a path goes to the owner, while a track without one goes to the target. A
    /// path that finds no child drops the call.
    /// </summary>
    public void Call(ClipCall call)
    {
        if ((call.At == null ? owner : owner.Child(call.At)) is { } at)
            call.On(at);
    }
}
