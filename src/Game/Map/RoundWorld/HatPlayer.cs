namespace Lirra.Game;

/// <summary>
/// The heroine on a round world. She walks on the path as if it lay straight, out of everybody's sight; a camera of her own shows her
/// where that place of the path is seen, as long as it isn't round the back.
/// </summary>
public sealed class HatPlayer : Component
{
    /// <summary>Her size beside that on flat maps.</summary>
    public float size = 1.18f;

    Spiral? spiral;
    Camera? view;

    Spiral Stand => spiral ??= GetAbove<RoundWorldController>()!.GetBelow<Spiral>()!;

    /// <summary>Her angle in the world, counted through all turns.</summary>
    public float GetAngleRad() => Stand.AngleOf(Stand.ToPlace(Object.Position).X);

    protected override void LateStep()
    {
        view ??= Get<CharacterNavigation>()!.mainCamera;
        if (view == null || Stand.world.mainCamera is not { } map)
            return;
        var place = Stand.ToPlace(Object.Position);
        var ahead = place.X - Stand.View;
        var spot = Stand.See(ahead, place.Y / Stand.width);
        // A turn further she would be in front again, on another tier.
        view.Object.IsActive = spot.Near > Spiral.Gone && MathF.Abs(ahead) < Stand.turn / 2 || PlayableActivator.IsAnyActive;
        var grown = size * spot.Size;
        var middle = map.Object.Position;
        view.Size = map.Size / grown;
        view.Object.Position = Object.Position - new Vector3((spot.Place - new Vector2(middle.X, middle.Y)) / grown, 0);
    }
}
