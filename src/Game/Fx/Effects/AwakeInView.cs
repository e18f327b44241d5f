namespace Lirra.Game;

/// <summary>
/// Lets what lies below it sleep while no camera sees its <see cref="BoxBounds2D"/>: a wide place full of smoke, lights and water costs
/// only what is on the screen.
/// </summary>
public sealed class AwakeInView : Component
{
    BoxBounds2D box = null!;
    bool isAwake = true;

    protected override void OnCreate() => box = Get<BoxBounds2D>()!;

    protected override void Step()
    {
        if (IsSeen(box.bounds) == isAwake)
            return;
        isAwake = !isAwake;
        foreach (var child in Object.Children)
            child.IsActive = isAwake;
    }

    bool IsSeen(Bounds bounds)
    {
        for (var i = 0; i < Camera.All.Count; i++)
            if ((Camera.All[i].Layers >> Object.Layer & 1) != 0 && Camera.All[i].Sees(bounds))
                return true;
        return false;
    }
}
