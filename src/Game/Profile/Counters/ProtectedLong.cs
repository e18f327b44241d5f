namespace Lirra.Game;

/// <summary>A number that never stands plainly in memory. Saved profiles hold the masked value, so the mask is part of their format.</summary>
public sealed class ProtectedLong
{
    const long Mask = 0x3D71_C58A_26F4_9B0E;

    internal long _value;

    public ProtectedLong(long value = 0) => Value = value;

    public long Value
    {
        get => _value ^ Mask;
        set => _value = value ^ Mask;
    }

    public override string ToString() => Value.ToString();
}
