namespace Lirra.Game;

/// <summary>Lets the figures of the loading page come in each time it is shown.</summary>
public sealed class CloudsAnimations : Component
{
    public CloudAnimation[] clouds = [];

    public sealed class CloudAnimation
    {
        public SkeletonGraphic skeletonGraphic = null!;

        /// <summary>Plays once, then the other goes round.</summary>
        public string appearAnim = "", idleAnim = "";
    }

    protected override void OnEnable()
    {
        foreach (var cloud in clouds)
        {
            cloud.skeletonGraphic.State.Clear();
            cloud.skeletonGraphic.SetupPose();
            SpineUtils.Play(cloud.skeletonGraphic, cloud.appearAnim, false);
            SpineUtils.Next(cloud.skeletonGraphic, cloud.idleAnim, true);
        }
    }
}
