/*
 * Parses attribute text into a value for a field, choosing the parser by the field's type. Read is
 * the centre: lists are split and each part goes back through Read, while single values go to a
 * parser for flags, enums, numbers, words or references. Text that starts with '#' is looked up in
 * the MarkupScope at the moment of reading, so an object must have its id in the scope before
 * anything that refers to it is read. Handlers and readings go a step further and bind to a method
 * or member of the object found.
 */
using System.Collections;
using System.Globalization;
using System.Numerics;

namespace Kestrin.Engine;

/// <summary>
/// Turns the text of an attribute into the value that a field takes. What is wrong is thrown as a
/// <see cref="FormatException"/>, whose text the reader of the file sees beside the line.
/// </summary>
static class MarkupValues
{
    /// <summary>Where things lie whose path needs no folder: "kit" is the atlas "atlas/kit".</summary>
    static readonly Dictionary<Type, string> homes = new() { [typeof(Atlas)] = "atlas/", [typeof(Picture)] = "textures/" };

    /// <summary>Values that are written in several words, so ';' stands between those of a list.</summary>
    static readonly Dictionary<Type, Func<string, MarkupScope, object?>> ofWords = new()
    {
        [typeof(Vector2)] = (text, _) => new Vector2(Numbers(text, 2)),
        [typeof(Vector3)] = (text, _) => new Vector3(Numbers(text, 3)),
        [typeof(Vector4)] = (text, _) => new Vector4(Numbers(text, 4)),
        [typeof(Quaternion)] = (text, _) => Angles.Turn(new Vector3(Numbers(text, 3))),
        [typeof(Curve)] = (text, _) => ReadCurve(text),
        [typeof(EventList)] = (text, scope) =>
            new EventList { Handlers = [.. Split(text, ';').Select(part => ReadHandler(part, scope))] },
        [typeof(Handler)] = (text, scope) => text == "" ? null : ReadHandler(text, scope),
    };

    /// <summary>
    /// The order of the tests matters: strings, arrays and lists are classes too, so the test for
    /// classes, which reads a reference, has to come after them. The member name serves to
    /// recognise layer masks and is handed on to the items of a list.
    /// </summary>
    public static object? Read(string text, Type type, string member, MarkupScope scope)
    {
        // An "int?" is read as an int, so empty text is an error there and does not mean null.
        type = Nullable.GetUnderlyingType(type) ?? type;
        if (type == typeof(string))
            return SceneTexts.Now(text);
        // Comes before the trimming because spaces belong to the items of a list of strings.
        if (type.IsArray || IsList(type))
            return ReadMany(text, type, member, scope);
        text = text.Trim();
        if (type == typeof(bool))
            return ReadFlag(text);
        if (type.IsEnum)
            return ReadName(text, type);
        // Only text that is not a plain number is read as layers. With no layers named "5" or "6",
        // "5" is the finished mask 5 (bits 0 and 2), while "5|6" means layers 5 and 6 and gives 32
        // + 64 = 96.
        if (type == typeof(int) && member.EndsWith("Mask", StringComparison.Ordinal) && !IsNumber(text))
            return ReadMask(text);
        if (type.IsPrimitive || type == typeof(decimal))
            return ReadNumber(text, type);
        if (ofWords.TryGetValue(type, out var read))
            return read(text, scope);
        if (type == typeof(Color))
            return ReadColor(text);
        if (type == typeof(SpriteSource))
            return SpriteSource.Parse(text);
        if (type == typeof(Reading))
            return ReadReading(text, scope);
        if (type.IsClass || type.IsInterface)
            return ReadReference(text, type, scope);
        throw new FormatException($"a {type.Name} can't be written as text");
    }

    /// <summary>
    /// Matches List&lt;T&gt; itself; a class derived from it or an interface such as IList&lt;T&gt;
    /// falls through to the other cases of Read.
    /// </summary>
    public static bool IsList(Type type) => type.IsGenericType && type.GetGenericTypeDefinition() == typeof(List<>);

    /// <summary>
    /// Expects an array or a List&lt;T&gt;, so test with IsArray or IsList first.
    /// </summary>
    public static Type ItemOf(Type type) => type.IsArray ? type.GetElementType()! : type.GetGenericArguments()[0];

    /// <summary>An array or list of this type with these items.</summary>
    public static object Collect(Type type, IReadOnlyList<object?> items)
    {
        if (type.IsArray)
        {
            // The array is created with the real item type, as a field of type T[] would not
            // accept an object[].
            var array = Array.CreateInstance(ItemOf(type), items.Count);
            for (var i = 0; i < items.Count; i++)
                array.SetValue(items[i], i);
            return array;
        }
        var list = (IList)Activator.CreateInstance(type)!;
        foreach (var item in items)
            list.Add(item);
        return list;
    }

