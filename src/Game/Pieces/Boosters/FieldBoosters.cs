namespace Lirra.Game;

/// <summary>The boosters beside the board: they can be used as long as the level goes on.</summary>
public sealed class FieldBoosters : Component
{
    FadeGroup _group = null!;

    protected override void OnCreate() => _group = Get<FadeGroup>()!;

    protected override void Step() => _group.Interactable = SessionAssistant.main is { } session
        && (LevelProfileUtils.Current?.limitation == Limitation.Time ? session.timeLeft > 0 : session.MovesCount > 0);
}
