namespace Lirra.Runtime;

/// <summary>What shows a figure: <see cref="SkeletonView"/> in the world, SkeletonGraphic on a canvas.</summary>
public interface ISkeletonView
{
    SkeletonData? Data { get; }
    Skeleton Skeleton { get; }
    string Skin { get; set; }
    float TimeScale { get; set; }
    float Alpha { get; set; }
    bool FlipX { get; set; }
    bool FlipY { get; set; }
}

public static class SkeletonViews
{
    extension(ISkeletonView view)
    {
        /// <summary>It has a figure to show.</summary>
        public bool IsValid => view.Data != null;

        public SkeletonState State => view.Skeleton.State;

        public void SetupPose() => view.Skeleton.SetupPose();

        /// <summary>Lets time pass at once; 0 seconds show a new animation's first pose.</summary>
        public void Advance(float seconds) => view.Skeleton.Update(seconds);
    }
}
