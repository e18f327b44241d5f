/*
 * Writes a clip's keyed values into one member of a component. Of finds component and member and
 * picks the writer: Moved blends between keys for float, Color and Vector2, Switched jumps from
 * value to value for other types. Both parse all key texts when they are built, so Apply only
 * looks up the key in force with Before and writes.
 */
using System.Reflection;

namespace Lirra.Runtime;

/// <summary>One member of one live component that a clip changes.</summary>
abstract class BoundMember
{
    public abstract void Apply(float time);

    public static BoundMember Of(GameObject at, MemberTrack track)
    {
        // The track may name a base class: each component's types are tried from its own up to,
        // but not including, Entity. The first component that fits is taken.
        foreach (var component in at.Components)
            for (var type = component.GetType(); type != typeof(Entity); type = type!.BaseType)
                if (type!.Name == track.Component)
                {
                    var member = Copying.FindMember(component.GetType(), track.Member, track.Source);
                    if (member.Type == typeof(float))
                        return new Moved<float>(component, member, track, static (a, b, t) => a + (b - a) * t);
                    if (member.Type == typeof(Color))
                        return new Moved<Color>(component, member, track, Color.Lerp);
                    if (member.Type == typeof(Vector2))
                        return new Moved<Vector2>(component, member, track, Vector2.Lerp);
                    return new Switched(component, member, track);
                }
        throw new AssetException(track.Source, $"{at} has no {track.Component}");
    }

    /// <summary>
    /// Index of the last key at or before the time, or 0 before the first key. The small tolerance
    /// lets a key count when summed frame times fall just short of it: with keys at 0 and 0.5,
    /// 0.499995 already gives 1.
    /// </summary>
    static int Before((float Time, string Text)[] values, float time)
    {
        var at = 0;
        while (at + 1 < values.Length && values[at + 1].Time <= time + 1e-5f)
            at++;
        return at;
    }

    sealed class Switched(Component target, AuthoredMember member, MemberTrack track) : BoundMember
    {
        readonly object?[] values = [.. track.Values.Select(value => AuthoredText.Parse(member.Type, value.Text, track.Source))];
        int shown = -1;

        public override void Apply(float time)
        {
            var at = Before(track.Values, time);
            // Writes again under the same key if something else has changed the member meanwhile.
            // As shown starts at -1, the first Apply writes in any case.
            if (at == shown && Equals(member.Get(target), values[at]))
                return;
            shown = at;
            member.Set(target, values[at]);
        }
    }

    sealed class Moved<T>(Component target, AuthoredMember member, MemberTrack track, Func<T, T, float, T> between) : BoundMember where T : struct
    {
        readonly T[] values = [.. track.Values.Select(value => (T)AuthoredText.Parse(typeof(T), value.Text, track.Source)!)];
        readonly Action<Component, T> set = Setter<T>(member);

        public override void Apply(float time)
        {
            var at = Before(track.Values, time);
            var value = values[at];
            if (at + 1 < values.Length)
            {
                var (from, to) = (track.Values[at].Time, track.Values[at + 1].Time);
                // Before the first key, or within the tolerance of Before, the fraction is below
                // 0; the clamp then holds the earlier value.
                var t = Math.Clamp((time - from) / (to - from), 0, 1);
                value = between(value, values[at + 1], Tween.Soft(t));
            }
            set(target, value);
        }
    }

    /// <summary>Compiles nothing: a window that moves in for the first time would come late.</summary>
    static Action<Component, T> Setter<T>(AuthoredMember member) where T : struct
        => member.Member is PropertyInfo { SetMethod: { } method }
            ? (Action<Component, T>)typeof(BoundMember).GetMethod(nameof(Bind), BindingFlags.Static | BindingFlags.NonPublic)!
                .MakeGenericMethod(method.DeclaringType!, typeof(T)).Invoke(null, [method])!
            : (target, value) => member.Set(target, value);

    /// <summary>
    /// Setter calls this by reflection, once per writer. The typed delegate then sets the property
    /// without boxing the value each frame.
    /// </summary>
    static Action<Component, T> Bind<TOwner, T>(MethodInfo method) where TOwner : Component
    {
        var set = method.CreateDelegate<Action<TOwner, T>>();
        return (target, value) => set((TOwner)target, value);
    }
}
