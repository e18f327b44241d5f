/*
 * Lifts the outline above its neighbours by giving it a canvas of its own, and drops it back by
 * destroying that canvas. This happens when the take button is pressed or the component is
 * disabled.
 */
namespace Lirra.Game;

/// <summary>The light behind today's drawer.</summary>
public sealed class CardFlame : Component
{
    public GameObject outline = null!;

    Canvas? _outlineCanvas;

    protected override void OnEnable() => DailyRewardWindow.takeBtnPressedEvent += ResetSorting;

    protected override void OnDisable()
    {
        DailyRewardWindow.takeBtnPressedEvent -= ResetSorting;
        ResetSorting();
    }

    /// <summary>Lets it shine over the other drawers.</summary>
    public void SetSorting()
    {
        ResetSorting();
        // Order 4 is one above the 3 that a drawer gets in DailyRewardItem.PutToTheFront.
        _outlineCanvas = outline.Add<Canvas>();
        (_outlineCanvas.SortingLayer, _outlineCanvas.Order) = (new DrawLayer("UI"), 4);
    }

    public void ResetSorting()
    {
        _outlineCanvas.OrNone()?.Destroy();
        _outlineCanvas = null;
    }
}
