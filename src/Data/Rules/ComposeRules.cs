using static Kestrin.Data.UGameDefine;

namespace Kestrin.Data;

/// <summary>Heroes for heroes: a mix of two or three, or many melted into the gauge from which one hatches.</summary>
public static class ComposeRules
{
    public const int LeastMixed = 2;
    const int MeltType = 0;

    /// <summary>Gold before discounts; nothing when so many heroes of this grade can't be mixed.</summary>
    public static int? MixPrice(UGameTableManager tables, int grade, int count) =>
        count < LeastMixed ? null : Row(tables, count - 1, grade)?.item_qty;

    /// <summary>Gold before discounts.</summary>
    public static int MeltPrice(UGameTableManager tables, IEnumerable<int> grades) =>
        grades.Sum(grade => Row(tables, MeltType, grade)?.item_qty ?? 0);

    public static int MeltPoints(UGameTableManager tables, IEnumerable<int> grades) =>
        grades.Sum(grade => Row(tables, MeltType, grade)?.compose_gauge ?? 0);

    public static int GaugeTop(UGameTableManager tables) => tables.GetDefineTableValue(DEFINE_VALUE.PIONEER_GAUGE_MAX_COUNT);

    /// <summary>The points that a hatch needs and uses up: the least that reach the gauge's active percentage.</summary>
    public static int HatchPoints(UGameTableManager tables) =>
        (GaugeTop(tables) * tables.GetDefineTableValue(DEFINE_VALUE.PIONEER_GAUGE_ACTIVE_PERCENT) + 99) / 100;

    static UTable_ComposeGauge? Row(UGameTableManager tables, int type, int grade) =>
        tables.GetComposeGaugeTableList().Find(row => row.type == type && row.unit_grade == grade);
}
