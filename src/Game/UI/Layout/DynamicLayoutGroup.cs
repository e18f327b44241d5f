namespace Lirra.Game;

/// <summary>A column in one orientation of the screen and a row in the other.</summary>
public sealed class DynamicLayoutGroup : LineLayout
{
    public enum ScreenOrientation { Landscape, Portrait }

    public ScreenOrientation verticalWhen = ScreenOrientation.Portrait;

    public bool IsVertical => Screen.IsLandscape == (verticalWhen == ScreenOrientation.Landscape);

    protected override bool IsColumn => IsVertical;
}
