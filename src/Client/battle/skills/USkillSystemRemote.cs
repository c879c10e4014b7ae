/*
 * Carries a hero's skill from choice to end. ReserveSkill or a drag picks CurrentActiveSkill
 * through Choose, StartSkill turns the reservation into a cast, the base's UpdateSystem plays its
 * actions, and EndSkill brings everything back to idle. FlowSkillType says which of these stages
 * holds, and most checks are derived from it and CurrentActiveSkill, so the order in which the two
 * change matters. InitializeCSV must have filled the slots first. While blows land, the property
 * getters find the skill by its table id and pick the entry for its stacks.
 */
using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Client.Battle;

/// <summary>
/// A hero's three skills. One of them is reserved, by a tap, a drag or automatic play; the AI then runs to its target and starts it.
/// The tag hero's chain skill is its main skill, too.
/// </summary>
public sealed partial class USkillSystemRemote : USkillSystemBase
{
    /// <summary>By <see cref="ESkillEnumType"/>.</summary>
    readonly FSkillDateRemote[] skillDatas = [new(), new(), new()];

    ARemotePawn? ownerPawn;

    public FSkillDateRemote MainSkill => skillDatas[(int)ESkillEnumType.Main];
    public FSkillDateRemote SubSkill => skillDatas[(int)ESkillEnumType.Sub];
    public FSkillDateRemote ChainSkill => skillDatas[(int)ESkillEnumType.ChainSkill];

    /// <summary>The one that is aimed, reserved or being cast.</summary>
    public FSkillDateRemote? CurrentActiveSkill { get; set; }
    /// <summary>
    /// One value holds the whole stage, so a skill is never reserved and active at once. The drag
    /// variants remember how it was aimed.
    /// </summary>
    public EFlowSkillType FlowSkillType { get; private set; }

    /// <summary>Its present skill has set off the chain skill.</summary>
    public bool isPlayChainSkill { get; set; }

    public bool IsReserveSkill => FlowSkillType is EFlowSkillType.Reserved or EFlowSkillType.DragReserved;
    public bool IsDragReserveSkill => FlowSkillType == EFlowSkillType.DragReserved;
    public bool IsDragActiveSkill => FlowSkillType == EFlowSkillType.DragActivated;
    public override bool IsActiveSkill => FlowSkillType is EFlowSkillType.Activated or EFlowSkillType.DragActivated;
    /// <summary>
    /// Stays 0 while the skill is only reserved.
    /// </summary>
    public override int ActiveSkillTableID => IsActiveSkill ? CurrentActiveSkill?.table?.id ?? 0 : 0;

    protected override APawn? Caster => ownerPawn;
    ARemoteLeaderPawn? Leader => ownerPawn?.LeaderPawnForRemote;

    // --- finding a skill ---

    public FSkillDateRemote? GetRemoteSkill(ESkillEnumType inType) =>
        inType is >= ESkillEnumType.Main and <= ESkillEnumType.ChainSkill ? skillDatas[(int)inType] : null;

    /// <summary>Main, sub or none: never the chain skill.</summary>
    public ESkillEnumType GetSkillEnumType(int inSkillTableID)
    {
        // Goes by table id, so the tag hero's chain skill is found as Main, the slot that holds
        // the same id.
        foreach (var type in SkillSlots.Both)
            if (skillDatas[(int)type] is { IsValid: true } skill && skill.table?.id == inSkillTableID)
                return type;
        return ESkillEnumType.None;
    }

    /// <summary>
    /// Null for an id that is neither the main nor the sub skill's; the property getters then give
    /// 0.
    /// </summary>
    public FSkillDateRemote? GetSkillData(int inSkillTableID) => GetSkillDataToEnum(GetSkillEnumType(inSkillTableID));

    public FSkillDateRemote? GetSkillDataToEnum(ESkillEnumType inType) =>
        inType == ESkillEnumType.None ? null : MainOrSub(inType);

    /// <summary>
    /// Any type but Main ends up at the sub skill, ChainSkill included.
    /// </summary>
    FSkillDateRemote MainOrSub(ESkillEnumType type) => type == ESkillEnumType.Main ? MainSkill : SubSkill;

    public ESkillEnumType GetUsingSkillEnumType() =>
        CurrentActiveSkill is { IsValid: true, table: { } row } ? GetSkillEnumType(row.id) : ESkillEnumType.None;

    // --- life ---

