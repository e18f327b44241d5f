namespace Lirra.Game;

/// <summary>Ulla brings the news of a newer version.</summary>
public sealed class UpdateIsAvailablePopup : Component
{
    const string START_ANIM = "animation_2", IDLE1_ANIM = "idle_1", REACTION1_ANIM = "reaction_1";
    const string DetailsCome = "SwitchUpdateDescriptions";

    sealed record News(string Description);

    /// <summary>What Ulla does while she waits, before and after her letter is open.</summary>
    public string[] beforeDetailsPressedAnim = [], afterDetailsPressedAnim = [];

    /// <summary>What she does when she is touched.</summary>
    public string[] tapAnimations = [];

    public SkeletonGraphic skeletonGraphic = null!;
    public ClipPlayer animation = null!;
    public GameObject shortDescription = null!, detailedDescription = null!;

    /// <summary>Takes touches of Ulla.</summary>
    public Button owlTrigger = null!;

    /// <summary>Leads to the game's page. Where none can be opened the news is all there is.</summary>
    public GameObject updateButton = null!;

    /// <summary>Stands in when the server has no words of its own.</summary>
    public LocalizedString notes;

    bool _detailsPressed;

    /// <returns>ends when the player has left the window</returns>
    public static Routine Show(string description) => Windows.Show(PageType.UpdateIsAvailablePopup, new News(description));

    public static void Hide() => UIAssistant.main.HidePage(PageType.UpdateIsAvailablePopup);

    protected override void OnEnable()
    {
        _detailsPressed = false;
        owlTrigger.Interactable = false;
        updateButton.IsActive = ServiceAssistant.AppLink != "";
        animation.Sample(DetailsCome, 0);                       // of an earlier version the details may have been read
        (shortDescription.IsActive, detailedDescription.IsActive) = (true, false);
        StartRoutine(LiveRoutine());
    }

    IEnumerator LiveRoutine()
    {
        yield return Played(START_ANIM);
        owlTrigger.Interactable = true;
        yield return Played(IDLE1_ANIM);
        while (true)
            yield return (_detailsPressed ? afterDetailsPressedAnim : beforeDetailsPressedAnim).GetRandom() is { } next ? Played(next) : null;
    }

    IEnumerator Played(string name)
    {
        SpineUtils.Play(skeletonGraphic, name, isLoop: false);
        while (SpineUtils.IsPlaying(skeletonGraphic))
            yield return null;
    }

    public void OnTappedEvent()
    {
        if (tapAnimations.GetRandom() is { } answer)
            SpineUtils.Play(skeletonGraphic, answer, isLoop: false);
        AudioAssistant.main?.Shot("UllaUrgent");
    }

    public void OnButtonMore()
    {
        if (_detailsPressed)
            return;
        _detailsPressed = true;
        detailedDescription.IsActive = true;
        var description = Windows.Arguments<News>(PageType.UpdateIsAvailablePopup)?.Description;
        detailedDescription.GetBelow<ReleaseNotes>()!.SetText(string.IsNullOrWhiteSpace(description) ? notes.GetLocalizedString() : description);
        animation.Play(DetailsCome);
        SpineUtils.Play(skeletonGraphic, REACTION1_ANIM, isLoop: false);
        AudioAssistant.main?.Shot("LetterOpens");
    }

    public void OnButtonUpdate()
    {
        if (ServiceAssistant.AppLink is { Length: > 0 } link)
            Device.OpenLink(link);
        Leave();
        AppUpdates.OnUpdateAccepted();
    }

    public void OnButtonLater()
    {
        Leave();
        AppUpdates.OnUpdateRejected();
    }

    static void Leave() => UIAssistant.main.ShowPreviousPage();
}
