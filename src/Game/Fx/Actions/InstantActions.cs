/*
 * Changes the target in one step, in DoAction, instead of spreading the change over time.
 * GetTarget must give an object by then, so the action has to be started with one first. Where a
 * component holds the state, a target without that component is left as it is. Reverse and Clone
 * build new actions from the constructor arguments, never from what the target looked like before.
 */
namespace Lirra.Game.CC;

/// <summary>Puts the target at a place in the world.</summary>
public sealed class Place(Vector3 position) : ActionInstant
{
    public override void DoAction() => GetTarget()!.Position = position;
    /// <summary>
    /// The former position isn't recorded, so played backwards this sets the same place again.
    /// </summary>
    public override Action Reverse() => new Place(position);
    public override Action Clone() => new Place(position);
}

public sealed class FlipX(bool isFlip) : ActionInstant
{
    public override void DoAction()
    {
        if (GetTarget()!.Get<SpriteView>() is { } sprite)
            sprite.FlipX = isFlip;
    }

    /// <summary>
    /// Sets the opposite flag, not the earlier one: a sprite that was flipped before FlipX(true)
    /// ends up unflipped after the reverse.
    /// </summary>
    public override Action Reverse() => new FlipX(!isFlip);
    public override Action Clone() => new FlipX(isFlip);
}

public sealed class FlipY(bool isFlip) : ActionInstant
{
    public override void DoAction()
    {
        if (GetTarget()!.Get<SpriteView>() is { } sprite)
            sprite.FlipY = isFlip;
    }

    public override Action Reverse() => new FlipY(!isFlip);
    public override Action Clone() => new FlipY(isFlip);
}

public sealed class Show : ActionInstant
{
    public override void DoAction()
    {
        if (GetTarget()!.Get<Renderer>() is { } renderer)
            renderer.Enabled = true;
    }

    public override Action Reverse() => new Hide();
    public override Action Clone() => new Show();
}

public sealed class Hide : ActionInstant
{
    public override void DoAction()
    {
        if (GetTarget()!.Get<Renderer>() is { } renderer)
            renderer.Enabled = false;
    }

    public override Action Reverse() => new Show();
    public override Action Clone() => new Hide();
}

public sealed class ToggleVisiblilty : ActionInstant
{
    public override void DoAction()
    {
        if (GetTarget()!.Get<Renderer>() is { } renderer)
            renderer.Enabled = !renderer.Enabled;
    }

    /// <summary>
    /// A second toggle undoes the first, so the action is its own reverse.
    /// </summary>
    public override Action Reverse() => new ToggleVisiblilty();
    public override Action Clone() => new ToggleVisiblilty();
}

/// <summary>Destroys the target.</summary>
public sealed class RemoveSelf : ActionInstant
{
    public override void DoAction() => GetTarget()!.Destroy();
    public override Action Reverse() => new RemoveSelf();
    public override Action Clone() => new RemoveSelf();
}
