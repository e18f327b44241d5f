namespace Lirra.Game;

/// <summary>The picture behind the board, which covers the screen whatever its shape.</summary>
public sealed class FieldBackground : Component
{
    /// <summary>By how much the picture reaches beyond its anchors along the side on which it has more than the screen.</summary>
    const float Reach = 600;

    /// <summary>Locations bring an upright picture. For lying screens there may be one whose name ends in "-wide".</summary>
    public bool isUpright = true;

    Image image = null!;

    /// <summary>Where the location has none of its own.</summary>
    Sprite? usual;

    /// <summary>Set before a level starts.</summary>
    public static Sprite? background { get; set; }

    protected override void OnCreate()
    {
        image = Get<Image>()!;
        usual = image.Sprite;
        UIAssistant.onScreenResize += LoadBackground;
    }

    protected override void OnDestroy() => UIAssistant.onScreenResize -= LoadBackground;
    protected override void OnEnable() => LoadBackground();

    public void LoadBackground()
    {
        if (background != null)
            image.Sprite = isUpright ? background : Assets.HasSprite($"{background.Name}-wide") ? Assets.Sprite($"{background.Name}-wide") : usual;
        if (image.Sprite is not { } sprite)
        {
            image.Color = Color.Black;
            return;
        }
        var isWider = sprite.Pixels.X / sprite.Pixels.Y > (float)Screen.Width / Screen.Height;
        var reach = isWider ? new Vector2(Reach, 0) : new(0, Reach);
        var box = Get<Box>()!;
        (box.OffsetMin, box.OffsetMax) = (-reach, reach);
    }
}
