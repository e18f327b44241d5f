namespace Lirra.Game;

/// <summary>A ripple that drifts with the water, again and again, so that the eye sees where the river goes.</summary>
public sealed class RiverRipple : Component
{
    /// <summary>Units a second, and how far up the stream it begins.</summary>
    const float Speed = 0.15f, Back = 0.4f;

    public SpriteView picture = null!;

    /// <summary>Seconds from its coming to its going.</summary>
    public float lifetime = 4;

    Vector2 velocity;
    Vector3 start;
    float age;

    /// <param name="from">the direction in which the water arrives: in a bend it has not turned yet</param>
    public void Flow(Side direction, Side from)
    {
        var way = Utils.SideVector(direction);
        var bend = Utils.SideVector(from);
        if (Vector3.Dot(way, bend) == 0)
            way += bend;
        velocity = new Vector2(way.X, way.Y) * Speed;
        start = Object.LocalPosition -= way * Back;
        Object.Angle = MathF.Atan2(velocity.Y, velocity.X) * (180 / MathF.PI);
        age = Dice.Value * lifetime;
    }

    protected override void Step()
    {
        age = (age + Clock.Delta) % lifetime;
        Object.LocalPosition = start + new Vector3(velocity, 0) * age;
        picture.Color = Color.White.WithAlpha(MathF.Sin(MathF.PI * age / lifetime));
    }
}