    public override bool InitializeCSV(AActor inOwner)
    {
        ownerPawn = inOwner as ARemotePawn;
        if (ownerPawn is not { NetUnitData: { } unit } owner || Tables.GetRemoteStatTable(owner.UnitTableID) is not { } row)
            return false;
        // For the tag hero, the main and chain slots get the same skill id but separate data
        // objects.
        Create(ESkillEnumType.Main, owner.IsTagRemote ? row.chain_skill_id : row.main_skill_id);
        Create(ESkillEnumType.Sub, row.sub_skill_id);
        Create(ESkillEnumType.ChainSkill, row.chain_skill_id);
        // Only the main skill is required. The sub and chain skills may be invalid, which is why
        // later calls go through IfValid or test it themselves.
        if (!MainSkill.IsValid)
            return false;
        if (!owner.IsTagRemote)
            LoadSkillGameData(owner);
        return true;

        void Create(ESkillEnumType type, int skillID)
        {
            // The blows of the tag hero's chain skill are looked up in its main slot, which therefore needs that skill's level.
            var learned = owner.IsTagRemote && type == ESkillEnumType.Main ? ESkillEnumType.ChainSkill : type;
            // Uses the slot's own type, not the learned one. The position indexes the saved
            // cool-downs and the battle log's counts, while the learned type only selects the
            // level.
            var position = UGameStatices.ConvertSkillArrayType(owner.TeamSlotType, type);
            skillDatas[(int)type] = new FSkillDateRemote();
            skillDatas[(int)type].CreateSkillData(owner, position, skillID, unit.skillLevels[(int)learned]);
        }
    }

    /// <summary>
    /// In a later zone the cool-downs and the reservation of the player's heroes go on where the last one left them. Opponents are new
    /// there, and begin anew.
    /// </summary>
    void LoadSkillGameData(ARemotePawn owner)
    {
        // Null for opponents and when nothing is saved; the skills then begin with InitCoolTime.
        var saved = owner.IsLocalPlayer && UInGamePlayerData.instance is { IsSavingData: true } stage ? stage : null;
        foreach (var type in SkillSlots.Both)
        {
            if (MainOrSub(type) is not { IsValid: true } skill)
                continue;
            var position = (int)skill.teamSlotSkillType;
            if (saved != null)
                skill.SettingCooltime(saved.saveRemainingCoolTime[position], saved.saveCoolStack[position]);
            else
                skill.InitCoolTime();
            // Restoring or initialising only sets the values; a cool-down that still has time left
            // is started here.
            if (skill.IsRemainingCooltime)
                skill.StartCooltime(skill.coolTime, false);
        }
        // The saved reservation is indexed by the hero's team slot, unlike the cool-downs, which
        // go by skill position. It goes through the owner, after the cool-downs are in place.
        if (saved?.saveSkillStates[(int)owner.TeamSlotType] is { } reserved and not ESkillEnumType.None)
            owner.ReserveSkill(reserved, false);
    }

    public override void UpdateSystem()
    {
        // Runs before the checks below, so a cast still plays to its end when the battle is over,
        // although the cool-downs stop.
        base.UpdateSystem();
        if (ownerPawn is not { IsTagRemote: false } || UInGamePlayerData.instance is { IsGameplayOver: true })
            return;
        // The chain skill is not counted down here: its use depends on the leader's gauge.
        MainSkill.UpdateCooltime();
        SubSkill.UpdateCooltime();
    }

    public override void Dispose()
    {
        // Drops the finish callback without calling it, unlike EndSkill with a cancel.
        base.Dispose();
        ownerPawn = null;
        CurrentActiveSkill = null;
        foreach (var skill in skillDatas)
            skill.Dispose();
    }

    // --- reserving ---

    /// <summary>The tag hero comes onto the field for it, as soon as it has somebody to strike.</summary>
    public bool ReserveSkill(ESkillEnumType inType, bool isDragSkill, bool isTagSkill)
    {
        // Asks only for a valid skill. Whether it may be cast now is the question of
        // IsEnableReserveSkill, which is not asked here.
        if (!Choose(inType, marksGauge: isTagSkill))
            return false;
        FlowSkillType = isDragSkill ? EFlowSkillType.DragReserved : EFlowSkillType.Reserved;
        if (!isTagSkill)
            return true;
        var target = (ownerPawn?.MyVuzuAI as UVuzuAI_Remote)?.GetSkillTargetPawn(Leader?.GetEnemy());
        // Without a target, an undragged skill that needs one keeps the tag hero off the field and
        // shows the gauge as locked. The skill is reserved all the same, so the result is still
        // true.
        if (!isDragSkill && target == null && CurrentActiveSkill is { NeedsTarget: true })
            Leader?.ChainGaugeUI?.SetChangeChainGauge(UIChainGauge.EChainGaugeState.ELock, Leader.ChainGaugeRatio);
        else
            ownerPawn?.MyTagController?.SpawnTagRemote();
        return true;
    }

