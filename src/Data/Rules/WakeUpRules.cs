namespace Kestrin.Data;

/// <summary>One material of an awakening step. The id 0 is an empty place.</summary>
public readonly record struct WakeUpNeectItemData(int ItemID, int NeedCount);

/// <summary>The six steps of a hero's awakening.</summary>
public static class WakeUpRules
{
    public const int LastStep = 6;

    /// <summary>The step that leads to this awakening grade.</summary>
    public static UTable_UnitUltimateUp? Step(UGameTableManager tables, int unitId, int grade) =>
        tables.GetUnitUltimateUpTable(tables.GetRemoteStatTable(unitId)?.GetUnitUltimateUpTableID(grade) ?? 0);

    /// <summary>All five places, empty ones too.</summary>
    public static WakeUpNeectItemData[] Places(UTable_UnitUltimateUp step) =>
        [
            new(step.material_id_1, step.material_count_1),
            new(step.material_id_2, step.material_count_2),
            new(step.material_id_3, step.material_count_3),
            new(step.material_id_4, step.material_count_4),
            new(step.material_id_5, step.material_count_5),
        ];

    public static List<WakeUpNeectItemData> Materials(UTable_UnitUltimateUp step) =>
        [.. Places(step).Where(place => place.ItemID != 0)];

    /// <summary>The id of the hero's plain or awakened form; 0 when it has none.</summary>
    public static int Form(UGameTableManager tables, int unitId, bool awakened)
    {
        var kind = tables.GetUnitTable(unitId)?.max_level_category_id;
        return tables.GetUnitTableList().FindLast(row => row.max_level_category_id == kind && row.IsUltimateUp() == awakened)?.id
            ?? 0;
    }
}
