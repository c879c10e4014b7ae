using System.Globalization;
using System.Reflection;
using System.Text;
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
    const string Action = "AnimSequence";

    static readonly HashSet<string> structure = ["Count", "NotifyType", "AnimNotifyList", "NotifyList"];

    /// <inheritdoc cref="ReadNotifies"/>
    public static AnimSetData FromXml(XElement set, Action<string>? unknownKind = null)
    {
        var result = new AnimSetData();
        foreach (var element in ActionsOf(set))
        {
            var action = ReadAction(element);
            action.notifyList = ReadNotifies(element, unknownKind);
            result.sequenceDataList.Add(action);
        }
        result.resourceDataList = ReadResources(set);
        result.resourceCount = result.resourceDataList.Count;
        result.count = result.sequenceDataList.Count;
        return result;
    }

    public static IEnumerable<XElement> ActionsOf(XElement set) => set.Elements("AnimSequenceList").Elements(Action);

    public static IEnumerable<XElement> NotifiesOf(XElement action) => action.Elements().Take(1).Elements("Notify");

    /// <summary>The action's own values, without its notifies.</summary>
    public static AnimSetSequenceData ReadAction(XElement element)
    {
        var action = new AnimSetSequenceData();
        action.Load(element);
        return action;
    }

    /// <summary>What is to be loaded before the set plays.</summary>
    public static List<AnimSetResourceData> ReadResources(XElement set) =>
        [
            .. set.Elements("PreLoad")
                .Elements("Resource")
                .Select(resource => new AnimSetResourceData
                {
                    resourceType = (string?)resource.Attribute("Type") ?? "",
                    resourcePath = (string?)resource.Attribute("Path") ?? "",
                }),
        ];

    /// <param name="unknownKind">Is told of a kind that doesn't exist, which is then left out. Without it that throws.</param>
    public static List<AnimSetNotifyData> ReadNotifies(XElement action, Action<string>? unknownKind = null)
    {
        var notifies = new List<AnimSetNotifyData>();
        foreach (var element in NotifiesOf(action))
        {
            var kind = (string?)element.Attribute("NotifyType") ?? "";
            if (NotifyKinds.Create(kind) is { } notify)
            {
                notify.LoadValueFromXML(element);
                notifies.Add(notify);
            }
            else if (unknownKind != null)
                unknownKind(kind);
            else
                throw Wrong(element, $"There is no notify '{kind}'.");
        }
        return notifies;
    }

    /// <summary>The same names in objects: a value is an attribute, an object an element, and lists stand under their items' name.</summary>
    /// <param name="mistake">Why the text ends too early. The result then holds the actions that were whole.</param>
    public static XElement JsonAsXml(string text, out JsonException? mistake)
    {
        var document = new XElement("Document");
        var reader = new Utf8JsonReader(Encoding.UTF8.GetBytes(text));
        mistake = null;
        try
        {
            reader.Read();
            ReadMembers(ref reader, document);
            if (document.Element("AnimSet") == null)
                throw new JsonException("There is no 'AnimSet'.");
        }
        catch (Exception e) when (e is JsonException or XmlException or ArgumentException)
        {
            mistake = e as JsonException ?? new JsonException(e.Message);
        }
        return document.Element("AnimSet") ?? new XElement("AnimSet");
    }

    /// <summary>An action's object that stands alone.</summary>
    public static XElement JsonActionAsXml(string text)
    {
        var action = new XElement(Action);
        var reader = new Utf8JsonReader(Encoding.UTF8.GetBytes(text));
        reader.Read();
        ReadMembers(ref reader, action);
        return action;
    }

    static void ReadMembers(ref Utf8JsonReader reader, XElement parent)
    {
        while (reader.Read() && reader.TokenType == JsonTokenType.PropertyName)
        {
            var name = reader.GetString()!;
            reader.Read();
            ReadValue(ref reader, parent, name);
        }
    }

    static void ReadValue(ref Utf8JsonReader reader, XElement parent, string name)
    {
        switch (reader.TokenType)
        {
            case JsonTokenType.StartObject when name == Action:
                // An action counts only once it is whole.
                var action = new XElement(name);
                ReadMembers(ref reader, action);
                parent.Add(action);
                break;
            case JsonTokenType.StartObject:
                var element = new XElement(name);
                parent.Add(element);
                ReadMembers(ref reader, element);
                break;
            case JsonTokenType.StartArray:
                while (reader.Read() && reader.TokenType != JsonTokenType.EndArray)
                    ReadValue(ref reader, parent, ItemName(name));
                break;
            case JsonTokenType.String:
                parent.SetAttributeValue(name, reader.GetString());
                break;
            case not JsonTokenType.Null:
                parent.SetAttributeValue(name, Encoding.UTF8.GetString(reader.ValueSpan));
                break;
        }
    }

    static string ItemName(string list) =>
        list switch
        {
            "NotifyList" => "Notify",
            "ResourceList" => "Resource",
            _ => list,
        };

    /// <summary>Sets the record's fields from the attributes and elements of their names.</summary>
    internal static void Fill(object record, XElement element)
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

    static MistakeException Wrong(IXmlLineInfo place, string reason) => new(place.LineNumber, reason);

    /// <param name="line">0 in a text that was read without its lines.</param>
    public sealed class MistakeException(int line, string reason) : FormatException(line > 0 ? $"line {line}: {reason}" : reason)
    {
        public int Line => line;
        public string Reason => reason;
    }
}
