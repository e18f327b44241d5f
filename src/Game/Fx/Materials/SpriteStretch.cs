namespace Lirra.Game;

/// <summary>While it is enabled, smears the picture beside it along its movement.</summary>
public sealed class SpriteStretch : MaterialEffect
{
    const float LongestSmear = 0.7f;
    static readonly int _DirectionId = MaterialValues.Id("_Direction");

    /// <summary>Share of the movement so far that lasts into the next frame, 0 to 1.</summary>
    [Range(0f, 1f)] public float smooth;

    Vector3 _lastPosition, _delta;

    protected override string Usual => "FX/Stretch";

    protected override void OnEnable()
    {
        _lastPosition = Object.Position;
        base.OnEnable();
    }

    protected override void Step()
    {
        var wasMoving = _delta != Vector3.Zero;
        _delta = _delta * smooth + (Object.Position - _lastPosition);
        if (!wasMoving && _delta == Vector3.Zero)
            return;
        Refresh();
        _lastPosition = Object.Position;
    }

    public override void Refresh()
    {
        var length = _delta.Length();
        Picture?.Values.SetVector(_DirectionId, new(length > LongestSmear ? _delta * (LongestSmear / length) : _delta, 0));
    }
}
