using Kestrin.Engine;

namespace Kestrin.Data;

/// <summary>
/// Reads a table's text: two header lines, then a row a line, its fields between semicolons. There is no quoting.
/// </summary>
static class CSVParser
{
    public const string DefaultRegion = "default";

    /// <param name="add">Takes each row; false when its id is there already.</param>
    /// <param name="mistakes">Takes what is wrong, and reading goes on. Without it the first mistake ends the table.</param>
    public static void ParseToData(
        string file,
        string inSource,
        Type rowType,
        bool hasRegion,
        Func<CSVData, bool> add,
        List<TableMistake>? mistakes = null
    )
    {
        var shape = RowShape.Of(rowType);
        var text = inSource.AsSpan();
        var number = 0;
        foreach (var piece in text.Split('\n'))
        {
            if (++number <= 2)
                continue;
            var line = text[piece].Trim();
            if (line.IsEmpty)
                continue;
            var region = hasRegion ? RegionOf(line) : DefaultRegion;
            if (region == "")
            {
                mistakes?.Add(new TableMistake(file, number, "regionKey", "without a region the line is left out"));
                continue;
            }

            var reader = new RowReader(line);
            try
            {
                var id = reader.Int();
                if (hasRegion)
                    reader.Skip();
                var row = (CSVData)shape.Read(ref reader);
                row.id = id;
                row.regionKey = region;
                row.Line = number;
                if (!reader.AtEnd)
                {
                    // Tables that players already have may hold such a line: the rows above it stay, the rest is left out.
                    if (mistakes == null)
                    {
                        Log.Error($"fail table load - Elements Length != Idx ({file}:{number})");
                        return;
                    }
                    throw new FormatException("more fields follow than the table has columns");
                }
                row.AfterParse();
                if (!add(row))
                    throw new FormatException($"the id {id} stands twice");
            }
            catch (FormatException e)
            {
                var mistake = new TableMistake(file, number, ColumnName(inSource, reader.Column), e.Message);
                if (mistakes == null)
                    throw new FormatException(mistake.ToString(), e);
                mistakes.Add(mistake);
            }
        }
    }

    /// <summary>The second field in lower case.</summary>
    static string RegionOf(ReadOnlySpan<char> line)
    {
        var key = line[(line.IndexOf(';') + 1)..];
        var end = key.IndexOf(';');
        if (end >= 0)
            key = key[..end];
        return key.Equals(DefaultRegion, StringComparison.OrdinalIgnoreCase) ? DefaultRegion : key.ToString().ToLowerInvariant();
    }

    static string ColumnName(string text, int column)
    {
        var names = text.Split('\n', 2)[0].TrimEnd().Split(';');
        return column >= 0 && column < names.Length ? names[column] : $"column {column}";
    }
}
