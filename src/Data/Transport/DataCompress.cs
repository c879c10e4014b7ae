using ICSharpCode.SharpZipLib.BZip2;

namespace Kestrin.Data;

/// <summary>Packs and unpacks BZip2. A given stream is read to its end and stays open; the result stands at its beginning.</summary>
public static class DataCompress
{
    /// <summary>Blocks of 300,000 bytes.</summary>
    const int Level = 3;

    public static byte[] Compress(byte[] data) => Compress(new MemoryStream(data)).ToArray();

    public static byte[] Decompress(byte[] packed) => Decompress(new MemoryStream(packed)).ToArray();

    public static MemoryStream Compress(Stream data)
    {
        var packed = new MemoryStream();
        BZip2.Compress(data, packed, isStreamOwner: false, Level);
        packed.Position = 0;
        return packed;
    }

    public static MemoryStream Decompress(Stream packed)
    {
        var data = new MemoryStream();
        BZip2.Decompress(packed, data, isStreamOwner: false);
        data.Position = 0;
        return data;
    }
}
