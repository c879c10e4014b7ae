/*
 * Runs one monster skill at a time on top of the base's course of actions. InitializeCSV fills the
 * slots from the monster's row and must come before StartSkill, which checks the owner, hands the
 * row's actions to BeginActions and marks the slot active. UpdateSystem moves the actions on while
 * that slot is set. After the last one has played, the slot stays taken until EndSkill frees it.
 * The property getters go by table id instead and look the row up again.
 */
using Kestrin.Data;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Client.Battle;

/// <summary>A monster's skills. They have no cool-downs here: its pattern decides when each comes.</summary>
public sealed class USkillSystemMonster : USkillSystemBase
{
    public sealed class UMonsterSkillData(UTable_MonsterSkill row)
    {
        public UTable_MonsterSkill table { get; } = row;
        public UTable_ActiveSkillAbility? abilityTable1 { get; } = Tables.GetActiveSkillAbility(row.skill_ability1);
        public UTable_ActiveSkillAbility? abilityTable2 { get; } = Tables.GetActiveSkillAbility(row.skill_ability2);
        public int SkillTableID => table.id;
    }

    AMonsterPawn? ownerPawn;
    /// <summary>
    /// Index into mobSkillDatas, -1 when idle. IsActiveSkill is derived from it, and the base's
    /// UpdateSystem does nothing without it.
    /// </summary>
    int activeSkillSlotIdx = -1;

    /// <summary>In the order of its row, without gaps.</summary>
    public List<UMonsterSkillData> mobSkillDatas { get; } = [];

    protected override APawn? Caster => ownerPawn;
    public override bool IsActiveSkill => activeSkillSlotIdx >= 0;
    public override int ActiveSkillTableID => Slot(activeSkillSlotIdx)?.SkillTableID ?? 0;

    UMonsterSkillData? Slot(int index) => index >= 0 && index < mobSkillDatas.Count ? mobSkillDatas[index] : null;

    public override bool InitializeCSV(AActor inOwner)
    {
        ownerPawn = inOwner as AMonsterPawn;
        if (ownerPawn?.LevelMonsterTable.table is not { } row)
            return false;
        ReadOnlySpan<int> ids =
        [
            row.skill_id_1,
            row.skill_id_2,
            row.skill_id_3,
            row.skill_id_4,
            row.skill_id_5,
            row.skill_id_6,
            row.skill_id_7,
            row.skill_id_8,
            row.skill_id_9,
            row.skill_id_10,
        ];
        mobSkillDatas.Clear();
        // A row that is not found takes no slot, so an index need not match the column: with only
        // skill_id_2 missing, skill_id_3 gets index 1.
        foreach (var id in ids)
            if (NamedRows.Expect(Tables.GetMonsterSkillTable(id), "monster_skill", id) is { } skill)
                mobSkillDatas.Add(new UMonsterSkillData(skill));
        // Ends what a former use may have left: the slot returns to -1, and a finish callback
        // still waiting is called.
        EndSkill(true);
        return true;
    }

    public override void Dispose()
    {
        base.Dispose();
        ownerPawn = null;
        mobSkillDatas.Clear();
    }

    public override bool StartSkill(int inSlotIndex, DelegateSkillVar? inFinished)
    {
        // Refuses while another skill runs, for a dead, attacking or silenced owner, and for a
        // slot out of range or without its first ability. The second ability may be missing.
        if (
            IsActiveSkill
            || ownerPawn is not { IsDeath: false, StateType: not EStateType.State_Attack } owner
            || owner.HasOnceBuff(EOnceApplyType.Silence)
            || Slot(inSlotIndex) is not { abilityTable1: not null, table: var row }
        )
            return false;
        var loop = new Loop(row.loop_anim, row.loop_time, row.rush_speed, row.rush_accel, row.rush_max_speed);
        BeginActions(row.start_anim, loop, row.end_anim, inFinished);
        SkillTarget = owner.GetEnemy();
        activeSkillSlotIdx = inSlotIndex;
        owner.SetChangeRimLightColor(ERimColorPriority.ReserveSkill, true);
        return true;
    }

    public override void EndSkill(bool isCancel)
    {
        // Freed before the base runs, since a cancel calls the finish callback there, which then
        // finds the monster idle.
        activeSkillSlotIdx = -1;
        ownerPawn?.SetChangeRimLightColor(ERimColorPriority.ReserveSkill, false);
        base.EndSkill(isCancel);
    }

    public override int GetProperties_ActiveAbilityTableID(int inSkillTableID, EAbilityGroupType inGroup)
    {
        // Goes by the given id, so it also answers when that skill is not running. An unknown id
        // gives 0.
        var row = Tables.GetMonsterSkillTable(inSkillTableID);
        return (inGroup == EAbilityGroupType.Group1 ? row?.skill_ability1 : row?.skill_ability2) ?? 0;
    }

    public override void GetProperties_AbilityConditionID(int inSkillTableID, out int conditionID1, out int conditionID2)
    {
        var row = Tables.GetMonsterSkillTable(inSkillTableID);
        conditionID1 = row?.condition1 ?? 0;
        conditionID2 = row?.condition2 ?? 0;
    }

    public override int GetProperties_InstantAbilityID(int inSkillTableID, int inArray) =>
        (Tables.GetMonsterSkillTable(inSkillTableID), inArray) switch
        {
            ({ } row, 1) => row.instant_ability1,
            ({ } row, 2) => row.instant_ability2,
            ({ } row, 3) => row.instant_ability3,
            _ => 0,
        };

    /// <summary>The three marks with which the skill warns on the ground.</summary>
    public void GetProperties_Draggable(int inSkillTableID, out List<int> decalIDs) =>
        decalIDs = Tables.GetMonsterSkillTable(inSkillTableID) is { } row
            ? [row.drag_decal_id1, row.drag_decal_id2, row.drag_decal_id3]
            : [0, 0, 0];
}
