namespace Lirra.Game;

public sealed partial class Analytics
{
    AWSEvent? _levelFinishAwsEvent;

    /// <summary>What the level being played will report at its end; null before the first level.</summary>
    public AWSEvent.LevelFinishData? LevelEventData => _levelFinishAwsEvent?.data as AWSEvent.LevelFinishData;

    public void StartLevelEvent()
    {
        _levelFinishAwsEvent = CreateEvent(new AWSEvent.LevelFinishData());
        Put(new AWSEvent.LevelStartData
        {
            inventory = GetAwsInventory(0),
            is_used_bomb = SUBoosterBase.bag.Contains("bomb"),
            is_used_doublepetard = SUBoosterBase.bag.Contains("doublebird"),
            is_used_colorbomb = SUBoosterBase.bag.Contains("colorbomb"),
            moves = SessionAssistant.main.MovesCount,
        });
    }

    /// <summary>All but the inventory is told as it was when the level began.</summary>
    public void FinishLevelEvent()
    {
        if (_baseAwsEvent == null || LevelEventData is not { } data)
            return;
        data.inventory = GetAwsInventory(0);
        PutRecord(_levelFinishAwsEvent!);
    }
}
