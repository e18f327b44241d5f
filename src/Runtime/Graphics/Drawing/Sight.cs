/*
 * Tells whether boxes and renderers reach into a camera's view, from a matrix and a rectangle
 * worked out once in the constructor. An unturned orthographic camera compares world boxes
 * directly; any other first moves the box into camera space. It has to be made anew once the
 * camera moves.
 */
namespace Lirra.Runtime;

/// <summary>What a camera sees, prepared for asking many times.</summary>
readonly struct Sight
{
    readonly Camera camera;
    readonly Matrix4x4 toCamera;
    readonly bool isTurned;
    readonly Vector2 low, high;

    public Sight(Camera camera)
    {
        this.camera = camera;
        toCamera = camera.ToCamera;
        // Perspective counts as turned even without a rotation, as the fixed rectangle can't
        // describe a view that widens with depth.
        isTurned = !camera.Orthographic || !camera.Object.Rotation.IsIdentity;
        var half = new Vector2(camera.Size * camera.Aspect, camera.Size);
        var middle = new Vector2(camera.Object.Position.X, camera.Object.Position.Y);
        (low, high) = (middle - half, middle + half);
    }

    /// <summary>Looks along z without a turn, so that its depth order is the world's.</summary>
    public bool IsStraight => !isTurned;

    public bool Contains(Renderer renderer) => (camera.Layers >> renderer.Object.Layer & 1) != 0 && Contains(renderer.Bounds);

    public bool Contains(Bounds bounds)
    {
        var box = bounds;
        if (!isTurned)
            return box.Max.X >= low.X && box.Min.X <= high.X && box.Max.Y >= low.Y && box.Min.Y <= high.Y
                && box.Max.Z + toCamera.M43 >= camera.Near && box.Min.Z + toCamera.M43 <= camera.Far;
        box = box.Moved(toCamera);
        if (box.Max.Z < camera.Near || box.Min.Z > camera.Far)
            return false;
        // Half the view's height at the box's far side, where it is widest, so a box partly in
        // view isn't lost: 60 degrees at depth 10 give tan(30°) * 10, about 5.8.
        var height = camera.Orthographic ? camera.Size : MathF.Tan(camera.FieldOfView * MathF.PI / 360) * box.Max.Z;
        var width = height * camera.Aspect;
        return height > 0 && box.Min.X <= width && box.Max.X >= -width && box.Min.Y <= height && box.Max.Y >= -height;
    }
}
