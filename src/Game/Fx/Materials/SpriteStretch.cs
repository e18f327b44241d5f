namespace Lirra.Game;

/// <summary>While it is enabled, smears the picture beside it along its movement.</summary>
public sealed class SpriteStretch : MaterialEffect
{
    const float LongestSmear = 0.7f;
    static readonly int _DirectionId = MaterialValues.Id("_Direction");

    /// <summary>Share of the smear that is left after a thirtieth of a second, 0 to 1.</summary>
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
        // As long as at 30 frames a second.
        var kept = MathF.Pow(smooth, Clock.Steps);
        _delta = _delta * kept + (Object.Position - _lastPosition) * (smooth < 1 ? (1 - kept) / ((1 - smooth) * Clock.Steps) : 1);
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
