using System.Xml;
using System.Xml.Linq;

namespace Kestrin.Engine;

/// <summary>XML from files and servers: no document types, no outside files.</summary>
public static class XmlText
{
    static readonly XmlReaderSettings settings = new() { DtdProcessing = DtdProcessing.Prohibit, XmlResolver = null };

    /// <summary>Deciphering leaves zero bytes at the end, which are no XML.</summary>
    /// <exception cref="XmlException">It is not well-formed.</exception>
    public static XElement Read(byte[] bytes)
    {
        using var reader = XmlReader.Create(new MemoryStream(bytes, 0, bytes.AsSpan().TrimEnd((byte)0).Length), settings);
        return XElement.Load(reader, LoadOptions.SetLineInfo);
    }
}
