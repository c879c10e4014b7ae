/*
 * Checks the tables of a source once for each language asked for and gathers what is wrong in one
 * list. A run makes two passes over the same UGameTableManager: the first loads the tables and
 * compares their headers, the second weighs the rules on ids, columns, rows and whole tables.
 * Rules are handed the TableCheck itself and can look into other tables through it, so loading has
 * to be finished before the first rule is asked.
 */
using System.Collections;
using System.Reflection;

namespace Kestrin.Data;

/// <summary>Something wrong in a table. Line 0 is the table as a whole.</summary>
public sealed record TableMistake(string File, int Line, string Column, string Reason)
{
    /// <summary>
    /// CSVParser uses this text as the message of its exception when it has no list to write to.
    /// </summary>
    public override string ToString() => $"{File}:{Line} {Column}: {Reason}";
}

/// <summary>
/// Finds what is wrong in a whole set of tables: lines that can't be read, references that lead nowhere, missing ids. The rules
/// stand beside the columns of the row classes.
/// </summary>
public sealed class TableCheck
{
    readonly UGameTableManager tables;
    readonly List<TableMistake> mistakes = [];
    readonly Dictionary<(Type, string), HashSet<int>> known = [];
    readonly Dictionary<FieldInfo, ColumnRule[]> rulesOf = [];

    TableCheck(UGameTableManager tables) => this.tables = tables;

    /// <summary>
    /// Mistakes are records and so equal by value: one that turns up in several languages is listed
    /// once. Without a language nothing is checked and the list is empty.
    /// </summary>
    public static List<TableMistake> Run(ITableSource source, params string[] languages) =>
        [
            .. languages
                .SelectMany(language => new TableCheck(new UGameTableManager(source) { Language = language }).Run())
                .Distinct(),
        ];

    List<TableMistake> Run()
    {
        foreach (var table in tables.All)
            try
            {
                // Given a list, the parser notes a bad line there and reads on, so one load can
                // yield many mistakes.
                table.Load(mistakes);
                CheckHeader(table);
            }
            catch (IOException e)
            {
                mistakes.Add(new TableMistake(FileOf(table), 0, "", e.Message));
            }
        foreach (var table in tables.All)
            Check(table);
        return mistakes;
    }

    /// <summary>
    /// Columns are read by their place, so a field in another place than its column would take its neighbour's values.
    /// </summary>
    void CheckHeader(CSVDataTable table)
    {
        var header = tables.Source.Read(table.fullPathName).Split('\n')[0].TrimEnd().Split(';');
        string[] first = table.HasRegion ? [nameof(CSVData.id), nameof(CSVData.regionKey)] : [nameof(CSVData.id)];
        var expected = first.Concat(RowShape.Of(table.RowType).ColumnNames).ToList();
        // Runs to the longer of the two, so missing and surplus columns both show. With the header
        // id;count where id;level;count is expected, the second place has count for level and the
        // third is missing: two mistakes for one lost column.
        for (var i = 0; i < Math.Max(header.Length, expected.Count); i++)
        {
            var found = header.ElementAtOrDefault(i);
            var wanted = expected.ElementAtOrDefault(i);
            // A text's column is called as its language.
            if (found == wanted || string.Equals(found, tables.Language, StringComparison.OrdinalIgnoreCase))
                continue;
            var reason = $"the file's column {i + 1} is {found ?? "missing"}, {table.RowType.Name} has {wanted ?? "none"} there";
            mistakes.Add(new TableMistake(FileOf(table), 1, found ?? wanted!, reason));
        }
    }

    void Check(CSVDataTable table)
    {
        var file = FileOf(table);
        var fields = RowShape.Of(table.RowType).Columns;
        var idRules = table.RowType.GetCustomAttributes<ColumnRule>().ToArray();
        foreach (var row in table.AllRows)
        {
            // Rules on the class weigh the id and must all hold, whereas several rules on one
            // field are alternatives.
            foreach (var rule in idRules)
                Report(file, row.Line, nameof(row.id), rule.Mistake(row, row.id, this));
            foreach (var field in fields)
                Check(file, row.Line, field, row);
            Report(file, row.Line, "", row.Mistake());
        }
        var ids = table.AllRows.Select(row => row.id).ToHashSet();
        foreach (var rule in table.RowType.GetCustomAttributes<TableRule>())
        foreach (var id in rule.Missing(ids))
            Report(file, 0, nameof(CSVData.id), $"{id} is missing");
    }

    void Check(string file, int line, FieldInfo field, object row)
    {
        var value = field.GetValue(row)!;
        // A list of groups is checked group by group, each standing in as the row for its own
        // columns' rules, under the line of the row that holds it. Lists and arrays of numbers
        // have no such columns and are passed over.
        if (value is IList { Count: > 0 } groups && groups[0] is not (int or null))
            foreach (var group in groups)
            foreach (var column in RowShape.Of(group.GetType()).Columns)
                Check(file, line, column, group);

        if (!rulesOf.TryGetValue(field, out var rules))
            rulesOf[field] = rules = [.. field.GetCustomAttributes<ColumnRule>()];
        // Without this, an empty array of reasons would count as a failure below and reasons[0]
        // would throw.
        if (rules.Length == 0)
            return;
        // One rule that answers null is enough for the value to pass. When all of them object,
        // only the first reason is reported.
        var reasons = Array.ConvertAll(rules, rule => rule.Mistake(row, value, this));
        if (!reasons.Contains(null))
            Report(file, line, field.Name, reasons[0]);
    }

    void Report(string file, int line, string column, string? reason)
    {
        if (reason != null)
            mistakes.Add(new TableMistake(file, line, column, reason));
    }

    string FileOf(CSVDataTable table) => tables.Source.FileOf(table.fullPathName);

    internal string FilesOf(Type rows) => string.Join(", ", TablesOf(rows).Select(FileOf));

    internal UGameDefine.EImageType? KindOfImage(int id) => tables.GetGameImgTable(id)?.type;

    /// <summary>
    /// Gathers the column's values from all tables of the row class at the first question and
    /// answers later ones from that set. The set is not refreshed, so asking before the tables are
    /// loaded would fix an incomplete answer. The column must be a public int field, as the value
    /// is unboxed to int.
    /// </summary>
    internal bool Has(Type rows, string column, int value)
    {
        if (!known.TryGetValue((rows, column), out var values))
        {
            var field = rows.GetField(column)!;
            values = [.. TablesOf(rows).SelectMany(table => table.AllRows).Select(row => (int)field.GetValue(row)!)];
            known[(rows, column)] = values;
        }
        return values.Contains(value);
    }

    IEnumerable<CSVDataTable> TablesOf(Type rows) => tables.All.Where(table => table.RowType == rows);
}
