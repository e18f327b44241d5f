namespace Lirra.Game;

/// <summary>Asks whether the player likes it here. There is no way past it but an answer.</summary>
public sealed class LikeTheGamePopup : Component
{
    /// <summary>Who asks.</summary>
    public SkeletonGraphic skeletonGraphicHolder = null!;

    /// <summary>What comes when the figure is there.</summary>
    public GameObject childrenCarrier = null!;

    public string animationName = "", idleName = "";

    protected override void OnEnable()
    {
        childrenCarrier.IsActive = false;
        SpineUtils.Play(skeletonGraphicHolder, animationName, isLoop: false, news =>
        {
            if (news.type == SpineEventType.Complete)
                childrenCarrier.IsActive = true;
        });
        SpineUtils.Next(skeletonGraphicHolder, idleName, isLoop: true);
    }

    public void OnButtonYes() => Answer(RateTheGame.LikeState.Like);
    public void OnButtonNo() => Answer(RateTheGame.LikeState.Dislike);

    static void Answer(RateTheGame.LikeState state)
    {
        MechanicsAssistant.main.rateTheGame.SetLikeState(state);
        UIAssistant.main.HidePage(PageType.LikeTheGamePopup);
    }
}
