namespace Lirra.Runtime;

/// <summary>Switches an object on, or off, as long as the clip runs.</summary>
public sealed class Activation : TimelineClip
{
    public bool active = true;

    bool before;

    protected override void Begin()
    {
        before = Target!.IsActive;
        Target.IsActive = active;
    }

    protected override void End(bool cut) => Target?.IsActive = before;
}
