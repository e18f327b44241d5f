namespace Lirra.Game;

/// <summary>Turns to where the heroine is, while she is out of sight. Its picture points to the right.</summary>
public sealed class WayToPlayer : Component
{
    protected override void LateStep()
    {
        if (PlayerController.main is not { } player || Location.CameraOf(player.Object) is not { } camera)
            return;
        var way = camera.ToScreen(player.playerCollider.Bounds.Center) - Camera.Main!.ToScreen(Object.Position);
        Object.Angle = Angles.Of(way.X, way.Y);
    }
}
