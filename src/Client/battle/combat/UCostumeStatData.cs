using Kestrin.Data;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Client.Battle;

/// <summary>The account's costumes for this hero: the one that it wears in full, the others with a tenth.</summary>
public sealed class UCostumeStatData : UStatBonus
{
    const float NotWorn = 0.1f;

    /// <summary>For a hero of the account that is being looked at.</summary>
    public UCostumeStatData(long inUnitNo, Dictionary<long, UNetworkCostumeData> costumes)
        : this(Player.GetCurrentNetWorkTypeInUnitData(inUnitNo), costumes) { }

    public UCostumeStatData(UNetworkUnitData? unit, Dictionary<long, UNetworkCostumeData> costumes)
        : base(unit)
    {
        var tables = Tables;
        if (unit == null || tables.GetUnitTable(unit.unitTableID) is not { } row)
            return;
        var link = tables.GetCostumeLinkTableList().Find(link => link.unit_category_id == row.unit_category_ID);
        var own = link?.GetCostumeIDList().TakeWhile(id => id != 0).ToList() ?? [];
        foreach (var costume in costumes.Values.Where(costume => own.Contains(costume.costumeTableID)))
        {
            var gradeID = tables.GetCostumeInfoTable(costume.costumeTableID)?.costume_grade_id ?? 0;
            if (tables.GetCostumeGradeTable(gradeID) is not { } grade)
                continue;
            var share = costume.costumeNo == unit.EquipCostumeNo ? 1 : NotWorn;
            Add(EItemAbilityType.HPMax, grade.add_hp * share);
            Add(EItemAbilityType.AtkUp, grade.add_atk * share);
            Add(EItemAbilityType.DefUp, grade.add_def * share);
        }
    }
}