    static object ReadMany(string text, Type type, string member, MarkupScope scope)
    {
        // The separator depends on the item: '|' for strings, which keep their spaces and empty
        // parts, ';' for values of several words, white space for the rest. "1 2; 3" as a list of
        // Vector2 gives (1, 2) and (3, 3).
        var item = ItemOf(type);
        var parts =
            item == typeof(string)
                ? text == ""
                    ? []
                    : text.Split('|')
                : ofWords.ContainsKey(item)
                    ? Split(text, ';')
                    : text.Split((char[])[' ', '\t', '\r', '\n'], StringSplitOptions.RemoveEmptyEntries);
        var items = new List<object?>();
        // One part may add several items or none: "#lamp*" adds every object whose id begins with
        // "lamp", in the order FindAll yields them. A "-" holds a place with null, but only where
        // the item type can be null.
        foreach (var part in parts)
            if (part == "-" && !item.IsValueType)
                items.Add(null);
            else if (part.StartsWith('#') && part.EndsWith('*'))
                items.AddRange(scope.FindAll(part[1..^1]).Select(o => FitReference(o, item, part)));
            else
                items.Add(Read(part, item, member, scope));
        return Collect(type, items);
    }

    static string[] Split(string text, char at) =>
        text.Split(at, StringSplitOptions.RemoveEmptyEntries | StringSplitOptions.TrimEntries);

    static bool ReadFlag(string text) =>
        text.ToLowerInvariant() switch
        {
            "true" or "on" or "yes" => true,
            "false" or "off" or "no" => false,
            _ => throw new FormatException($"'{text}' is neither true nor false"),
        };

    static object ReadName(string text, Type type)
    {
        // Enum.TryParse joins flags that are separated by commas, so "Left|Top" is handed over as
        // "Left,Top".
        if (Enum.TryParse(type, text.Replace('|', ','), ignoreCase: true, out var value))
            return value;
        var names = Enum.GetNames(type);
        throw new FormatException($"'{text}' is no {type.Name}" + (names.Length <= 12 ? $": {string.Join(", ", names)}" : ""));
    }

    static bool IsNumber(string text) => int.TryParse(text, CultureInfo.InvariantCulture, out _);

    /// <summary>
    /// Sets one bit for each layer: layers 3 and 4 give 8 + 16 = 24. Empty text names no layer and
    /// gives 0.
    /// </summary>
    static int ReadMask(string text)
    {
        if (text == "Everything")
            return Layers.Everything;
        var mask = 0;
        foreach (var name in Split(text, '|'))
            mask |= 1 << ReadLayer(name);
        return mask;
    }

    /// <summary>
    /// A layer's name is tried before its number. Numbers stop at 31 because the result is used as
    /// a shift within a 32-bit mask.
    /// </summary>
    public static int ReadLayer(string name) =>
        Layers.Named(name) is >= 0 and var layer ? layer
        : int.TryParse(name, out var number) && number is >= 0 and < 32 ? number
        : throw new FormatException($"there is no layer '{name}'");

    static object ReadNumber(string text, Type type)
    {
        try
        {
            // Returns a box of exactly the requested type, which Numbers relies on when it casts
            // the result to float. A value out of range, such as 300 for a byte, becomes a
            // FormatException like any other bad text.
            return Convert.ChangeType(text, type, CultureInfo.InvariantCulture);
        }
        catch (Exception e) when (e is FormatException or OverflowException or InvalidCastException)
        {
            throw new FormatException(
                $"'{text}' is no {(type == typeof(float) || type == typeof(double) ? "number" : "whole number that fits")}"
            );
        }
    }

    /// <summary>One number alone stands for all of them.</summary>
    public static ReadOnlySpan<float> Numbers(string text, int count)
    {
        var parts = text.Split((char[])[' ', ',', '\n', '\t'], StringSplitOptions.RemoveEmptyEntries);
        var numbers = new float[count];
        // For a count of 3, "2" gives 2 2 2 and "1 2" gives 1 2 0. Empty text has no parts and is
        // refused, as is any other number of parts.
        if (parts.Length != 1 && parts.Length != count && !(count == 3 && parts.Length == 2))
            throw new FormatException($"'{text}' should be {count} numbers");
        for (var i = 0; i < count; i++)
            if (i < parts.Length || parts.Length == 1)
                numbers[i] = (float)ReadNumber(parts[parts.Length == 1 ? 0 : i], typeof(float));
        return numbers;
    }

