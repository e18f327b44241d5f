namespace Lirra.Game;

/// <summary>Hands the opacity of a group on to a picture that doesn't follow it by itself.</summary>
public sealed class CanvasGroupAlphaToGraphicAlpha : Component
{
    Graphic? targetGraphic;
    FadeGroup? canvasGroup;

    protected override void OnCreate()
    {
        targetGraphic = GetAbove<Graphic>();
        canvasGroup = GetAbove<FadeGroup>();
    }

    protected override void Step()
    {
        if (targetGraphic.Exists() && canvasGroup.Exists())
            targetGraphic.Color = targetGraphic.Color with { A = canvasGroup.Alpha };
    }
}
