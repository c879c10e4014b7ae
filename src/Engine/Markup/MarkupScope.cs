using System.Globalization;
using System.Numerics;
using System.Text;
using System.Text.RegularExpressions;
using System.Xml.Linq;

namespace Kestrin.Engine;

/// <summary>
/// Where names are valid: one scene file, or one placed template. Holds the ids, and the values that stand for
/// <c>{name}</c> in attributes.
/// </summary>
sealed partial class MarkupScope(string file, MarkupScope? around, int depth = 0)
{
    /// <summary>In a reference that came in with a value: the id is one of the file that placed the template.</summary>
    public const char Outside = '^';

    readonly Dictionary<string, EngineObject> ids = [];
    readonly Dictionary<string, (string Text, MarkupScope? From, XAttribute? At)> values = [];

    MarkupScope? user;

    public string File => file;

    /// <summary>How many templates stand around each other here.</summary>
    public int Depth => depth;

    /// <summary>In a template: where the parts go that a scene puts into it.</summary>
    public SceneObject? Slot { get; set; }

    /// <summary>A repeated part sees the values around it and shares their ids.</summary>
    public MarkupScope Inner() => new(file, this, depth);

    /// <summary>What "#this" means: the object whose attributes are being read.</summary>
    public SceneObject? This { get; set; }

    public MarkupScope Top => around?.Top ?? this;

    public bool Add(string id, EngineObject o) => Top.ids.TryAdd(id, o);

    public EngineObject? Find(string id) =>
        id.StartsWith(Outside) ? Top.user?.Find(id[1..])
        : id == "this" ? Top.This
        : Top.ids.GetValueOrDefault(id);

    /// <summary>All whose id begins like this, as they stand in the file.</summary>
    public IEnumerable<EngineObject> FindAll(string beginning) =>
        beginning.StartsWith(Outside)
            ? Top.user?.FindAll(beginning[1..]) ?? []
            : Top.ids.Where(pair => pair.Key.StartsWith(beginning, StringComparison.Ordinal)).Select(pair => pair.Value);

    /// <param name="from">Where the value was written, when that is another file: references in it mean ids from there.</param>
    public void Set(string name, string value, MarkupScope? from = null, XAttribute? at = null)
    {
        values[name] = (value, from, at);
        user ??= from;
    }

    /// <summary>Where a value was written, when that is another file.</summary>
    public (MarkupScope Scope, XObject At)? Given(string name) =>
        !values.TryGetValue(name, out var value) ? around?.Given(name)
        : value is { From: { } from, At: { } at } ? (from, at)
        : null;

    string? ValueOf(string name)
    {
        if (!values.TryGetValue(name, out var value))
            return around?.ValueOf(name);
        return value.From is not { } from
            ? value.Text
            : Reference()
                .Replace(
                    from.Fill(value.Text),
                    match => from.Knows(match.Groups[1].Value) ? $"#{Outside}{match.Groups[1].Value}" : match.Value
                );
    }

    bool Knows(string id) => id.EndsWith('*') ? FindAll(id[..^1]).Any() : Find(id) != null;

    [GeneratedRegex(@"#(\^*\w+\*?)")]
    private static partial Regex Reference();

    /// <summary>
    /// Puts values in place of <c>{name}</c>, <c>{size.x / 2 - 40}</c>, <c>{price?}</c> (whether it has any) and
    /// <c>{kind = primary}</c> or <c>{kind != primary}</c>.
    /// </summary>
    public string Fill(string text)
    {
        if (!text.Contains('{'))
            return text;
        var filled = new StringBuilder();
        var at = 0;
        while (at < text.Length)
        {
            var open = text.IndexOf('{', at);
            var close = open < 0 ? -1 : text.IndexOf('}', open);
            if (close < 0)
                break;
            filled.Append(text, at, open - at).Append(Work(text[(open + 1)..close].Trim()));
            at = close + 1;
        }
        return filled.Append(text, at, text.Length - at).ToString();
    }

    string Work(string formula)
    {
        if (ValueOf(formula) is { } value)
            return value;
        if (formula.EndsWith('?'))
            return (ValueOf(formula[..^1]) ?? throw Unknown(formula[..^1])) is "" or "false" ? "false" : "true";
        if (formula.Split('=', StringSplitOptions.TrimEntries) is [var name, var wanted])
        {
            var differs = name.EndsWith('!');
            name = name.TrimEnd('!', ' ');
            return (ValueOf(name) ?? throw Unknown(name)) == wanted != differs ? "true" : "false";
        }
        return new Formula(formula, Number).Result().ToString("R", CultureInfo.InvariantCulture);
    }

    static FormatException Unknown(string name) => new($"there is no value '{name}' here");

    float Number(string name)
    {
        var dot = name.IndexOf('.');
        var text = ValueOf(dot < 0 ? name : name[..dot]) ?? throw Unknown(name);
        var part = dot < 0 ? 0 : "xyzw".IndexOf(name[(dot + 1)..], StringComparison.Ordinal);
        var numbers = text.Split(' ', StringSplitOptions.RemoveEmptyEntries);
        if (part < 0 || part >= numbers.Length || !float.TryParse(numbers[part], CultureInfo.InvariantCulture, out var number))
            throw new FormatException($"'{name}' is no number");
        return number;
    }

    /// <summary>Sums and products over named numbers.</summary>
    ref struct Formula(string text, Func<string, float> number)
    {
        int at;

        public float Result()
        {
            var result = Sum();
            return at == text.Length ? result : throw Wrong();
        }

        float Sum()
        {
            var sum = Product();
            while (true)
                if (Take('+'))
                    sum += Product();
                else if (Take('-'))
                    sum -= Product();
                else
                    return sum;
        }

        float Product()
        {
            var product = Single();
            while (true)
                if (Take('*'))
                    product *= Single();
                else if (Take('/'))
                    product /= Single();
                else
                    return product;
        }

        float Single()
        {
            if (Take('-'))
                return -Single();
            if (Take('('))
            {
                var inner = Sum();
                return Take(')') ? inner : throw Wrong();
            }
            var start = at;
            while (at < text.Length && (char.IsLetterOrDigit(text[at]) || text[at] is '.' or '_'))
                at++;
            var word = text[start..at];
            if (word == "")
                throw Wrong();
            var result =
                char.IsDigit(word[0]) || word[0] == '.'
                    ? float.TryParse(word, CultureInfo.InvariantCulture, out var plain)
                        ? plain
                        : throw Wrong()
                    : number(word);
            Skip();
            return result;
        }

        bool Take(char sign)
        {
            Skip();
            if (at == text.Length || text[at] != sign)
                return false;
            at++;
            Skip();
            return true;
        }

        void Skip()
        {
            while (at < text.Length && text[at] == ' ')
                at++;
        }

        readonly FormatException Wrong() => new($"'{text}' can't be worked out");
    }
}
