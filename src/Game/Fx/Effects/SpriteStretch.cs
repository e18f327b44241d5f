/*
 * Swaps in a stretching material while enabled and feeds it a direction through the renderer's
 * values. Each step blends the latest movement into a decaying sum, which is capped in length
 * before it is handed over.
 */
namespace Lirra.Game;

/// <summary>While it is enabled, smears the picture beside it along its movement.</summary>
public sealed class SpriteStretch : Component
{
    const float LongestSmear = 0.7f;
    static readonly int _DirectionId = MaterialValues.Id("_Direction");

    public Material? material;

    /// <summary>Share of the movement so far that lasts into the next frame, 0 to 1.</summary>
    public float smooth;

    SpriteView _renderer = null!;
    Material? _defaultMaterial;
    Vector3 _lastPosition, _delta;

    protected override void OnCreate() => _renderer = Get<SpriteView>()!;

    protected override void OnEnable()
    {
        _defaultMaterial = _renderer.HasMaterial ? _renderer.Material : null;
        _renderer.Material = material ?? Material.Find("FX/Stretch");
        // Without this, the way covered while disabled would count as one step.
        _lastPosition = Object.Position;
        Refresh();
    }

    protected override void OnDisable()
    {
        if (_defaultMaterial != null)
            _renderer.Material = _defaultMaterial;
        else
            _renderer.ClearMaterial();
    }

    protected override void Step()
    {
        var wasMoving = _delta != Vector3.Zero;
        // With smooth 0.5, a single move of 0.4 gives 0.4, then 0.2, then 0.1.
        _delta = _delta * smooth + (Object.Position - _lastPosition);
        // The first step back at zero still passes, so that the smear is erased.
        if (!wasMoving && _delta == Vector3.Zero)
            return;
        Refresh();
        _lastPosition = Object.Position;
    }

    void Refresh()
    {
        var length = _delta.Length();
        _renderer.Values.SetVector(_DirectionId, new(length > LongestSmear ? _delta * (LongestSmear / length) : _delta, 0));
    }
}
