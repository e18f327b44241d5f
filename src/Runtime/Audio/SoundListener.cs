namespace Lirra.Runtime;

/// <summary>From where the player hears the speakers that have a reach. The one that became active last counts.</summary>
public sealed class SoundListener : Component
{
    static readonly List<SoundListener> active = [];

    /// <summary>Null when nobody hears from anywhere: then all speakers are near.</summary>
    internal static SoundListener? Current => active.Count > 0 ? active[^1] : null;

    protected override void OnEnable() => active.Add(this);
    protected override void OnDisable() => active.Remove(this);
}