    /// <summary>
    /// The palette is asked first, in lower case, so a palette name wins over whatever
    /// Color.TryParse would make of the same text.
    /// </summary>
    public static Color ReadColor(string text) =>
        Palette.TryFind(text.ToLowerInvariant(), out var named) || Color.TryParse(text, out named)
            ? named
            : throw new FormatException($"'{text}' is no colour of the palette (src/Engine/Numbers/Palette.cs)");

    /// <summary>For the checker. What is painted in the world (particles, lights, decals) may have any colour.</summary>
    public static void RefuseBareColors(Component owner, Type type, string text)
    {
        // Exempt are components from the assembly of Widget, except Widget, Tween and Button with
        // their subclasses. Components from other assemblies are checked.
        var isPainted = owner.GetType().Assembly == typeof(Widget).Assembly && owner is not (Widget or Tween or Button);
        var item = type.IsArray || IsList(type) ? ItemOf(type) : Nullable.GetUnderlyingType(type) ?? type;
        if (isPainted || item != typeof(Color))
            return;
        foreach (var part in Split(text, ' '))
            if (Color.TryParse(part, out var color))
                throw new FormatException($"colours are named: the palette's nearest to {part} is '{Palette.Nearest(color)}'");
    }

    /// <summary>
    /// "linear", "smooth", one number for a flat curve, or keys "time value" or "time value slope-in slope-out" with ';'
    /// between; keys without slopes are joined by straight lines.
    /// </summary>
    static Curve ReadCurve(string text)
    {
        if (text == "linear")
            return new Curve();
        if (text == "smooth")
            return new Curve(new CurveKey(0, 0), new CurveKey(1, 1));
        var parts = Split(text, ';');
        // A lone number is a flat curve; a lone pair such as "0 5" goes on below and becomes a
        // single key.
        if (parts.Length == 1 && float.TryParse(text, CultureInfo.InvariantCulture, out var flat))
            return Curve.Constant(flat);
        var keys = new CurveKey[parts.Length];
        var straight = new bool[parts.Length];
        for (var i = 0; i < parts.Length; i++)
        {
            // Two words make a key without slopes; otherwise four numbers are asked for, so a key
            // of three is refused.
            straight[i] = parts[i].Split(' ', StringSplitOptions.RemoveEmptyEntries).Length == 2;
            var n = Numbers(parts[i], straight[i] ? 2 : 4);
            keys[i] = straight[i] ? new CurveKey(n[0], n[1]) : new CurveKey(n[0], n[1], n[2], n[3]);
            // Times must rise strictly, since the slopes below are divided by the difference
            // between neighbours.
            if (i > 0 && keys[i].Time <= keys[i - 1].Time)
                throw new FormatException($"the times of the curve '{text}' must rise");
        }
        // Runs after all keys are read because a slope needs both ends. "0 0; 2 1; 3 1" has slopes
        // 0.5 and 0, so the middle key gets 0.5 going in and 0 going out. Keys with written slopes
        // keep theirs, even beside a straight one.
        for (var i = 1; i < keys.Length; i++)
        {
            var slope = (keys[i].Value - keys[i - 1].Value) / (keys[i].Time - keys[i - 1].Time);
            if (straight[i])
                keys[i].InSlope = slope;
            if (straight[i - 1])
                keys[i - 1].OutSlope = slope;
        }
        return new Curve(keys);
    }

    // --- references ---

    static object? ReadReference(string text, Type type, MarkupScope scope)
    {
        if (text is "" or "-" or "none" or "None")
            return null;
        if (text.StartsWith('#'))
            return FitReference(Target(text, scope), type, text);
        // For scene objects and components a path names a template, from which FitReference then
        // takes the wanted part; for other types it names a resource.
        var isTemplate = type == typeof(SceneObject) || type.IsAssignableTo(typeof(Component));
        // The path is tried as written before the type's home folder is put in front: for an
        // Atlas, "kit" is looked up first, then "atlas/kit".
        var found =
            Load(text)
            ?? (homes.TryGetValue(type, out var home) ? Load(home + text) : null)
            ?? throw new FormatException($"there is no {(type == typeof(SceneObject) ? "template" : type.Name)} '{text}'");
        return isTemplate ? FitReference((SceneObject)found, type, text) : found;

        object? Load(string path) => isTemplate ? Templates.Find(path) : Resources.Load(type, path);
    }

