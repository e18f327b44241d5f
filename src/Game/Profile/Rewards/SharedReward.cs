namespace Lirra.Game;

/// <summary>A reward on its way to the player: how it is presented and where it came from.</summary>
public sealed class SharedReward
{
    public enum UIType
    {
        None = 0,
        RewardPopup = 1,
        BonusPopup = 2,
    }

    public Reward reward = new();
    public bool presentInWindow = true;
    public UIType uiType = UIType.RewardPopup;
    public RewardPopup.Title rewardTitleType;
    public BonusesPopup.Title bonusesTitleType;

    /// <summary>The window offers to double the reward for a watched video.</summary>
    public bool advAvailable;

    public SharedReward() { }
    public SharedReward(Reward reward) => this.reward = reward;

    public static SharedReward FromReward(Reward reward) => new(reward);

    public bool HasReward => !RewardUtils.IsEmpty(reward);
    public string? SourceType { get; set; }
    public string? SourceData { get; set; }
}
