namespace Lirra.Game;

/// <summary>Keeps the picture beside it over all that the map's camera sees.</summary>
public sealed class FillsView : Component
{
    /// <summary>Map units a second in which a picture that repeats runs on.</summary>
    public Vector2 flow;

    SpriteView? picture;
    Vector2 run;

    protected override void OnCreate() => picture = Get<SpriteView>();

    protected override void LateStep()
    {
        if (picture?.Sprite is not { } sprite || Location.main?.mainCamera is not { } camera)
            return;
        var (view, tile) = (camera.View, sprite.Size);
        Object.Position = new(view.Center.X, view.Center.Y, 0);
        if (flow == Vector2.Zero)
        {
            picture.Size = new(view.Size.X, view.Size.Y);
            return;
        }
        run += flow * (Clock.Delta / Sprite.UnitsPerWorld);
        run = new(run.X % tile.X, run.Y % tile.Y);
        picture.Size = new Vector2(view.Size.X, view.Size.Y) + 2 * tile;
        Object.Position += new Vector3(run, 0);
    }
}
