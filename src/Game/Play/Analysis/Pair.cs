/*
 * Compares two names as an unordered pair, with both operators going through Equals.
 */
namespace Lirra.Game;

/// <summary>Two names of kinds of pieces; their order does not count.</summary>
public sealed class Pair(string a, string b) : IEquatable<Pair>
{
    public string a = a, b = b;

    public Pair() : this("", "") { }

    public bool Equals(Pair? other) => other is not null && (a == other.a && b == other.b || a == other.b && b == other.a);
    public override bool Equals(object? other) => Equals(other as Pair);
    /// <summary>
    /// A sum is the same in either order, so equal pairs get equal hashes; an overflow just wraps.
    /// </summary>
    public override int GetHashCode() => unchecked(a.GetHashCode() + b.GetHashCode());

    public static bool operator ==(Pair? one, Pair? other) => one is null ? other is null : one.Equals(other);
    public static bool operator !=(Pair? one, Pair? other) => !(one == other);
}
