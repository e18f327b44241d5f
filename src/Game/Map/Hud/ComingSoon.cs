/*
 * Fills the card with the title and picture that LocationsAssistant holds, anew at each enabling,
 * and plays its clips for taps and effects.
 */
namespace Lirra.Game;

/// <summary>The card behind the last place.</summary>
public sealed class ComingSoon : Component, IVFXHolder
{
    public Label title = null!;
    public Image previewImage = null!;
    public GameObject effects = null!;

    ClipPlayer _animation = null!;

    protected override void OnCreate()
    {
        _animation = Get<ClipPlayer>()!;
        Get<Button>()!.onClick.Add(OnButtonClicked);
    }

    protected override void OnEnable() => Refresh();

    public void Refresh()
    {
        var places = LocationsAssistant.main;
        title.Text = new LocalizedString(places.comingSoonName).GetLocalizedString();
        previewImage.Sprite = places.comingSoonPreview;
    }

    public void OnButtonClicked() => _animation.Blend("ComingSoonHit");

    public void ShowEffects()
    {
        // Effects still active but already hiding count as hidden, so they are brought back; a
        // repeated call while they show restarts nothing.
        if (!effects.IsActive || _animation.IsPlayingClip("HideEffects"))
            _animation.Play("ShowEffects");
    }

    public void HideEffects()
    {
        // Without the second test, repeated calls would restart the hiding clip.
        if (effects.IsActive && !_animation.IsPlayingClip("HideEffects"))
            _animation.Play("HideEffects");
    }
}
