namespace Lirra.Game;

/// <summary>A picture that tells whether the effects or the music are on.</summary>
public sealed class MuteIcon : Component
{
    /// <summary>Its own object's, when not set.</summary>
    public Image? image;

    public Sprite? on, off;
    public MuteButton.SourceType sourceType;

    protected override void OnEnable() => UpdateIcon();

    public void UpdateIcon()
    {
        if ((image ??= Get<Image>()) is { } picture && (MuteButton.IsMuted(sourceType) ? off : on) is { } sprite)
            picture.Sprite = sprite;
    }
}
