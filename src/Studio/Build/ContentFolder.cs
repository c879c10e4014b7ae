using System.Xml;
using System.Xml.Linq;

namespace Kestrin.Studio;

/// <summary>The authored content. All paths are relative to its root and use '/'.</summary>
public sealed class ContentFolder(string root)
{
    public string Root { get; } = Path.GetFullPath(root);

    public string FullPath(string file) => Path.Combine(Root, file);

    public bool Has(string file) => File.Exists(FullPath(file));

    /// <summary>Files of a folder in a fixed order, e.g. Files("figures", "*.xml"); none when there is no such folder.</summary>
    public string[] Files(string folder, string pattern, bool deep = false)
    {
        if (!Directory.Exists(FullPath(folder)))
            return [];
        var depth = deep ? SearchOption.AllDirectories : SearchOption.TopDirectoryOnly;
        var files = Directory
            .GetFiles(FullPath(folder), pattern, depth)
            .Select(f => Path.GetRelativePath(Root, f).Replace('\\', '/'))
            .ToArray();
        Array.Sort(files, StringComparer.Ordinal);
        return files;
    }

    public string Text(string file) => File.ReadAllText(FullPath(file));

    /// <summary>An XML file whose elements know their lines (see <see cref="LineOf"/>).</summary>
    public XElement Xml(string file)
    {
        try
        {
            return XElement.Load(FullPath(file), LoadOptions.SetLineInfo);
        }
        catch (XmlException e)
        {
            throw new ContentException(new(file, e.LineNumber, e.Message), e);
        }
    }

    public static int LineOf(XObject part) => part is IXmlLineInfo info && info.HasLineInfo() ? info.LineNumber : 0;
}
