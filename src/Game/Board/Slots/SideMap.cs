namespace Lirra.Game;

/// <summary>One value for each direction, and one for <see cref="Side.Null"/>.</summary>
public sealed class SideMap<T>
{
    readonly T[] values = new T[9];

    public T this[Side side]
    {
        get => values[(int)side];
        set => values[(int)side] = value;
    }
}
