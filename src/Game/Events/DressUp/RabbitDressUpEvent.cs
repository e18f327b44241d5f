namespace Lirra.Game;

/// <summary>Ruffo needs something to wear: every new level won brings him nearer to the next outfit.</summary>
public sealed class RabbitDressUpEvent(GameEventParameters parameters) : GameEventBase(parameters)
{
    /// <summary>The player's level when it was last counted.</summary>
    int _playerLevel = PlayerLevel;

    static int PlayerLevel => (int)ProfileAssistant.main.local_profile.CurrentLevel;

    public override GameEventType EventType => GameEventType.RabbitDressUp;

    public override void OnCondition(ConditionType type)
    {
        if (type != ConditionType.LevelFinished)
            return;
        if (PlayerLevel < _playerLevel)                         // another profile has come
        {
            Load();
            return;
        }
        _currentStage.currentProgress += PlayerLevel - _playerLevel;
        _playerLevel = PlayerLevel;
        if (_currentStage.currentProgress >= _currentStage.stageDuration)
            OnStageCompleted();
    }

    public override void OnStageCompleted() => EnqueueEventView(closeOnMissclick: false);

    public override void OnReload() => _playerLevel = PlayerLevel;
}
