namespace Lirra.Runtime;

/// <summary>Something authored is wrong: the message names file and line and says what is allowed.</summary>
public sealed class AssetException(string file, int line, string problem) : Exception($"{file}({line}): {problem}")
{
    public AssetException(Markup at, string problem) : this(at.File, at.Line, problem) { }
}
