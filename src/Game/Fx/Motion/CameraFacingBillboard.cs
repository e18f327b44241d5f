/*
 * Copies the rotation of mainCamera to its object in each LateStep; without a living camera the
 * object keeps its own.
 */
namespace Lirra.Game;

/// <summary>Always faces the camera.</summary>
public sealed class CameraFacingBillboard : Component
{
    public Camera? mainCamera;

    protected override void LateStep()
    {
        if (mainCamera.Exists())
            Object.Rotation = mainCamera.Object.Rotation;
    }
}
