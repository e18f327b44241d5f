namespace Lirra.Game;

/// <summary>Something under a field that appears and goes with it, as the wave of the level camera reaches its place.</summary>
public interface IShowHideAnimation
{
    /// <summary>Makes it invisible, ready to appear.</summary>
    void OnPreShowAnimation()
    {
        var item = GetTransform();
        item.LocalScale = Vector3.Zero;
        if (item.GetBelow<SpriteView>() is { } sprite)
            sprite.Color = Color.Clear;
    }

    void OnShowAnimation();
    void OnHideAnimation();

    GameObject GetTransform();
}
