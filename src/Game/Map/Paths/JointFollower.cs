namespace Lirra.Game;

/// <summary>Keeps its object at a joint of a figure.</summary>
public sealed class JointFollower : Component
{
    public SkeletonView figure = null!;
    public string joint = "";

    protected override void LateStep()
    {
        var place = figure.Object.ToWorldPoint(new(figure.Skeleton.JointOf(joint), 0));
        Object.Position = place with { Z = Object.Position.Z };
    }
}
