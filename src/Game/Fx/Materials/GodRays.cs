/*
 * Draws a quad with the renderer's own material and feeds the shader its speed, intensity, colour
 * and moment. OnEnable fills in whatever mesh or material is missing, then sends the first three;
 * from then on each setter sends its own value, and Step sends the moment.
 */
namespace Lirra.Game;

/// <summary>A square of light rays that turn slowly, two units wide; the object's scale makes it larger.</summary>
public sealed class GodRays : Component
{
    static readonly int _RaysSpeedId = MaterialValues.Id("_RaysSpeed"), _IntensityId = MaterialValues.Id("_Intensity"), _ColorId = MaterialValues.Id("_Color"),
        _MomentId = MaterialValues.Id("_Moment");

    /// <summary>Pictures a second: as many as slow light needs. Rays that stand still need none.</summary>
    const float Rate = 15;

    MeshView? _renderer;

    [Authored]
    public float raysSpeed
    {
        get;
        set
        {
            field = value;
            UpdateRaysSpeed();
        }
    } = 1;

    [Authored]
    public float intensity
    {
        get;
        set
        {
            field = value;
            UpdateIntensity();
        }
    } = 1;

    [Authored]
    public Color color
    {
        get;
        set
        {
            field = value;
            UpdateColor();
        }
    } = Color.White;

    /// <summary>
    /// Read only in OnEnable, so a change while enabled shows after the next enabling.
    /// </summary>
    [Authored] public DrawLayer sortingLayerName { get; set; }
    [Authored] public int sortingOrder { get; set; }

    public MeshView renderer => _renderer.Exists() ? _renderer : _renderer = Get<MeshView>() ?? Object.Add<MeshView>();

    protected override void OnEnable()
    {
        if (renderer.Mesh == null)
            UpdateMesh();
        if (!renderer.HasMaterial)
            renderer.Material = Material.Find("FX/Rays");
        (renderer.SortingLayer, renderer.Order) = (sortingLayerName, sortingOrder);
        _ = renderer.OwnMaterial;
        // The setters only store their values while Own is null, so all three are sent here.
        UpdateRaysSpeed();
        UpdateColor();
        UpdateIntensity();
    }

    protected override void Step()
    {
        // The moment is rounded down to fifteenths of a second: 2.05 * 15 = 30.75 gives 30 / 15 =
        // 2, so the shader's value changes at most 15 times a second.
        if (raysSpeed != 0)
            Own?.SetFloat(_MomentId, MathF.Floor(Clock.Now * Rate) / Rate);
    }

    public void UpdateMesh() => renderer.Mesh = BuildMesh();

    public static Mesh BuildMesh()
    {
        var mesh = new Mesh { Name = "GodRays" };
        mesh.Set([new(-1, -1, 0), new(-1, 1, 0), new(1, 1, 0), new(1, -1, 0)], [new(0, 0), new(0, 1), new(1, 1), new(1, 0)],
            [Color.White, Color.White, Color.White, Color.White], [0, 1, 2, 0, 2, 3]);
        return mesh;
    }

    // Before it is enabled there is no material of its own yet.
    public void UpdateRaysSpeed() => Own?.SetFloat(_RaysSpeedId, raysSpeed);
    public void UpdateIntensity() => Own?.SetFloat(_IntensityId, intensity);
    public void UpdateColor() => Own?.SetColor(_ColorId, color);

    /// <summary>
    /// Looks at the field, not at the renderer property, which could add a mesh view just because a
    /// value was set.
    /// </summary>
    Material? Own => _renderer is { IsGone: false, HasMaterial: true } ? _renderer.OwnMaterial : null;
}
