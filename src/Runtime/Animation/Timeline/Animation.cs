namespace Lirra.Runtime;

/// <summary>
/// Lets an object play what it has: animations of its figure, a state of its machine or clips of its player, each once and the
/// last one on; or keys written in place, counted from the clip's beginning.
/// </summary>
public sealed class Animation : TimelineClip
{
    public List<string> plays = [];

    /// <summary>Stands there from the beginning on.</summary>
    public Vector2? place;

    /// <summary>Height by which it is drawn before or behind others, where that isn't its place's own.</summary>
    public float? depth;

    /// <summary>The figure stands still in this frame of what it plays.</summary>
    public float? frame;

    /// <summary>Looks to the left. Who gets a new place and is told nothing looks to the right.</summary>
    public bool? flip;

    /// <summary>As in clips: sizes, an offset in the units of places, degrees clockwise, opacity and brightness.</summary>
    public Keys? s, w, h, x, y, r, a, b;

    ISkeletonView? figure;
    StateMachine? machine;
    ClipPlayer? player;
    TrackEntry? entry;
    int playing;

    protected override void Begin()
    {
        if (Target is not { } target)
            return;
        figure = Get<ISkeletonView>() ?? target.GetBelow<ISkeletonView>(inactive: true);
        machine = target.GetBelow<StateMachine>(inactive: true);
        player = target.GetBelow<ClipPlayer>(inactive: true);
        (entry, playing) = (null, -1);
        if (place is { } there)
            target.Position = Director.ToWorld(there, depth);
        if ((flip ?? (place != null ? false : null)) is { } left)
            if (figure != null)
                figure.FlipX = left;
            else
                target.LocalScale = target.LocalScale with { X = MathF.Abs(target.LocalScale.X) * (left ? -1 : 1) };
        if (place != null && figure is { IsValid: true })
            figure.Skeleton.Land();
    }

    protected override void Step()
    {
        if (Target is not { } target)
            return;
        Pose(target);
        if (plays.Count == 0)
            return;
        if (figure is { IsValid: true } && figure.Skeleton.Data.FindAnimation(plays[0]) != null)
            Lead(figure);
        else if (machine.Exists() && machine.Has(plays[0]))
            Turn(machine);
        else if (player.Exists())
            Turn(player);
        else
            throw new InvalidOperationException($"{target} has nothing that plays '{plays[0]}'");
    }

    protected override void End(bool cut)
    {
        // What it plays goes on by itself.
        entry?.TimeScale = 1;
        entry = null;
    }

    void Pose(GameObject target)
    {
        if ((s ?? w ?? h ?? x ?? y ?? r ?? a ?? b) == null)
            return;
        var pose = target.Pose;
        if (x != null || y != null)
        {
            var offset = Director.ToWorld(new(x?.At(Time) ?? 0, y?.At(Time) ?? 0)) - Director.ToWorld(default);
            pose = pose with { Offset = new(offset.X, offset.Y) };
        }
        if ((s ?? w ?? h) != null)
            pose = pose with { Scale = new((s ?? w)?.At(Time) ?? pose.Scale.X, (s ?? h)?.At(Time) ?? pose.Scale.Y) };
        if (r != null)
            pose = pose with { Angle = -r.At(Time) };
        if (a != null)
            pose = pose with { Alpha = a.At(Time) };
        if (b != null)
            pose = pose with { Brightness = b.At(Time) };
        target.Pose = pose;
    }

    /// <summary>Shows the figure as it is at the clip's time, also when the scene jumps.</summary>
    void Lead(ISkeletonView figure)
    {
        var (now, left) = (0, Time);
        for (; now < plays.Count - 1; now++)
        {
            var length = LengthOf(figure, plays[now]);
            if (left < length - TrackEntry.Slack)
                break;
            left -= length;
        }
        if (now != playing || entry == null)
        {
            var animation = figure.Skeleton.Data.FindAnimation(plays[now]);
            entry = figure.State.Set(0, plays[now], loop: now == plays.Count - 1 && animation?.IsRound == true);
            entry.TimeScale = 0;
            if (playing < 0 && place != null)
                entry.Mix = 0;
            else if (playing < 0 && fadeIn > 0)
                entry.Mix = fadeIn * Keys.Frame;
            playing = now;
        }
        entry.Follow(frame * Keys.Frame ?? left);
    }

    static float LengthOf(ISkeletonView figure, string animation) => figure.Skeleton.Data.FindAnimation(animation)?.Duration ?? 0;

    void Turn(StateMachine machine)
    {
        if (playing < 0)
            machine.Play(plays[playing = 0]);
        else if (playing < plays.Count - 1 && machine.Current == plays[playing] && machine.NormalizedTime >= 1)
            machine.Play(plays[++playing]);
    }

    void Turn(ClipPlayer player)
    {
        var (now, left) = (0, Time);
        for (; now < plays.Count - 1 && left >= player.Length(plays[now]); now++)
            left -= player.Length(plays[now]);
        if (now == playing)
            return;
        playing = now;
        player.Play(plays[now]);
        player.SetTime(plays[now], left);
        player.Sample();
    }
}
