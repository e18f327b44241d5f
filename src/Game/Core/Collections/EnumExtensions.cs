namespace Lirra.Game;

public static class EnumExtensions
{
    /// <summary>The declared values, without 0, of which all bits are set.</summary>
    public static IEnumerable<T> GetFlags<T>(this T e) where T : struct, Enum
        => Enum.GetValues<T>().Where(value => Convert.ToInt32(value) != 0 && e.HasFlag(value));
}
