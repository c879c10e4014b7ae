using Kestrin.Data;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Server;

/// <summary>The heroes that can be summoned.</summary>
static class SummonPool
{
    /// <summary>Heroes of the hero book who are born with this grade.</summary>
    public static List<int> Heroes(UGameTableManager tables, int grade) =>
        [
            .. tables
                .GetUnitBookList()
                .Where(page => page.unit_hide == 0)
                .Select(page => tables.GetUnitTable(page.id))
                .OfType<UTable_Unit>()
                .Where(unit => unit.grade == grade && unit.ExclusiveType == EXCLUSIVE_TYPE.None && !unit.IsUltimateUp())
                .Select(unit => unit.id),
        ];
}
