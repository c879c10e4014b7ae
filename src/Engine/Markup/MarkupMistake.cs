/*
 * Ties a reason to a file and line, printed as "file:line: reason"; the line is 0 when the XML
 * node carries no line information.
 */
using System.Xml;
using System.Xml.Linq;

namespace Kestrin.Engine;

/// <summary>Something wrong in a scene or template file.</summary>
public sealed record MarkupMistake(string File, int Line, string Reason)
{
    internal MarkupMistake(string file, XObject at, string reason)
        : this(file, at is IXmlLineInfo info && info.HasLineInfo() ? info.LineNumber : 0, reason) { }

    public override string ToString() => $"{File}:{Line}: {Reason}";
}
