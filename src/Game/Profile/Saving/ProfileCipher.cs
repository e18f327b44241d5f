using System.IO.Compression;
using System.Text;

namespace Lirra.Game;

/// <summary>
/// The bytes of a profile: a raw deflate stream, enciphered with the stream cipher of the ZIP format and nothing around it.
/// It hides the numbers from a text editor, no more.
/// </summary>
static class ProfileCipher
{
    /// <summary>No honest profile comes near it; damaged or hostile bytes may unpack to anything.</summary>
    public const int MostBytes = 16 << 20;

    static readonly uint[] crcTable = [.. Enumerable.Range(0, 256).Select(value =>
    {
        var crc = (uint)value;
        for (var bit = 0; bit < 8; bit++)
            crc = (crc & 1) != 0 ? crc >> 1 ^ 0xEDB88320 : crc >> 1;
        return crc;
    })];

    struct Keys
    {
        uint first = 0x12345678, second = 0x23456789, third = 0x34567890;

        public Keys(string password)
        {
            foreach (var value in Encoding.UTF8.GetBytes(password))
                Update(value);
        }

        public readonly byte Next
        {
            get
            {
                var mixed = (third | 2) & 0xFFFF;
                return (byte)(mixed * (mixed ^ 1) >> 8);
            }
        }

        public void Update(byte plain)
        {
            first = Crc(first, plain);
            second = (second + (first & 0xFF)) * 134775813 + 1;
            third = Crc(third, (byte)(second >> 24));
        }

        static uint Crc(uint crc, byte value) => crc >> 8 ^ crcTable[(byte)(crc ^ value)];
    }

    public static byte[] Pack(ReadOnlySpan<byte> plain)
    {
        using var packed = new MemoryStream();
        using (var deflate = new DeflateStream(packed, CompressionLevel.Fastest, leaveOpen: true))
            deflate.Write(plain);
        var bytes = packed.ToArray();
        var keys = new Keys(ProfileSettings.Password);
        foreach (ref var value in bytes.AsSpan())
        {
            var was = value;
            value ^= keys.Next;
            keys.Update(was);
        }
        return bytes;
    }

    /// <summary>Deciphers the bytes in place and returns what they unpack to.</summary>
    public static byte[] Unpack(byte[] bytes)
    {
        var keys = new Keys(ProfileSettings.Password);
        foreach (ref var value in bytes.AsSpan())
        {
            value ^= keys.Next;
            keys.Update(value);
        }
        using var deflate = new DeflateStream(new MemoryStream(bytes), CompressionMode.Decompress);
        using var plain = new MemoryStream();
        var part = new byte[16 << 10];
        while (deflate.Read(part) is var count and > 0)
        {
            if (plain.Length + count > MostBytes)
                throw new InvalidDataException($"more than {MostBytes} bytes");
            plain.Write(part, 0, count);
        }
        return plain.ToArray();
    }
}
