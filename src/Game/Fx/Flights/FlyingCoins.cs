namespace Lirra.Game;

/// <summary>Throws coins from one place to another, one for each call.</summary>
public sealed class FlyingCoins : Component
{
    static readonly Vector3 EndScale = new(0.4f);

    public FlyingCoin coinPrefab = null!;
    public GameObject startPosition = null!, endPosition = null!;

    /// <summary>Of a coin as it sets out. 0: as fast as it takes to come down on the end, however far that is.</summary>
    public float speed = 3;

    /// <summary>Degrees above the horizontal.</summary>
    public float absStartingAngle = 75;

    readonly List<FlyingCoin> _coins = [];

    public void Spawn(Action? onFlyFinished)
    {
        var coin = coinPrefab.Object.Copy(Object).Get<FlyingCoin>()!;
        var (begin, end) = (startPosition.Position, endPosition.Position);
        coin.SetBeginEnd(begin, end)
            .SetAngleDegrees(absStartingAngle)
            .SetInitialVelocity(speed > 0 ? speed : SpeedFor(end - begin, coin._deceleration))
            .SetCallback(onFlyFinished)
            .SetEndScale(EndScale)
            .Animate();
        _coins.Add(coin);
    }

    /// <summary>Those that have not arrived never will.</summary>
    public void DestroyAll()
    {
        foreach (var coin in _coins)
            if (coin.Exists())
                coin.Object.Destroy();
        _coins.Clear();
    }

    /// <summary>A coin of speed v goes v·t sideways and v·t + g·t²/2 upwards in each step: both sums have to lead to the end.</summary>
    float SpeedFor(Vector3 way, float deceleration)
    {
        const float usual = 3;
        var (sine, cosine) = MathF.SinCos(float.DegreesToRadians(absStartingAngle));
        var side = MathF.Abs(way.X) - FlyingCoin.Reach;
        var drop = side * sine / cosine - way.Y;
        if (drop <= 0 || side <= 0)
            return usual;
        var time = MathF.Cbrt(6 * drop * Clock.FixedDelta / -deceleration);
        return 2 * side * Clock.FixedDelta / (cosine * time * time);
    }
}
