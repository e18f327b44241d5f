namespace Lirra.Game;

/// <summary>The picture on the same object is seen as far as another one isn't: a switch's sign for "on" and the one for "off".</summary>
public sealed class FadeAgainst : Component
{
    public Graphic other = null!;

    Graphic own = null!;

    protected override void OnCreate() => own = Get<Graphic>()!;

    protected override void LateStep() => own.Alpha = 1 - other.Alpha;
}
