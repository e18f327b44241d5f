namespace Lirra.Game;

/// <summary>Shows a letter from those who look after the game. Whoever has closed it has read it, and gets what lay in it.</summary>
public sealed class SupportMessagePopup : Component
{
    public Label messageText = null!;

    bool _isQuitting;

    /// <summary>The oldest unread one.</summary>
    public static UserProfile.MessageData? CurrentMessage => ProfileAssistant.main.local_profile.Messages.Find(message => !message.done);

    /// <returns>whether there is one, which is shown now</returns>
    public static bool TryShow()
    {
        if (CurrentMessage == null)
            return false;
        UIAssistant.main.ShowPage(PageType.SupportMessagePopup);
        return true;
    }

    /// <summary>Ends when it has been read.</summary>
    public static IEnumerator ServiceRoutine()
    {
        if (TryShow())
            yield return Windows.Closed(PageType.SupportMessagePopup);
    }

    protected override void OnEnable() => Refresh();

    public void Refresh()
    {
        if (CurrentMessage is { } letter)
            messageText.Text = letter.message;
    }

    protected override void OnQuit() => _isQuitting = true;

    protected override void OnDisable()
    {
        if (_isQuitting || !UIAssistant.main.Exists() || CurrentMessage is not { } letter)
            return;
        letter.done = true;
        var reward = KelvoDeskProcessor.ReadReward(letter.inventory.Select(gift => KeyValuePair.Create(gift.name, gift.value)));
        ServiceAssistant.main.PushReward(new(reward) { rewardTitleType = RewardPopup.Title.Support, SourceType = "support", SourceData = "" }, forcePresent: false);
        ProfileAssistant.main.SaveUserInventory();
    }
}
