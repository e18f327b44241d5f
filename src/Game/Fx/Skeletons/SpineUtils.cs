namespace Lirra.Game;

public enum SpineEventType
{
    Start = 0,
    Complete = 1,
    Event = 2,
}

/// <param name="e">the event, when it is one</param>
public sealed class SpineEvent(SpineEventType type, SkeletonEvent? e = null)
{
    public readonly SpineEventType type = type;
    public readonly SkeletonEvent? e = e;
}

/// <summary>Plays figures in windows, on the map and on the board, always on track 0.</summary>
public static class SpineUtils
{
    public delegate void SpineEventDelegate(SpineEvent spineEvent);

    /// <summary>Shows an animation at once. Its events and its first completion reach the listener, nothing after that.</summary>
    /// <exception cref="KeyNotFoundException">the figure has no such animation</exception>
    public static void Play(ISkeletonView skeleton, string animationName, bool isLoop, SpineEventDelegate? eventHandler = null)
    {
        var entry = skeleton.State.Set(0, animationName, isLoop);
        skeleton.Advance(0);
        Listen(entry, eventHandler);
    }

    /// <summary>Plays an animation when the present one has ended.</summary>
    public static void Next(SkeletonGraphic skeletonGraphic, string animationName, bool isLoop, SpineEventDelegate? eventHandler = null)
        => Listen(skeletonGraphic.State.Add(0, animationName, isLoop), eventHandler);

    static void Listen(TrackEntry entry, SpineEventDelegate? handler)
    {
        if (handler == null)
            return;
        var isOver = false;
        entry.Started += () => handler(new(SpineEventType.Start));
        entry.Event += e =>
        {
            if (!isOver)
                handler(new(SpineEventType.Event, e));
        };
        entry.Completed += () =>
        {
            if (isOver)
                return;
            isOver = true;
            handler(new(SpineEventType.Complete));
        };
    }

    /// <summary>Nothing plays, and all joints are at rest.</summary>
    public static void Reset(SkeletonView skeletonAnimation)
    {
        skeletonAnimation.State.Clear();
        skeletonAnimation.SetupPose();
    }

    /// <summary>Nothing plays; the figure keeps its pose.</summary>
    public static void Reset(SkeletonGraphic skeletonGraphic) => skeletonGraphic.State.Clear();

    /// <summary>An unknown skin changes nothing.</summary>
    public static void SetSkin(ISkeletonView skeleton, string skinName)
    {
        if (string.IsNullOrEmpty(skinName) || skeleton.Data?.HasSkin(skinName) != true)
            return;
        skeleton.Skin = skinName;
        skeleton.Skeleton.Apply();
    }

    /// <summary>Shows the end of an animation; it counts as played.</summary>
    public static void JumpEnd(SkeletonView skeletonAnimation, string animationName)
    {
        var entry = skeletonAnimation.State.Set(0, animationName);
        entry.Time = entry.Duration;
    }

    public static bool IsPlaying(ISkeletonView skeleton) => skeleton.State.Current(0) is { IsComplete: false };

    public static bool IsPlaying(ISkeletonView skeleton, string animationName)
        => skeleton.State.Current(0) is { IsComplete: false } entry && entry.Name == animationName;

    public static List<string> FindAnimations(SkeletonView skeletonAnimation) => [.. skeletonAnimation.Skeleton.Data.Animations.Select(animation => animation.Name)];
}
