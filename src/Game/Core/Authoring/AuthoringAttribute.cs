/*
 * Attributes that hold the rule for an authored setting and test a value against it. Complain gets
 * the record that owns the setting and the value, and returns null or the end of a sentence that
 * begins with the setting's name. Rules that depend on another setting of the record read it
 * through Sibling, which looks the member up by name in AuthoringRules. RangeAttribute builds on
 * ShowWhenAttribute, so its limits are only enforced while its condition holds.
 */
namespace Lirra.Game;

/// <summary>Says what an authored setting may be. <see cref="AuthoringRules"/> finds templates and scenes that don't keep to it.</summary>
[AttributeUsage(AttributeTargets.Field | AttributeTargets.Property)]
public abstract class AuthoringAttribute : Attribute
{
    /// <param name="owner">has the setting</param>
    /// <returns>what is wrong with the value, to follow its name; none when it may stand</returns>
    internal virtual string? Complain(object owner, object? value) => null;

    /// <summary>The value of a setting beside the annotated one.</summary>
    protected static object? Sibling(object owner, string name)
        => AuthoringRules.Members(owner.GetType()).Find(member => member.Name == name)?.Get(owner);
}

/// <summary>Another name for the setting in complaints.</summary>
public sealed class CaptionAttribute(string caption) : AuthoringAttribute
{
    /// <summary>
    /// Only a label: Complain is not overridden, so the inherited one accepts whatever value the
    /// setting has.
    /// </summary>
    public string caption { get; set; } = caption;
}

/// <summary>Any of an enumeration's values may be joined.</summary>
public sealed class EnumFlagsAttribute : AuthoringAttribute
{
    internal override string? Complain(object owner, object? value)
    {
        // Joins the bits of all defined values, then looks for bits outside them. With values 1, 2
        // and 4 the mask is 7: 5 passes, 8 is reported, and 0 passes even if no value is defined
        // as 0. The value must be an enumeration's and not null, since its type supplies the list.
        var all = 0L;
        foreach (var one in Enum.GetValues(value!.GetType()))
            all |= Convert.ToInt64(one);
        return (Convert.ToInt64(value) & ~all) == 0 ? null : $"is {value}, which has unknown flags";
    }
}

/// <summary>The setting only counts while another one of the same record compares as stated.</summary>
public class ShowWhenAttribute : AuthoringAttribute
{
    public enum Condition { Equals = 0, NotEquals = 1, Greater = 2, Less = 3 }

    /// <summary>Which of the values below counts.</summary>
    public enum Type { None = 0, Boolean = 1, Float = 2, Integer = 3, Object = 4, String = 5 }

    /// <summary>
    /// Has to match the member's name exactly. If none is found, Sibling gives null, which counts
    /// as 0 in number comparisons.
    /// </summary>
    public string propertyName { get; set; } = "";
    public string propertyCaption { get; set; } = "";
    public Condition condition { get; set; }
    /// <summary>
    /// Chooses which of the value fields Value returns. The constructors that take a value set both
    /// together; whoever sets one by hand must set the other too.
    /// </summary>
    public Type type { get; set; }
    public bool boolValue { get; set; }
    public float floatValue { get; set; }
    public int intValue { get; set; }
    public object? objectValue { get; set; }
    public string stringValue { get; set; } = "";

    /// <summary>
    /// Leaves type at None, so Holds is true for any record. A RangeAttribute without a condition
    /// relies on this to enforce its limits unconditionally.
    /// </summary>
    public ShowWhenAttribute() { }

    /// <summary>While the other one is true.</summary>
    public ShowWhenAttribute(string propertyName) : this(propertyName, Condition.Equals, true) { }

    public ShowWhenAttribute(string propertyName, string propertyCaption) : this(propertyName, propertyCaption, Condition.Equals, true) { }

    public ShowWhenAttribute(string propertyName, string propertyCaption, Condition cond, object value) : this(propertyName, cond, value)
        => this.propertyCaption = propertyCaption;

