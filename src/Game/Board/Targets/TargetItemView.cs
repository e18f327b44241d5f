/*
 * Fills a target's entry from its ChipTargetItem: Initialize has to run before OnClicked, which
 * shows the description stored there.
 */
using System.Globalization;

namespace Lirra.Game;

/// <summary>One target on the popup before a level.</summary>
public sealed class TargetItemView : Component
{
    public Image targetIcon = null!;
    public Label targetCount = null!;

    LocalizedString _hint;

    /// <param name="count">0 shows no number</param>
    public void Initialize(ChipTargetItem targetItem, int count)
    {
        targetIcon.Sprite = targetItem.FindPicture();
        targetCount.Text = count == 0 ? "" : count.ToString(CultureInfo.InvariantCulture);
        // The label's parent is hidden with it, so nothing beside the number stays visible;
        // without a parent nothing is switched.
        targetCount.Object.Parent?.IsActive = count != 0;
        _hint = targetItem.description;
    }

    public void OnClicked() => HintUI.ShowHint(new(Object, _hint.GetLocalizedString(), HintUI.Side.Bottom));
}
