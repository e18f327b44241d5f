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
    float alpha = 1;

    Spiral Stand => spiral ??= GetAbove<RoundWorldController>()!.GetBelow<Spiral>()!;

    /// <summary>Her angle in the world, counted through all turns.</summary>
    public float GetAngleRad() => Stand.AngleOf(Stand.ToPlace(Object.Position).X);

    /// <summary>Her size as she is seen, beside that on the straight path.</summary>
    public float Grown => size * Spot(out _).Size;

    /// <summary>The middle of a close-up of her.</summary>
    public Vector3 CloseUp
    {
        get
        {
            var spot = Spot(out _);
            var up = Get<PlayerController>()!.playerCollider.Bounds.Center + PlayerController.Overhead - Object.Position;
            return new(spot.Place + new Vector2(up.X, up.Y) * (size * spot.Size), 0);
        }
    }

    /// <param name="ahead">of the view, along the path</param>
    Spiral.Spot Spot(out float ahead)
    {
        var place = Stand.ToPlace(Object.Position);
        ahead = place.X - Stand.View;
        return Stand.See(ahead, place.Y / Stand.width);
    }

    protected override void LateStep()
    {
        view ??= Get<CharacterNavigation>()!.mainCamera;
        if (view == null || Stand.world.mainCamera is not { } map)
            return;
        var spot = Spot(out var ahead);
        // A turn further she would be in front again, on another tier.
        view.Object.IsActive = spot.Near > Spiral.Gone && MathF.Abs(ahead) < Stand.turn / 2 || PlayableActivator.IsAnyActive;
        HatElement.Fade(Object, ref alpha, PlayableActivator.IsAnyActive ? 1 : spot.Alpha);      // at the side she goes as all others there do
        var grown = size * spot.Size;
        var middle = map.Object.Position;
        view.Size = map.Size / grown;
        view.Object.Position = Object.Position - new Vector3((spot.Place - new Vector2(middle.X, middle.Y)) / grown, 0);
    }
}
