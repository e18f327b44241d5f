namespace Lirra.Game;

/// <summary>While it is enabled, sways its object to and fro; what other code does to the object's place and size stays.</summary>
public sealed class LinearAnimatior : Component
{
    /// <summary>How far it goes to each side: units, degrees, and a share of its size.</summary>
    public Vector3 position;

    public float rotation, size;

    /// <summary>Seconds to and fro.</summary>
    public float period = 2;

    float time, _swung;

    protected override void OnEnable() => time = 0;
    protected override void OnDisable() => Swing(0);

    protected override void Step()
    {
        time += Clock.Delta;
        Swing(MathF.Sin(time * MathF.Tau / period));
    }

    /// <param name="to">-1 to 1</param>
    void Swing(float to)
    {
        Object.LocalPosition += position * (to - _swung);
        Object.Angle += rotation * (to - _swung);
        Object.LocalScale *= (1 + size * to) / (1 + size * _swung);
        _swung = to;
    }
}
