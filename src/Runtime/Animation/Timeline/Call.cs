/*
 * Invokes the authored call on the clip's target as the clip begins; without a target nothing
 * happens.
 */
namespace Lirra.Runtime;

/// <summary>Calls a method, written "Component.Method(argument)".</summary>
public sealed class Call : TimelineClip
{
    [Authored] ClipCall method = null!;

    protected override void Begin()
    {
        if (Target is { } target)
            method.On(target);
    }
}