    /// <param name="value">a truth, a number, a text; an enumeration's value counts as its number</param>
    public ShowWhenAttribute(string propertyName, Condition cond, object value)
    {
        (this.propertyName, condition) = (propertyName, cond);
        switch (value)
        {
            case bool truth: (type, boolValue) = (Type.Boolean, truth); break;
            case float number: (type, floatValue) = (Type.Float, number); break;
            case int number: (type, intValue) = (Type.Integer, number); break;
            // Stored as an integer because Number also turns the sibling's enumeration value into
            // its number, so the two can be compared.
            case Enum one: (type, intValue) = (Type.Integer, Convert.ToInt32(one)); break;
            case string text: (type, stringValue) = (Type.String, text); break;
            // Null and types such as long or double land here. They are then compared with Equals,
            // which also wants the same type: an int 3 doesn't equal a long 3.
            default: (type, objectValue) = (Type.Object, value); break;
        }
    }

    /// <summary>
    /// Complains only about a value that was set in vain: the condition fails and the value differs
    /// from the default. If the default is 0 and the condition fails, 0 passes and 5 is reported.
    /// </summary>
    internal override string? Complain(object owner, object? value)
        => Holds(owner) || Equals(value, AuthoringRules.DefaultOf(owner.GetType(), this)) ? null
            : $"is {value}, which counts for nothing while {propertyName} is {Sibling(owner, propertyName)}";

    /// <summary>Whether the setting counts in this record.</summary>
    public bool Holds(object owner)
    {
        if (type == Type.None)
            return true;
        var now = Sibling(owner, propertyName);
        // Equals and NotEquals share the last arm: the result of the comparison must match whether
        // equality was asked for. With 3 on both sides, NotEquals gives true == false, so the
        // setting doesn't count. Greater and Less go through Number whatever the type is.
        return condition switch
        {
            Condition.Greater => Number(now) > Number(Value),
            Condition.Less => Number(now) < Number(Value),
            _ => (type is Type.Float or Type.Integer ? Number(now) == Number(Value) : Equals(now, Value)) == (condition == Condition.Equals),
        };
    }

    object? Value => type switch
    {
        Type.Boolean => boolValue,
        Type.Float => floatValue,
        Type.Integer => intValue,
        Type.String => stringValue,
        _ => objectValue,
    };

    static double Number(object? value) => value is IConvertible and not string ? Convert.ToDouble(value) : 0;
}

/// <summary>A number between two others, both allowed. It may also say when the number counts.</summary>
public sealed class RangeAttribute : ShowWhenAttribute
{
    /// <summary>
    /// Complain tests against this float pair, which the constructors for whole numbers fill as
    /// well; iMin and iMax stay 0 when the limits were given as floats.
    /// </summary>
    public float fMin { get; }
    public float fMax { get; }
    public int iMin { get; }
    public int iMax { get; }

    public RangeAttribute(float min, float max) => (fMin, fMax) = (min, max);
    public RangeAttribute(float min, float max, string propertyName) : base(propertyName) => (fMin, fMax) = (min, max);
    public RangeAttribute(float min, float max, string propertyName, Condition cond, object value) : base(propertyName, cond, value) => (fMin, fMax) = (min, max);
    public RangeAttribute(float min, float max, string propertyName, string caption) : base(propertyName, caption) => (fMin, fMax) = (min, max);
    public RangeAttribute(float min, float max, string propertyName, string caption, Condition cond, object value) : base(propertyName, caption, cond, value)
        => (fMin, fMax) = (min, max);

    /// <summary>
    /// The cast selects the constructor that takes floats. With two ints the call would resolve to
    /// this same constructor.
    /// </summary>
    public RangeAttribute(int min, int max) : this((float)min, max) => (iMin, iMax) = (min, max);
    public RangeAttribute(int min, int max, string propertyName) : this((float)min, max, propertyName) => (iMin, iMax) = (min, max);
    public RangeAttribute(int min, int max, string propertyName, Condition cond, object value) : this((float)min, max, propertyName, cond, value) => (iMin, iMax) = (min, max);
    public RangeAttribute(int min, int max, string propertyName, string caption) : this((float)min, max, propertyName, caption) => (iMin, iMax) = (min, max);
    public RangeAttribute(int min, int max, string propertyName, string caption, Condition cond, object value) : this((float)min, max, propertyName, caption, cond, value)
        => (iMin, iMax) = (min, max);

