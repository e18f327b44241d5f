namespace Lirra.Game;

/// <summary>A place's card. In the middle of the list a tap leads there, unless it is still to be reached.</summary>
public sealed class MapPanelItem : Component, IVFXHolder
{
    /// <summary>Seen only in the middle of the list.</summary>
    public GameObject effects = null!;
    public Label titleText = null!, levelsText = null!, aboutText = null!;

    /// <summary>What a tap does, and until when it does nothing.</summary>
    public Label visitText = null!, lockText = null!;

    /// <summary>What else is shown only once the place is reached, or until then.</summary>
    public List<GameObject> whenOpened = [], whenLocked = [];

    public Image previewImage = null!, levelsImage = null!, padlockImage = null!;
    public ClipPlayer anim = null!;

    /// <summary>The first and the last level's number take its places 0 and 1.</summary>
    public LocalizedString levelsString;

    public LocalizedString visit, stay, fromLevel;

    public string locationName { get; set; } = "";

    static LocationsAssistant Places => LocationsAssistant.main;

    protected override void OnCreate() => Get<Button>()!.onClick.Add(OnLocationClicked);

    public void SetLocationInfo(LocationsAssistant.LocationItem item)
    {
        locationName = item.locationName;
        titleText.Text = new LocalizedString(item.displayName).GetLocalizedString();
        aboutText.Text = new LocalizedString(item.displayName + "_subtitle").GetLocalizedString();
        previewImage.Sprite = item.preview;
        if (item.LevelCount > 0)
        {
            levelsText.Text = levelsString.Format(item.FirstNumber, item.FirstNumber + item.LevelCount - 1);
            lockText.Text = fromLevel.Format(item.FirstNumber);
        }
        visitText.Text = (Places.IsLocationLoaded(locationName) ? stay : visit).GetLocalizedString();
        UpdateLockState();
    }

    public void UpdateLockState()
    {
        var opened = Places.IsLocationOpened(locationName);
        Object.GetBelow<ApplyMaterial>(inactive: true)?.Enabled = !opened;
        levelsImage.Object.IsActive = opened;
        padlockImage.Object.IsActive = !opened;
        foreach (var part in whenOpened)
            part.IsActive = opened;
        foreach (var part in whenLocked)
            part.IsActive = !opened;
    }

    public void OnLocationClicked()
    {
        if (!Places.IsLocationOpened(locationName))
        {
            AudioAssistant.main.Shot("UnavailableLocationClick");
            anim.Play("LockHit");
        }
        else if (GetAbove<ScrollCarousel>() is { } carousel && carousel.GetPageNumber() != Object.SiblingIndex)
            carousel.SetPageNumber(Object.SiblingIndex);
        else
        {
            AudioAssistant.main.Shot("LocationClick");
            if (Places.IsLocationLoaded(locationName))
                GetAbove<MissclickEvent>()?.action.Invoke();
            else
                Places.LoadLocation(locationName);
        }
    }

    public void ShowEffects()
    {
        if (!effects.IsActive || anim.IsPlayingClip("HideEffects"))
            anim.Play("ShowEffects");
    }

    public void HideEffects()
    {
        if (effects.IsActive && !anim.IsPlayingClip("HideEffects"))
            anim.Play("HideEffects");
    }
}
