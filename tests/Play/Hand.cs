namespace Lirra.Tests.Play;

/// <summary>One finger: what it has begun takes a few frames.</summary>
public sealed class Hand
{
    readonly Queue<Action> steps = [];

    public static Vector2 PixelOf(Slot slot) => ControlAssistant.main.controlCamera!.ToScreen(slot.Object.Position);

    /// <returns>false when it was at rest</returns>
    public bool GoOn()
    {
        if (!steps.TryDequeue(out var next))
            return false;
        next();
        return true;
    }

    public void Tap(Vector2 at)
    {
        steps.Enqueue(() => Injected.Press(at));
        steps.Enqueue(() => Injected.Release());
    }

    public void Swipe(Vector2 from, Vector2 to)
    {
        steps.Enqueue(() => Injected.Press(from));
        steps.Enqueue(() => Injected.Move(Vector2.Lerp(from, to, .8f)));
        steps.Enqueue(() => Injected.Release());
    }
}
