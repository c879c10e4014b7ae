using System.Globalization;
using System.Reflection;
using System.Text.Json;
using System.Xml;
using System.Xml.Linq;

namespace Kestrin.Data;

/// <summary>
/// Reads an animation set that a person has written, as XML or JSON. An unknown kind of notify or attribute, or a value that
/// doesn't fit, throws a <see cref="FormatException"/> with its line.
/// </summary>
public static class AnimSetText
{
    static readonly HashSet<string> structure = ["Count", "NotifyType", "AnimNotifyList", "NotifyList"];

    public static AnimSetData FromXml(XElement set)
    {
        var result = new AnimSetData();
        foreach (var action in set.Elements("AnimSequenceList").Elements("AnimSequence"))
        {
            var sequence = new AnimSetSequenceData();
            Fill(sequence, action);
            foreach (var element in action.Elements().Take(1).Elements("Notify"))
            {
                var kind = (string?)element.Attribute("NotifyType") ?? "";
                var notify = NotifyKinds.Create(kind) ?? throw Wrong(element, $"There is no notify '{kind}'.");
                Fill(notify, element);
                sequence.notifyList.Add(notify);
            }
            result.sequenceDataList.Add(sequence);
        }
        foreach (var resource in set.Elements("PreLoad").Elements("Resource"))
            result.resourceDataList.Add(
                new()
                {
                    resourceType = (string?)resource.Attribute("Type") ?? "",
                    resourcePath = (string?)resource.Attribute("Path") ?? "",
                }
            );
        result.resourceCount = result.resourceDataList.Count;
        result.count = result.sequenceDataList.Count;
        return result;
    }

    /// <summary>The same names in objects: a value is an attribute, an object an element, and lists stand under their items' name.</summary>
    public static AnimSetData FromJson(string text)
    {
        using var document = JsonDocument.Parse(text);
        return FromXml(ToElement("AnimSet", document.RootElement.GetProperty("AnimSet")));
    }

    static XElement ToElement(string name, JsonElement value) =>
        new(
            name,
            value
                .EnumerateObject()
                .Select(
                    object? (member) =>
                        member.Value.ValueKind switch
                        {
                            JsonValueKind.Object => ToElement(member.Name, member.Value),
                            JsonValueKind.Array => member
                                .Value.EnumerateArray()
                                .Select(item => ToElement(ItemName(member.Name), item)),
                            JsonValueKind.Null => null,
                            _ => new XAttribute(member.Name, member.Value.ToString()),
                        }
                )
        );

    static string ItemName(string list) =>
        list switch
        {
            "NotifyList" => "Notify",
            "ResourceList" => "Resource",
            _ => list,
        };

    static void Fill(object record, XElement element)
    {
        var known = new HashSet<string>(structure);
        foreach (var field in record.GetType().GetFields())
        {
            var (text, name) = Find(field, element);
            known.Add(name);
            if (text != null)
                field.SetValue(record, Parse(field, text));
        }
        foreach (var name in element.Attributes().Select(a => a.Name).Concat(element.Elements().Select(e => e.Name)))
            if (!known.Contains(name.LocalName))
                throw Wrong(element, $"{record.GetType().Name} has no '{name}'.");
    }

    static (XAttribute? Text, string Name) Find(FieldInfo field, XElement element)
    {
        if (field.GetCustomAttribute<InElementAttribute>()?.Element is { } child)
            return (element.Element(child)?.Attribute(field.Name[^1..].ToLowerInvariant()), child);
        var name =
            field.GetCustomAttribute<TextNameAttribute>()?.Name
            ?? (
                field.GetCustomAttribute<AssetAttribute>() != null && field.Name.EndsWith("Name") ? field.Name[..^4] : field.Name
            );
        // The fields that all notifies and actions share begin with a capital in text, though not all of them.
        var attribute = element.Attribute(name) ?? element.Attribute(char.ToUpperInvariant(name[0]) + name[1..]);
        return (attribute, attribute?.Name.LocalName ?? name);
    }

    static object Parse(FieldInfo field, XAttribute attribute)
    {
        var text = attribute.Value;
        var type = field.FieldType;
        var names = field.GetCustomAttribute<NamedAttribute>()?.Type ?? (type.IsEnum ? type : null);
        try
        {
            if (names != null)
                return type.IsEnum ? Enum.Parse(names, text) : (int)Enum.Parse(names, text);
            if (type == typeof(string))
                return text;
            if (type == typeof(bool))
                return bool.Parse(text);
            if (type == typeof(int))
                return int.Parse(text, CultureInfo.InvariantCulture);
            return float.Parse(text, CultureInfo.InvariantCulture);
        }
        catch (Exception e) when (e is FormatException or ArgumentException or OverflowException)
        {
            throw Wrong(attribute, $"{attribute.Name} can't be '{text}'.");
        }
    }

    static FormatException Wrong(IXmlLineInfo place, string reason) =>
        new(place.HasLineInfo() ? $"line {place.LineNumber}: {reason}" : reason);
}
