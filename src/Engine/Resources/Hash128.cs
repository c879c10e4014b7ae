using System.Buffers.Binary;
using System.Security.Cryptography;

namespace Kestrin.Engine;

/// <summary>Tells one content from another; written as 32 digits.</summary>
public readonly record struct Hash128(UInt128 Value)
{
    public static Hash128 Of(ReadOnlySpan<byte> content) => new(BinaryPrimitives.ReadUInt128BigEndian(SHA256.HashData(content)));

    public static Hash128 Of(Stream content) => new(BinaryPrimitives.ReadUInt128BigEndian(SHA256.HashData(content)));

    /// <summary>All zero for a text that is no hash.</summary>
    public static Hash128 Parse(string? text) =>
        text?.Length == 32 && UInt128.TryParse(text, System.Globalization.NumberStyles.AllowHexSpecifier, null, out var value)
            ? new(value)
            : default;

    public override string ToString() => Value.ToString("x32");
}
