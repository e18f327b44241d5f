namespace Lirra.Game;

/// <summary>A ripple that drifts with the water, again and again, so that the eye sees where the river goes.</summary>
public sealed class RiverRipple : Component
{
    /// <summary>Units a second, and how far up the stream it begins.</summary>
    const float Speed = 0.15f, Back = 0.4f;

    public SpriteView picture = null!;

    /// <summary>Seconds from its coming to its going.</summary>
    public float lifetime = 4;

    Vector3 start, middle, end;
    float age;

    /// <param name="from">the direction in which the water arrives: in a bend it has not turned yet</param>
    public void Flow(Side direction, Side from)
    {
        var (way, arrival) = (Utils.SideVector(direction), Utils.SideVector(from));
        var isBend = from != Side.Null && Vector3.Dot(way, arrival) == 0;
        start = (isBend ? arrival : way) * -Back;
        end = way * (Speed * lifetime - Back);
        middle = isBend ? Vector3.Zero : (start + end) / 2;
        age = Dice.Value * lifetime;
    }

    /// <param name="strength">0 for still water; 1 when all that floats is under way</param>
    public void Stretch(float strength) => Object.LocalScale = new(1 + strength, 1, 1);

    protected override void Step()
    {
        age = (age + Clock.Delta) % lifetime;
        var t = age / lifetime;
        var (behind, ahead) = (Vector3.Lerp(start, middle, t), Vector3.Lerp(middle, end, t));
        Object.LocalPosition = Vector3.Lerp(behind, ahead, t);
        Object.Angle = Angles.Of(ahead.X - behind.X, ahead.Y - behind.Y);
        picture.Color = Color.White.WithAlpha(MathF.Sin(MathF.PI * t));
    }
}
