namespace Lirra.Game;

/// <summary>Marks a target on a popup as reached or not.</summary>
public sealed class MarkTarget : Component
{
    /// <summary>For <see cref="FieldTarget.Chip"/> the object's name is the kind of piece.</summary>
    public FieldTarget fieldTarget;

    public Image imageYes = null!, imageNo = null!;

    protected override void OnEnable()
    {
        var session = SessionAssistant.main;
        var reached = fieldTarget == FieldTarget.Chip ? session.GetCountOfEachTargetCount(Object.Name) < 1 : !session.IsTargetActive(fieldTarget);
        imageYes.Object.IsActive = reached;
        imageNo.Object.IsActive = !reached;
    }
}
