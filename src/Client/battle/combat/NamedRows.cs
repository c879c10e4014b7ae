using Kestrin.Engine;

namespace Kestrin.Client.Battle;

/// <summary>Rows that a cell of another table names. The cell may be 0; any other id without a row costs one line in the log.</summary>
static class NamedRows
{
    public static T? Expect<T>(T? row, string table, int id)
        where T : class
    {
        if (row == null && id > 0)
            Log.ErrorOnce($"The table {table} has no row {id}");
        return row;
    }
}
