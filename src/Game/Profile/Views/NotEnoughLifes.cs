namespace Lirra.Game;

/// <summary>The page of a player without lives: when the next one comes, and one for a watched video.</summary>
public sealed class NotEnoughLifes : Component
{
    public TeleButton? teleButton;

    /// <summary>How often the video is offered.</summary>
    public int teleMaxShow
    {
        get => teleButton!.maxShowCount;
        set => teleButton!.maxShowCount = value;
    }

    protected override void OnCreate() => teleButton?.onVideoShowed.Add(OnVideoShowed);

    public void OnVideoShowed()
    {
        ProfileAssistant.main.local_profile["life"]++;
        DropTarget.ReserveCounterFor("life", 1);
        UIAssistant.main.ShowPreviousPage();
        VideoWatchedThanksPopup.Show("life", 1);
        MechanicsAssistant.main.analytics.SendResourceEvent(Analytics.FlowType.Source, "life", 1, "more_lifes", "ads");
    }
}
