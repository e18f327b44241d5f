namespace Lirra.Runtime;

/// <summary>
/// A named movement, written in assets/clips. Its tracks set the pose of objects, switch them on and off, change members of
/// components and call methods; objects are named by their path from the one that carries the player.
/// </summary>
public sealed partial class MotionClip
{
    MotionClip(string name, float length, bool loops, ClipTrack[] tracks, ClipCall[] calls)
        => (Name, Length, Loops, Tracks, Calls) = (name, length, loops, tracks, calls);

    public string Name { get; }

    /// <summary>Seconds.</summary>
    public float Length { get; }

    public bool Loops { get; }

    internal ClipTrack[] Tracks { get; }
    internal ClipCall[] Calls { get; }

    public override string ToString() => Name;
}

/// <summary>The numbers of a pose that clips move, by the letters that the files use.</summary>
enum PoseValue { X, Y, W, H, R, A, B }

/// <summary>What a clip does to one object.</summary>
sealed class ClipTrack
{
    /// <summary>Path from the player's object; none for the player's own target.</summary>
    public string? At;

    /// <summary>Writes the object's own place, scale and opacity instead of its pose, so that they stay after the clip.</summary>
    public bool Drives;

    /// <summary>By <see cref="PoseValue"/>; none where the clip leaves the value alone.</summary>
    public readonly Keys?[] Pose = new Keys?[7];

    /// <summary>Degrees by which the stretching is turned, for clips named after a side.</summary>
    public float Axis;

    public Keys? Active;
    public readonly List<MemberTrack> Members = [];
}

/// <summary>Values of one member of a component: moved for numbers and colours, switched for everything else.</summary>
sealed record MemberTrack(string Component, string Member, (float Time, string Text)[] Values, Markup Source);

/// <summary>A method that a clip calls when its time comes.</summary>
sealed record ClipCall(float Time, string? At, string Component, string Method, string Argument, Markup? Source)
{
    /// <summary>Reads "Component.Method(argument)".</summary>
    public static ClipCall Parse(string text)
    {
        var (dot, bracket) = (text.IndexOf('.'), text.IndexOf('('));
        return dot >= 1 && bracket >= dot && text.EndsWith(')')
            ? new(0, null, text[..dot], text[(dot + 1)..bracket], text[(bracket + 1)..^1], null)
            : throw new FormatException($"'{text}' is not a call: write Component.Method(argument)");
    }

    public void On(GameObject at)
    {
        foreach (var component in at.Components)
            if (component.GetType().Name == Component && Messages.Find(component.GetType(), Method) is { } method)
            {
                var parameters = method.GetParameters();
                var source = Source ?? new(Component, at.Path, 0);
                Messages.Call(component, Method, parameters.Length == 0 ? null : AuthoredText.Parse(parameters[0].ParameterType, Argument, source));
                return;
            }
        Log.Warning($"{(Source == null ? "" : $"{Source.File}({Source.Line}): ")}{at} has no {Component}.{Method}");
    }
}
