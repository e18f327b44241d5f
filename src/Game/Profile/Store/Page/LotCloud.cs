namespace Lirra.Game;

/// <summary>The badge of a lot.</summary>
public sealed class LotCloud : Component
{
    public SkeletonGraphic? skeletonGraphic;
    public Label? text;
    public string appearAnim = "", idleAnim = "", bestsellerSkin = "", profitableSkin = "";

    /// <summary>A badge may also be one picture of two.</summary>
    public Image? picture;
    public Sprite? bestsellerPicture, profitablePicture;

    public LocalizedString bestsellerText, profitableText;

    /// <param name="type">true: it gives the most for the money; false: it is bought most</param>
    public void SetType(bool type)
    {
        if (skeletonGraphic.Exists())
            SpineUtils.SetSkin(skeletonGraphic, type ? profitableSkin : bestsellerSkin);
        picture?.Sprite = type ? profitablePicture : bestsellerPicture;
        text?.Text = (type ? profitableText : bestsellerText).GetLocalizedString();
    }

    protected override void OnEnable()
    {
        if (skeletonGraphic.Exists())
        {
            SpineUtils.Play(skeletonGraphic, appearAnim, isLoop: false);
            SpineUtils.Next(skeletonGraphic, idleAnim, isLoop: true);
        }
        text?.PlayAnimation();
    }
}
