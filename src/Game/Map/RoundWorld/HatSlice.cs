namespace Lirra.Game;

/// <summary>
/// One full turn of a round world, with what stands on it. Two slices are on at a time: the first is seen up to the world's angle
/// and the other one behind it.
/// </summary>
public sealed class HatSlice : Component
{
    const float Circle = 2 * MathF.PI;

    /// <summary>It is on or off, or the world has turned.</summary>
    public event Action onSliceUpdated = static () => { };

    /// <summary>Those whose material can be cut.</summary>
    List<Renderer> renderBlocks = [];

    /// <summary>Its place among the world's turns.</summary>
    public int Number { get; set; }

    protected override void OnCreate() => renderBlocks = Object.GetAllBelow<Renderer>(inactive: true).FindAll(static view => view.Material.Has("_Angle"));

    protected override void OnEnable() => onSliceUpdated();
    protected override void OnDisable() => onSliceUpdated();

    /// <summary>All angles in radians.</summary>
    public void UpdateMaterials(float angle, float offset, float padding, bool inverse)
    {
        var turn = float.DegreesToRadians(Object.LocalEuler.Y);
        foreach (var view in renderBlocks)
        {
            view.Values.SetFloat("_Angle", inverse ? angle + padding : angle - padding);
            view.Values.SetFloat("_Offset", angle + offset + turn);
            view.Values.SetFloat("_Inverse", inverse ? 1 : 0);
        }
        onSliceUpdated();
    }

    /// <summary>Shows the two slices that the world's angle, counted from its start, lies between.</summary>
    public static void UpdateAll(HatSlice[] slices, float worldAngle, float offset, float padding)
    {
        var (angle, inverse, shown) = (Circle - worldAngle, false, false);
        foreach (var slice in slices)
            if (angle > 0)
            {
                slice.Object.IsActive = shown = true;
                slice.UpdateMaterials(angle, offset, padding, inverse);
                if (angle > Circle)
                    angle = 0;
                else
                {
                    if (inverse)
                        angle -= Circle;
                    inverse = !inverse;
                }
            }
            else
            {
                slice.Object.IsActive = false;
                if (!shown)
                    angle += Circle;
            }
    }
}
