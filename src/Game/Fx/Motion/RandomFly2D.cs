namespace Lirra.Game;

/// <summary>Hovers from one place to another around its home, softly at both ends of each way.</summary>
public sealed class RandomFly2D : Component
{
    /// <summary>Share of the speed that is left where it turns.</summary>
    const float Slowest = 0.1f;

    /// <summary>How far it goes from home, to all sides.</summary>
    public Vector2 spaceVariations = Vector2.One;

    /// <summary>Units a second.</summary>
    public float velocity = 1;

    Vector3 _position, _startPosition, _targetPosition;

    protected override void OnCreate() => _position = _startPosition = _targetPosition = Object.LocalPosition;

    protected override void Step()
    {
        if (spaceVariations == Vector2.Zero)
            return;
        var now = Object.LocalPosition;
        if (now == _targetPosition)
            (_startPosition, _targetPosition) = (now, _position + new Vector3(spaceVariations * new Vector2(Dice.Range(-1f, 1f), Dice.Range(-1f, 1f)), 0));
        var left = Vector3.Distance(now, _targetPosition);
        var way = Clock.Delta * velocity * Math.Clamp(MathF.Min(left, Vector3.Distance(now, _startPosition)), Slowest, 1);
        Object.LocalPosition = way >= left ? _targetPosition : Vector3.Lerp(now, _targetPosition, way / left);
    }
}