    /// <summary>
    /// The pattern with var always matches and merely names the number. Take limits 0 to 1 and a
    /// value of 2: while the condition holds, the limits are reported; while it doesn't, the base
    /// decides and reports 2 as counting for nothing, unless 2 is the default. A null value is
    /// tested as 0.
    /// </summary>
    internal override string? Complain(object owner, object? value)
        => Convert.ToSingle(value) is var number && (!Holds(owner) || number >= fMin && number <= fMax) ? base.Complain(owner, value)
            : $"is {value}, not between {fMin} and {fMax}";
}

/// <summary>Two numbers, the lower first, within limits.</summary>
public sealed class MinMaxAttribute(int min, int max) : AuthoringAttribute
{
    public float MinLimit { get; set; } = min;
    public float MaxLimit { get; set; } = max;
    public bool ShowEditRange { get; set; }
    public bool ShowDebugValues { get; set; }

    /// <summary>
    /// Equal numbers pass: within 0 to 10, (3, 3) is accepted and (5, 2) is not. Anything other
    /// than a Vector2, null included, is reported.
    /// </summary>
    internal override string? Complain(object owner, object? value)
        => value is Vector2 pair && pair.X >= MinLimit && pair.X <= pair.Y && pair.Y <= MaxLimit ? null
            : $"is {value}, not a lower and an upper number from {MinLimit} to {MaxLimit}";
}

/// <summary>The name of a clip or animation that the setting beside it can play.</summary>
public sealed class AnimationsListAttribute(string animationFieldName) : AuthoringAttribute
{
    public string animationFieldName { get; } = animationFieldName;

    internal override string? Complain(object owner, object? value)
    {
        // An empty name, or a sibling that is null or not found, leaves nothing to compare.
        if (value is not string { Length: > 0 } name || Sibling(owner, animationFieldName) is not { } source)
            return null;
        // The sibling may be the player itself, or a component or object that has one.
        var player = source as ClipPlayer ?? (source as Component)?.Get<ClipPlayer>() ?? (source as GameObject)?.Get<ClipPlayer>();
        var figure = source as ISkeletonView;
        // Also passes when there is neither a player nor skeleton data, as the name can't be
        // looked up then. A complaint needs at least one of the two, and none that knows the name.
        return player?.Has(name) == true || figure?.Data?.FindAnimation(name) != null || player == null && figure?.Data == null ? null
            : $"is '{name}', which {animationFieldName} can't play";
    }
}

/// <summary>The name of a template, or several.</summary>
public sealed class TemplateNameAttribute : AuthoringAttribute
{
    /// <summary>
    /// A single name is wrapped in an array so that both forms take the same path. Empty names are
    /// skipped, and only the first missing template is reported.
    /// </summary>
    internal override string? Complain(object owner, object? value)
        => Array.Find(value as string[] ?? [value as string ?? ""], static name => name != "" && !Assets.HasTemplate(name)) is { } wrong
            ? $"is '{wrong}', and there is no such template" : null;
}

public enum SoundType { SoundEffect = 0, Music = 1 }

/// <summary>The name of a sound or of a tune.</summary>
public sealed class SoundListAttribute(SoundType type) : AuthoringAttribute
{
    public SoundType Type => type;

    /// <summary>
    /// The type only picks the word in the complaint; tunes and effects are looked up the same way.
    /// An empty name passes as no sound chosen.
    /// </summary>
    internal override string? Complain(object owner, object? value)
        => value is not string { Length: > 0 } name || SoundClip.Exists(name) ? null : $"is '{name}', and there is no such {(type == SoundType.Music ? "tune" : "sound")}";
}
