namespace Lirra.Runtime;

/// <summary>What shows a figure: <see cref="SkeletonView"/> in the world, SkeletonGraphic on a canvas.</summary>
public interface ISkeletonView
{
    SkeletonData? Data { get; }
    Skeleton Skeleton { get; }
    SkeletonState State { get; }
    string Skin { get; set; }
    float TimeScale { get; set; }
    float Alpha { get; set; }
    bool FlipX { get; set; }
    bool FlipY { get; set; }

    /// <summary>It has a figure to show.</summary>
    bool IsValid { get; }

    void SetupPose();

    /// <summary>Lets time pass at once; 0 seconds show a new animation's first pose.</summary>
    void Advance(float seconds);
}
