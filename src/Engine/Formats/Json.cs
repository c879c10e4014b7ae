/*
 * Turns JSON text into strings, numbers, bools, nulls, maps and lists, and such values back into
 * text. Reading goes through a Reader made for one text: ReadAll asks Value for the outermost
 * value, Value picks a method by the first character, and Map and List call Value again for what
 * they hold. These methods share one position, which moves past what has been taken, and one
 * nesting level. Writing recurses over the value in the same way and appends to one StringBuilder.
 * Bad text ends in a FormatException, which ReadMap turns into null; Preferences tells a damaged
 * file by that.
 */
using System.Collections;
using System.Globalization;
using System.Text;

namespace Kestrin.Engine;

/// <summary>An object of a JSON text: its members in the order in which they stand.</summary>
public class JsonMap : OrderedDictionary<string, object?>
{
    /// <summary>How many characters of the text that it was read from stand before it.</summary>
    public int Start { get; init; }
}

/// <summary>
/// Reads and writes JSON texts. A number without a decimal point becomes an int, or a long when it is too large; one with a
/// point becomes a float. Objects become <see cref="JsonMap"/>, arrays lists. A comment runs from '#' to the end of its line.
/// </summary>
public static class Json
{
    /// <summary>
    /// Both directions recurse once per level, so this bound ends them with a FormatException
    /// before the stack overflows, which no caller could catch. When writing, it also stops a map
    /// or list that contains itself.
    /// </summary>
    const int DeepestLevel = 100;

    /// <exception cref="FormatException">The text is no JSON; the message names the line.</exception>
    public static object? Read(string text)
    {
        var reader = new Reader(text);
        return reader.ReadAll();
    }

    /// <summary>Nothing when the text is no JSON object.</summary>
    public static JsonMap? ReadMap(string? text)
    {
        try
        {
            // Valid JSON of another kind gives null too: "[1]" is read as a list, and the cast
            // drops it.
            return text == null ? null : Read(text) as JsonMap;
        }
        catch (FormatException)
        {
            return null;
        }
    }

    /// <summary>Without spaces; only what must be escaped is. Understands what <see cref="Read"/> gives, and other maps and lists.</summary>
    public static string Write(object? value)
    {
        var text = new StringBuilder();
        Write(value, text, 0);
        return text.ToString();
    }

    /// <summary>The text between quotes, with what must be escaped.</summary>
    public static void Quote(string value, StringBuilder into)
    {
        into.Append('"');
        foreach (var c in value)
            switch (c)
            {
                case '"':
                    into.Append("\\\"");
                    break;
                case '\\':
                    into.Append("\\\\");
                    break;
                case '\n':
                    into.Append("\\n");
                    break;
                case '\r':
                    into.Append("\\r");
                    break;
                case '\t':
                    into.Append("\\t");
                    break;
                case < ' ':
                    into.Append($"\\u{(int)c:x4}");
                    break;
                default:
                    into.Append(c);
                    break;
            }
        into.Append('"');
    }

    static void Write(object? value, StringBuilder into, int level)
    {
        if (level > DeepestLevel)
            throw new FormatException("The value is nested too deeply.");
        // The order matters: a string and a map are also IEnumerable and would be written as lists
        // if that case came first. Float and double stand before the general number case, which
        // would not add the point.
        switch (value)
        {
            case null:
                into.Append("null");
                break;
            case string text:
                Quote(text, into);
                break;
            case bool flag:
                into.Append(flag ? "true" : "false");
                break;
            case float number:
                // Seven significant digits, in the invariant culture so that the point is never a
                // comma: 0.1f gives 0.1, and 3f gives 3, which Decimal makes 3.0.
                into.Append(Decimal(number.ToString("G7", CultureInfo.InvariantCulture)));
                break;
            case double number:
                into.Append(Decimal(number.ToString("R", CultureInfo.InvariantCulture)));
                break;
            case Enum name:
                Quote(name.ToString(), into);
                break;
            case IDictionary map:
                into.Append('{');
                var first = true;
                foreach (DictionaryEntry member in map)
                {
                    if (!first)
                        into.Append(',');
                    first = false;
                    Quote(Convert.ToString(member.Key, CultureInfo.InvariantCulture)!, into);
                    into.Append(':');
                    Write(member.Value, into, level + 1);
                }
                into.Append('}');
                break;
            case IEnumerable list:
                into.Append('[');
                var start = into.Length;
                foreach (var item in list)
                {
                    // A value writes at least one character, so the text has grown past the
                    // bracket once an item is in it.
                    if (into.Length > start)
                        into.Append(',');
                    Write(item, into, level + 1);
                }
                into.Append(']');
                break;
            // Reflection does not count decimal as primitive, so it is named here. Other
            // formattable values, such as a Guid, go on to the default and are quoted.
            case IFormattable other when value.GetType().IsPrimitive || value is decimal:
                into.Append(other.ToString(null, CultureInfo.InvariantCulture));
                break;
            default:
                Quote(value.ToString() ?? "", into);
                break;
        }
    }

    /// <summary>Keeps its point, so that it is read back as the same kind.</summary>
    static string Decimal(string number) => number.AsSpan().IndexOfAny(".EN∞") >= 0 ? number : number + ".0";