    public void BeginSkillDragging(ESkillEnumType inType)
    {
        // Dragging only chooses the skill and leaves FlowSkillType alone; the reservation comes
        // with ReserveSkill. For the chain skill, the tag hero is spawned already when the drag
        // begins.
        if (Choose(inType, marksGauge: false) && inType == ESkillEnumType.ChainSkill)
            ownerPawn?.MyTagController?.SpawnTagRemote();
    }

    bool Choose(ESkillEnumType type, bool marksGauge)
    {
        // The mark of the skill that this one replaces.
        if (IsReserveSkill && GetUsingSkillEnumType() is not ESkillEnumType.None and var replaced && replaced != type)
            MainSkill.HUD?.SetReserveSkillMark(replaced, false);
        // Must follow the check above, which reads the replaced skill from this same property.
        CurrentActiveSkill = GetRemoteSkill(type);
        if (CurrentActiveSkill is not { IsValid: true })
            return false;
        MainSkill.HUD?.SetReserveSkillMark(type, true);
        // Passing false also takes away a gauge mark left by an earlier choice.
        Leader?.ChainGaugeUI?.SetReserveSkillMark(marksGauge);
        ownerPawn?.SetChangeRimLightColor(ERimColorPriority.ReserveSkill, true);
        return true;
    }

    /// <param name="isForce">Also when the hero is on its way already.</param>
    public void UnReserveSkill(bool isForce)
    {
        // Tests the chosen skill and not IsReserveSkill, so a drag that never became a reservation
        // is cleared, too. Without force, a hero already in its skill state keeps the reservation.
        if (CurrentActiveSkill == null || !isForce && ownerPawn is { IsAISkillState: true })
            return;
        ClearMarks();
        // One that is being cast is no reservation: only its end unlocks the icons.
        if (!IsActiveSkill)
            FlowSkillType = EFlowSkillType.None;
    }

    void ClearMarks()
    {
        // Finds the mark through CurrentActiveSkill, so this must run before that is set to null
        // or replaced.
        if (GetUsingSkillEnumType() is not ESkillEnumType.None and var type)
            MainSkill.HUD?.SetReserveSkillMark(type, false);
        Leader?.ChainGaugeUI?.SetReserveSkillMark(false);
        ownerPawn?.SetChangeRimLightColor(ERimColorPriority.ReserveSkill, false);
    }

    // --- casting ---

    /// <summary>Starts the reserved skill and spends it.</summary>
    public override bool StartSkill(DelegateSkillVar? inFinished)
    {
        // Comes before the checks, so the marks go even when the start fails.
        ClearMarks();
        if (!IsReserveSkill || ownerPawn is not { } owner || CurrentActiveSkill is not { levelTable: { } level } skill)
            return false;
        // The tag hero has an action of its own when the director plays. Normal and Stack skills
        // share one start action; for other types it depends on the present number of stacks, read
        // here before Spend is called.
        var first =
            owner.IsTagRemote && owner.IsChainSkillDirector() ? level.tag_skill_anim
            : skill.CoolType is ECooltimeType.Normal or ECooltimeType.Stack ? level.start_anim1
            : level.GetStackChnage_StartAnim(skill.currentCooltimeStack);
        // BeginActions would go on without a missing first action. Stopping here leaves the skill
        // reserved and unspent.
        if (!owner.IsExistAnim(first))
        {
            Log.ErrorOnce($"{owner.Name} lacks the action '{first}' of the skill {skill.table?.id}");
            return false;
        }

        var loop = new Loop(level.loop_anim, level.loop_time, level.rush_speed, level.rush_accel, level.rush_max_speed);
        BeginActions(first, loop, level.end_anim, inFinished);
        // IsDragReserveSkill is read from the old value before the new one is assigned. From here
        // on IsActiveSkill holds, and UpdateSystem moves the actions on.
        FlowSkillType = IsDragReserveSkill ? EFlowSkillType.DragActivated : EFlowSkillType.Activated;
        if (owner.IsTagRemote)
            UGameplayInfo.instance?.OnTagStartedSkill(owner, skill);
        else
        {
            // Only heroes other than the tag hero spend the skill and lock their icons. Both icons
            // stay locked until EndSkill, so neither skill can be reserved during the cast.
            skill.Spend();
            foreach (var type in SkillSlots.Both)
                LockSkillIcon(EPriorityLockSkillIconType.PlayingSkill, type);
            UGameplayInfo.instance?.OnRemoteStartedSkill(owner, skill);
        }
        // Holds for the length of the cast; EndSkill sets the leader's automatic priority again.
        if (owner.IsLeaderRemote)
            owner.BlockingPriority = UNavMovement.CNav_LeaderSkillPriority;
        CountUse(owner, skill);
        // Needs FlowSkillType to be set already, since ActiveSkillTableID is 0 before that.
        owner.ClearSubtractBreakStack(ActiveSkillTableID);
        return true;
    }

