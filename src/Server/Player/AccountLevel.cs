/*
 * Finds an account's level as the highest one in the table whose exp_min the experience reaches,
 * at least 1.
 */
using Kestrin.Data;

namespace Kestrin.Server;

/// <summary>The account's level follows from its experience.</summary>
static class AccountLevel
{
    public static int Of(UGameTableManager tables, int exp)
    {
        var level = 1;
        foreach (var row in tables.GetAccountTableList().Rows)
            if (exp >= row.exp_min) level = Math.Max(level, row.level);
        return level;
    }
}
