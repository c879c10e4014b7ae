using System.Globalization;

namespace Kestrin.Studio.Sound;

/// <summary>The name=number pairs behind a word in the texts. Each must be asked for; a leftover is a misspelling.</summary>
sealed class Options
{
    private readonly Dictionary<string, double> values = [];

    public Options(IEnumerable<string> pairs)
    {
        foreach (string pair in pairs)
        {
            string[] parts = pair.Split('=');
            if (parts.Length != 2 || !double.TryParse(parts[1], CultureInfo.InvariantCulture, out double value))
                throw new FormatException($"'{pair}' should be name=number");
            values[parts[0]] = value;
        }
    }

    public double Take(string name, double otherwise) => values.Remove(name, out double value) ? value : otherwise;

    public void ExpectNone()
    {
        if (values.Count > 0)
            throw new FormatException($"nothing here is called '{values.Keys.First()}'");
    }
}
