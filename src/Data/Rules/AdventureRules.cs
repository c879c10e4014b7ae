using static Kestrin.Data.UTable_ThemaGroup;

namespace Kestrin.Data;

/// <summary>The adventure's order, as its realms name their stages. A step is a stage's place in it, from 1.</summary>
public static class AdventureRules
{
    /// <summary>All stages, each realm behind the one that opens it: all on normal, then on hard, then on hell.</summary>
    public static List<int> Stages(UGameTableManager tables)
    {
        var realms = tables.GetThemaGroupTableList().FindAll(realm => realm.GetStageType() == EStageType.ADVENTURE);
        var stages = new List<int>();
        for (var opener = 0; realms.Find(realm => realm.thema_open_groupid == opener) is { } realm; opener = realm.id)
            stages.AddRange(realm.GetThemaGroupSceneIDs());
        return stages;
    }

    public static int StageAt(UGameTableManager tables, int step) => Stages(tables)[step - 1];

    /// <summary>0 for a stage outside the adventure.</summary>
    public static int StepOf(UGameTableManager tables, int stage) => Stages(tables).IndexOf(stage) + 1;
}
