namespace Lirra.Game;

/// <summary>A number that never stands plainly in memory. Saved profiles hold the masked value, so the mask is part of their format.</summary>
public sealed class ProtectedInt
{
    const int Mask = 0x5A3C96E1;

    internal int _value;

    public ProtectedInt(int value = 0) => Value = value;

    public int Value
    {
        get => _value ^ Mask;
        set => _value = value ^ Mask;
    }

    public override string ToString() => Value.ToString();
}
