/*
 * Fades a cover over the picture in step with the clip's Weight. FadeControl borrows a page of the
 * interface, which it opens on its first Step, while ScreenFader uses the graphic of its own
 * target. Both remember the colour they found and put it back in Close.
 */
namespace Lirra.Game;

public enum FadeControlType { Fade = 0, Cinema = 1 }

/// <summary>Covers the picture with a page as far as the clip fades: a plain colour, or the frame of the cinema.</summary>
public sealed class FadeControl : TimelineClip
{
    public FadeControlType type;
    public Color color = Color.Black;

    CPanel? panel;
    Image? image;
    Color lastColor;

    protected override bool IsAboutNobody => true;

    PageType Page => type == FadeControlType.Cinema ? PageType.Cinema : PageType.Fade;

    protected override void Step()
    {
        if (panel == null)
        {
            UIAssistant.main.ShowPage(Page);
            panel = UIAssistant.main.GetPanel(Page);
            image = panel?.Get<Image>();
            lastColor = image?.Color ?? default;
            // The cinema's frame keeps the colour of its page, so the clip's own setting is
            // replaced.
            if (type == FadeControlType.Cinema)
                color = lastColor;
        }
        // With both colours opaque black, a weight of 0.5 gives black at alpha 0.5.
        image?.Color = Color.Lerp(lastColor.WithAlpha(0), color, Weight);
    }

    protected override void End(bool cut)
    {
        if (!cut)
            panel.OrNone()?.Get<CinemaView>()?.Leave();
    }

    protected override void Close()
    {
        // A clip closed before its first Step has opened no page, so it must not hide one that is
        // shown for another reason.
        if (panel == null)
            return;
        UIAssistant.main?.HidePage(Page);
        image.OrNone()?.Color = lastColor;
        (panel, image) = (null, null);
    }
}

/// <summary>Covers the screen with a graphic of the scene's own.</summary>
public sealed class ScreenFader : TimelineClip
{
    public Color color = Color.Black;

    Color _defaultColor;
    bool _active;

    protected override void Open()
    {
        if (Get<Graphic>() is { } graphic)
            (_defaultColor, _active) = (graphic.Color, graphic.Object.IsActive);
    }

    protected override void Step()
    {
        if (Get<Graphic>() is not { } graphic)
            return;
        graphic.Object.IsActive = Weight > 0;
        // The weight scales the colour's own alpha: 0.8 at half weight gives 0.4.
        graphic.Color = color.WithAlpha(color.A * Weight);
    }

    protected override void End(bool cut) => Target?.IsActive = false;

    protected override void Close()
    {
        if (Get<Graphic>() is { } graphic)
            (graphic.Color, graphic.Object.IsActive) = (_defaultColor, _active);
    }
}