    static void CountUse(ARemotePawn owner, FSkillDateRemote skill)
    {
        // The achievement counts only the local player's skills, by the first category of their
        // ability. A skill without that ability still enters the battle log below.
        if (owner.IsLocalPlayer && skill.preCheckAbilityTable is { } ability && UInGamePlayerData.instance is { } stage)
            stage.achieve_SkillAbilityCount[(int)ability.ability1_category]++;
        var log = Player.gameplayBattleLog;
        var uses = owner.IsLocalPlayer ? log.mySkillUseCount : log.enemySkillUseCount;
        uses[(int)skill.teamSlotSkillType]++;
    }

    public override void EndSkill(bool isCancel)
    {
        // A reservation that ends without its cast would leave its marks behind.
        if (IsReserveSkill)
            ClearMarks();
        // The state is reset before the base runs, because a cancel calls the finish callback
        // there, and that callback then finds the hero idle with no skill chosen. After a normal
        // end the callback has been called already.
        FlowSkillType = EFlowSkillType.None;
        isPlayChainSkill = false;
        CurrentActiveSkill = null;
        base.EndSkill(isCancel);
        if (ownerPawn is { IsLeaderRemote: true })
            ownerPawn.BlockingPriority = UNavMovement.CNav_LeaderAutoPriority;
        // Takes off only the lock that StartSkill put on; locks of other types are not asked for
        // here.
        foreach (var type in SkillSlots.Both)
            UnlockSkillIcon(EPriorityLockSkillIconType.PlayingSkill, type);
    }

    // --- what its blows carry ---

    /// <summary>A skill with stacks has an entry in its lists for each number of them.</summary>
    int EntryOf(FSkillDateRemote skill) =>
        skill.CoolType == ECooltimeType.Normal || ownerPawn is { IsTagRemote: true } ? 0 : skill.abilityStackChange - 1;

    /// <summary>
    /// Entries count from 0 and stacks from 1: an abilityStackChange of 3 reads entry 2. A value of
    /// 0 gives entry -1, for which the lists answer 0. Normal skills and the tag hero read entry 0.
    /// </summary>
    public override int GetProperties_ActiveAbilityTableID(int inSkillTableID, EAbilityGroupType inGroup) =>
        GetSkillData(inSkillTableID) is { levelTable: { } level } skill ? level.AbilityID(inGroup, EntryOf(skill)) : 0;

    public override void GetProperties_AbilityConditionID(int inSkillTableID, out int conditionID1, out int conditionID2) =>
        (conditionID1, conditionID2) = GetSkillData(inSkillTableID) is { levelTable: { } level } skill
            ? level.ConditionIDs(EntryOf(skill))
            : (0, 0);

    public override int GetProperties_InstantAbilityID(int inSkillTableID, int inArray) =>
        GetSkillData(inSkillTableID) is { levelTable: { } level } skill ? level.InstantAbilityID(inArray, EntryOf(skill)) : 0;

    public override void GetProperties_Draggable(int inSkillTableID, out EDraggableSkillType dragType) =>
        dragType = GetSkillData(inSkillTableID)?.levelTable?.drag_type ?? default;

    // --- cool-downs and locks ---

    /// <summary>Makes every skill ready.</summary>
    public void InitAllSkillCoolTime()
    {
        // The chain skill's cool-down is stopped, too, but only the main and sub icons are
        // unlocked.
        foreach (var skill in skillDatas)
            IfValid(skill)?.StopCooltime();
        foreach (var type in SkillSlots.Both)
            AllUnlockSkillIcon(type);
    }

    public void SubtractCooltime(ESkillEnumType inType, float inSeconds) =>
        IfValid(GetRemoteSkill(inType))?.SubtractCooltime(inSeconds, false);

    public void AddCooltime(ESkillEnumType inType, float inSeconds) =>
        IfValid(GetRemoteSkill(inType))?.AddCooltime(inSeconds, false);

    public void LockSkillIcon(EPriorityLockSkillIconType inLockType, ESkillEnumType inSlotType) =>
        IfValid(MainOrSub(inSlotType))?.LockSkillIcon(inLockType);

    public void UnlockSkillIcon(EPriorityLockSkillIconType inLockType, ESkillEnumType inSlotType) =>
        IfValid(MainOrSub(inSlotType))?.UnlockSkillIcon(inLockType);

    public void AllUnlockSkillIcon(ESkillEnumType inSlotType) => IfValid(MainOrSub(inSlotType))?.AllUnlockIcon();

    /// <summary>
    /// Turns an invalid skill into null, so that the calls above skip it with ?. and do nothing for
    /// a hero without a sub skill.
    /// </summary>
    static FSkillDateRemote? IfValid(FSkillDateRemote? skill) => skill is { IsValid: true } ? skill : null;
}