    /// <summary>
    /// The position is the index of the next unread character and must not exceed the text's
    /// length, since the checks for the end compare for equality and Wrong slices up to it.
    /// </summary>
    ref struct Reader(string text)
    {
        int at,
            level;

        public object? ReadAll()
        {
            var value = Value();
            Skip();
            return at == text.Length ? value : throw Wrong("more text after the end");
        }

        object? Value()
        {
            Skip();
            if (at == text.Length)
                throw Wrong("the text ends too early");
            switch (text[at])
            {
                case '{':
                    return Map();
                case '[':
                    return List();
                case '"':
                    return Text();
                case '-' or >= '0' and <= '9':
                    return Number();
            }
            // Only the beginning is compared, in lower case. In "[truex]" the word is taken as
            // true, and the x then fails in List, where a comma is expected.
            foreach (var (word, value) in ((string, object?)[])[("true", true), ("false", false), ("null", null)])
                if (text.AsSpan(at).StartsWith(word))
                {
                    at += word.Length;
                    return value;
                }
            throw Wrong($"'{text[at]}' begins no value");
        }

        JsonMap Map()
        {
            var map = new JsonMap { Start = at };
            Enter();
            // Take throws at the end of the text, so an unclosed object can't loop forever. A
            // comma must be followed by a name, so {"a":1,} is refused.
            for (Skip(); !Take('}'); Skip())
            {
                if (map.Count > 0)
                    Expect(',');
                Skip();
                if (at == text.Length || text[at] != '"')
                    throw Wrong("a name in quotes is missing");
                var name = Text();
                Skip();
                Expect(':');
                // A repeated name replaces the earlier value but keeps its place:
                // {"a":1,"b":2,"a":3} gives a = 3, then b = 2.
                map[name] = Value();
            }
            // Level counts the brackets open now, so objects side by side don't add up.
            level--;
            return map;
        }

        List<object?> List()
        {
            var list = new List<object?>();
            Enter();
            for (Skip(); !Take(']'); Skip())
            {
                if (list.Count > 0)
                    Expect(',');
                list.Add(Value());
            }
            level--;
            return list;
        }

        void Enter()
        {
            at++;
            if (++level > DeepestLevel)
                throw Wrong("nested too deeply");
        }

        string Text()
        {
            var start = ++at;
            while (at < text.Length && text[at] is not ('"' or '\\'))
                at++;
            // Without a backslash the text is one slice. For "ab" at position 0, start is 1, the
            // scan stops at the closing quote at 3, the slice is 1 to 3, and the position ends at
            // 4.
            if (at < text.Length && text[at] == '"')
                return text[start..at++];
            // Begins with what was scanned before the first backslash; the loop goes on from
            // there. Raw line breaks are kept as they stand.
            var read = new StringBuilder(text, start, at - start, 64);
            while (at < text.Length && text[at] != '"')
            {
                if (text[at] != '\\')
                {
                    read.Append(text[at++]);
                    continue;
                }
                // A backslash as the last character leaves the loop, and the check below reports
                // the text as not closed.
                if (++at == text.Length)
                    break;
                var sign = text[at++];
                read.Append(
                    sign switch
                    {
                        '"' or '\\' or '/' => sign,
                        'n' => '\n',
                        'r' => '\r',
                        't' => '\t',
                        'b' => '\b',
                        'f' => '\f',
                        'u' => Code(),
                        _ => throw Wrong($"'\\{sign}' means nothing"),
                    }
                );
            }
            if (at == text.Length)
                throw Wrong("a text is not closed");
            at++;
            return read.ToString();
        }

        char Code()
        {
            // The length is checked first, as the slice would otherwise throw an exception that
            // ReadMap does not catch. Each escape gives one UTF-16 unit, so a character beyond
            // U+FFFF takes two in a row.
            if (at + 4 > text.Length || !ushort.TryParse(text.AsSpan(at, 4), NumberStyles.AllowHexSpecifier, null, out var code))
                throw Wrong("'\\u' needs four digits");
            at += 4;
            return (char)code;
        }

        object Number()
        {
            var start = at++;
            // Gathers generously and leaves the judgement to the parsers: "1-2" is taken whole and
            // then refused.
            while (at < text.Length && (char.IsAsciiDigit(text[at]) || text[at] is '.' or 'e' or 'E' or '+' or '-'))
                at++;
            var number = text.AsSpan(start, at - start);
            // An exponent also makes a float: 1e3 is 1000f. Without either, 2147483648 no longer
            // fits an int and becomes a long; what exceeds even a long falls through to float.
            if (number.IndexOfAny(".eE") < 0)
            {
                if (int.TryParse(number, CultureInfo.InvariantCulture, out var whole))
                    return whole;
                if (long.TryParse(number, CultureInfo.InvariantCulture, out var large))
                    return large;
            }
            return float.TryParse(number, CultureInfo.InvariantCulture, out var real)
                ? real
                : throw Wrong($"'{number}' is no number");
        }

        void Skip()
        {
            for (; at < text.Length; at++)
                if (text[at] == '#')
                    while (at + 1 < text.Length && text[at] != '\n')
                        at++;
                else if (text[at] is not (' ' or '\t' or '\r' or '\n' or '\uFEFF'))
                    return;
        }

        bool Take(char sign)
        {
            if (at == text.Length)
                throw Wrong($"'{sign}' is missing");
            if (text[at] != sign)
                return false;
            at++;
            return true;
        }

        void Expect(char sign)
        {
            // At the end of the text Take has already thrown, so the message can name the
            // character found.
            if (!Take(sign))
                throw Wrong($"'{sign}' is missing before '{text[at]}'");
        }

        readonly FormatException Wrong(string reason) => new($"line {text.AsSpan(0, at).Count('\n') + 1}: {reason}");
    }
}