    /// <summary>"#id", or "#id/Child/Path" for what stands below it.</summary>
    static EngineObject Target(string text, MarkupScope scope)
    {
        // "#door/Hinge/Pin" splits into the id "door" and the path "Hinge/Pin". Callers have
        // already checked for the '#' that is cut off here.
        var slash = text.IndexOf('/');
        var id = slash < 0 ? text[1..] : text[1..slash];
        var found = scope.Find(id) ?? throw new FormatException($"nothing has the id '{id}'");
        if (slash < 0)
            return found;
        // The id may belong to a component; the path then starts at the object that holds it.
        var from = found as SceneObject ?? ((Component)found).Object;
        return from.Child(text[(slash + 1)..]) ?? throw new FormatException($"'{id}' has no child '{text[(slash + 1)..]}'");
    }

    /// <summary>
    /// An object that already fits is taken as it is, so the id of a component yields that very one
    /// and not another of its type on the same object.
    /// </summary>
    static object FitReference(EngineObject o, Type type, string text)
    {
        if (type.IsInstanceOfType(o))
            return o;
        var from = o as SceneObject ?? ((Component)o).Object;
        if (type == typeof(SceneObject))
            return from;
        return from.Get(type) ?? throw new FormatException($"'{text}' has no {type.Name}");
    }

    /// <summary>"#id.Method", "#id.Method(3)", "#id.Method('text')" or "#id.Method(#other.Member)".</summary>
    static Handler ReadHandler(string text, MarkupScope scope)
    {
        // "#door.Open(3)" is taken apart into the target "#door", the method "Open" and the
        // argument "3". Empty brackets count as no argument.
        var call = text;
        string? argument = null;
        var open = text.IndexOf('(');
        if (open > 0)
        {
            if (!text.EndsWith(')'))
                throw new FormatException($"'{text}' lacks its ')'");
            call = text[..open].TrimEnd();
            argument = text[(open + 1)..^1].Trim();
            if (argument == "")
                argument = null;
        }
        // Searched in the part before the bracket, so a dot in the argument, as in "(0.5)", does
        // not count.
        var dot = call.LastIndexOf('.');
        if (!text.StartsWith('#') || dot < 0)
            throw new FormatException($"'{text}' should be #id.Method");
        var owner = Target(call[..dot], scope);
        var method = call[(dot + 1)..];
        var count = argument == null ? 0 : 1;
        // The id of a component fixes the receiver. With a scene object it is the first component
        // that has a method of this name for this number of arguments.
        var receiver =
            owner is Component
                ? owner
                : ((SceneObject)owner).AllComponents.FirstOrDefault(component =>
                    Methods.Find(component.GetType(), method, count) != null
                );
        // SetActive belongs to the scene object itself, so it is tried only once no component has
        // answered to that name.
        if (receiver == null && owner is SceneObject && method == nameof(SceneObject.SetActive) && argument != null)
            return new Handler(owner, method, argument.StartsWith('#') ? ReadReading(argument, scope) : ReadFlag(argument));
        if (receiver == null || Methods.Find(receiver.GetType(), method, count) is not { } found)
            throw new FormatException($"'{call[..dot]}' has no method '{method}'");
        if (argument == null)
            return new Handler(receiver, method);
        if (found.Method.GetParameters() is not [var parameter, ..])
            throw new FormatException($"{method} takes nothing");
        // An argument like "#slider.Value" is stored as a Reading of that member. Without a dot,
        // "#slider" goes to Read below as an ordinary value, and quotes keep text from being taken
        // for either.
        if (argument.StartsWith('#') && argument.Contains('.'))
            return new Handler(receiver, method, ReadReading(argument, scope));
        // The method's first parameter decides how the argument is read; a parameter of type
        // object takes the bare text. The method's name stands in for the member name, so an int
        // argument may list layers if that name ends in "Mask".
        return new Handler(
            receiver,
            method,
            parameter.ParameterType == typeof(object)
                ? argument.Trim('\'')
                : Read(argument.Trim('\''), parameter.ParameterType, method, scope)
        );
    }

    static Reading ReadReading(string text, MarkupScope scope)
    {
        var dot = text.LastIndexOf('.');
        if (!text.StartsWith('#') || dot < 0)
            throw new FormatException($"'{text}' should be #id.Member");
        var owner = Target(text[..dot], scope);
        var name = text[(dot + 1)..];
        Component[] candidates = owner is Component one ? [one] : [.. ((SceneObject)owner).AllComponents];
        // The first component with a member of that name is the source; an empty name, as in
        // "#id.", matches nothing and ends in the error below.
        foreach (var source in name == "" ? [] : candidates)
            if (Reading.NameIn(source.GetType(), name) is { } member)
                return new Reading(source, member);
        throw new FormatException($"'{text[..dot]}' has no '{name}'");
    }
}
