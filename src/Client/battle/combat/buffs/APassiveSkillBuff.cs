/*
 * Gathers a pawn's passive skills, starts them when their conditions hold, ticks them and ends
 * them. InitializeCSV fills PassiveDatas by the kind of pawn and applies what holds at once; stage
 * and guild bonuses join later through AddBonus, and skills tied to health wait in the list for
 * OnEvent_ModifyHP. ApplyPassiveSkill turns a skill's table row into buffs, which OnFrame ticks
 * until the skill runs out of time or is shut down, and then drops it. The flags bUsed and
 * bShutdown carry a skill through this life and are not set back, so a skill starts at most once.
 * Shutdown empties everything and opens the way for a new InitializeCSV.
 */
using System.Diagnostics.CodeAnalysis;
using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Client.Battle;

/// <summary>A pawn's passive skills: those of its leaders or its own, of the stage and of the kind of battle.</summary>
public sealed partial class APassiveSkillBuff : Component
{
    /// <summary>
    /// The highest number of passives that are read from a monster's row; ids beyond it are
    /// ignored.
    /// </summary>
    const int MonsterPassives = 5;

    /// <summary>One passive skill. It waits for its condition, is used once, and never returns when it is shut down.</summary>
    public sealed class FPassiveData(UTable_PassiveSkill skill)
    {
        public readonly UTable_PassiveSkill passiveTable = skill;
        /// <summary>
        /// Without a condition row the skill never starts: both the check at gathering and the one
        /// on a change of health pass it over.
        /// </summary>
        public readonly UTable_PassiveSkillCondition? conditionTable = Tables.GetPassiveSkillCondition(
            skill.leader_skill_condition
        );
        public readonly UTable_PassiveSkillAbility? abilityTable = Tables.GetPassiveSkillAbilityTable(skill.leader_skill_ability);
        public readonly List<UPassiveBuffBase> activeAbilitys = [];
        /// <summary>
        /// Waiting is neither flag, in force is bUsed alone, and over is bShutdown, whether or not
        /// the skill was ever used.
        /// </summary>
        public bool bUsed,
            bShutdown;

        /// <summary>It is the tag hero's.</summary>
        public bool bChainLeader;

        /// <summary>Its age in seconds, if it has a limit.</summary>
        public float flowTime;

        /// <summary>Is added to its abilities' values.</summary>
        public float regionRaidBuffValue;

        public bool IsActive => bUsed && !bShutdown;

        public void Shutdown()
        {
            // Set before the buffs are told, so that IsActive is already false if a buff's
            // OnShutdown leads to UpdateSum, which then leaves this skill out.
            bShutdown = true;
            foreach (var buff in activeAbilitys)
                buff.OnShutdown();
        }

        public void Dispose()
        {
            bShutdown = true;
            foreach (var buff in activeAbilitys)
                buff.Dispose();
        }
    }

    /// <summary>
    /// One flag for each source, as the three are called for separately. They keep a second call
    /// from adding the same skills twice, until Shutdown clears them.
    /// </summary>
    bool bInitPassive,
        bInitStageMasterPassive,
        bInitGuildDominionPassive;

    public APawn? OwnerPawn { get; private set; }
    public List<FPassiveData> PassiveDatas { get; } = [];
    public bool IsActiveTick { get; private set; } = true;

    // --- gathering ---

    /// <summary>Gathers the skills once; on the hero of a later zone it only shows them again.</summary>
    public void InitializeCSV(APawn inOwner)
    {
        // Replaced even when the skills are kept, since the buffs must show themselves on the new
        // hero. Conditions and abilities read it too, so it has to come first.
        OwnerPawn = inOwner;
        if (bInitPassive)
        {
            foreach (var skill in PassiveDatas)
                if (skill.IsActive)
                    skill.activeAbilitys.ForEach(buff => buff.OnReflashBuffVisual());
            return;
        }

        if (inOwner is ARemotePawn hero)
            Gather(hero);
        else if (inOwner is AMonsterPawn monster)
            Gather(monster);
        // Goes by index, because a foreach would throw if applying a skill changed the list.
        // Skills whose condition fails stay in it, which is how those for low health get their
        // turn later.
        for (var i = 0; i < PassiveDatas.Count; i++)
            if (IsActivePassiveCondition(PassiveDatas[i]))
                ApplyPassiveSkill(PassiveDatas[i], false);
        bInitPassive = IsActiveTick = true;
    }

    void Gather(ARemotePawn hero)
    {
        var leaders = Add(LeaderSkillOf(hero.LeaderPawn));
        var tags = LeaderSkillOf(UGameplayInfo.instance?.GetRemotePawn(hero, ETeamSlotType.TeamSlot_TagForLeader));
        // The tag hero's skill is added second and judged against the leader's. Without a tag hero
        // the comparison yields null, which isn't true, so nothing is added.
        if (tags?.CountsBeside(leaders?.passiveTable) == true)
            Add(tags)?.bChainLeader = true;

        var scene = Player.playerSceneData;
        if (hero.IsLocalPlayer)
            AddStageAbilities(StageAbilityTargetType.AllyAll);
        foreach (
            var id in OfSide(
                hero.InGameSpawnType,
                scene.inGamePVPLocalPassiveBuffTableIDs,
                scene.inGamePVPMatchPassiveBuffTableIDs
            )
        )
            Add(Tables.GetPassiveSkillTable(id));
    }

    void Gather(AMonsterPawn monster)
    {
        var ids = Tables.GetMonsterTable(monster.monsterTableID)?.passive_skill_id ?? [];
        // The smaller of the two lengths keeps the span within the array: 7 ids give the first 5,
        // and 3 ids give all 3.
        foreach (var id in ids.AsSpan(0, Math.Min(ids.Length, MonsterPassives)))
            Add(NamedRows.Expect(Tables.GetPassiveSkillTable(id), "passive_skill", id));
        AddStageAbilities(StageAbilityTargetType.EnemyAll);
    }

    static UTable_PassiveSkill? LeaderSkillOf(ARemotePawn? hero) =>
        hero == null ? null : Tables.GetPassiveSkillTable(Tables.GetRemoteStatTable(hero.UnitTableID)?.leader_skill_id ?? 0);

    /// <summary>
    /// Picks the list for the hero's own side or for the opponent's; a pawn spawned in any other
    /// way gets an empty one.
    /// </summary>
    static List<int> OfSide(ESpawnActorType side, List<int> own, List<int> opponents) =>
        side switch
        {
            ESpawnActorType.Spawn_LocalRemote => own,
            ESpawnActorType.Spawn_MatchRemote => opponents,
            _ => [],
        };

    void AddStageAbilities(StageAbilityTargetType side)
    {
        foreach (var ability in Player.playerSceneData.inGameStageAbilitys)
            if (ability.target == (int)side)
                Add(Tables.GetPassiveSkillTable(ability.passive_id));
    }

    FPassiveData? Add(UTable_PassiveSkill? row)
    {
        // Takes a missing row and adds nothing, so that callers can hand over a table lookup
        // unchecked.
        if (row == null)
            return null;
        PassiveDatas.Add(new(row));
        return PassiveDatas[^1];
    }

    /// <summary>The bonus for the stars that the player has won in this stage.</summary>
    public void SetActiveStageMasterBonus()
    {
        if (bInitStageMasterPassive)
            return;
        // Set before the conditions are looked at, so the bonus gets one try in each life, even if
        // the stage doesn't grant it.
        bInitStageMasterPassive = true;
        if (
            OwnerPawn is ARemotePawn { IsLocalPlayer: true }
            && UInGamePlayerData.instance?.FirstStageSceneTableID is { } stage
            && UGameStatices.UseStageClearType(stage)
        )
            AddBonus(Tables.GetStageEnterTable(stage)?.master_ability ?? 0);
    }

    /// <summary>The bonuses for the tiles that this side's guild holds.</summary>
    public void SetActiveGuildDominionBonus(ESpawnActorType inSpawnActorType)
    {
        if (bInitGuildDominionPassive || OwnerPawn is not ARemotePawn)
            return;
        bInitGuildDominionPassive = true;
        var war = Player.playerGuildDominionData;
        OfSide(inSpawnActorType, war.playerPassvieSkillTableIdList, war.enemyPassiveSkillTableIdList).ForEach(AddBonus);
    }

    void AddBonus(int id)
    {
        if (Tables.GetPassiveSkillTable(id) is not { } row)
            return;
        var bonus = new FPassiveData(row);
        // Unlike a gathered skill, a bonus that doesn't hold now is dropped and not kept waiting,
        // so one tied to health would never start from here. The check must come before applying,
        // as it may also set regionRaidBuffValue, which the buffs are given.
        if (!IsActivePassiveCondition(bonus))
            return;
        PassiveDatas.Add(bonus);
        ApplyPassiveSkill(bonus, true);
        UpdateParty();
    }

    /// <summary>A bonus comes after the party's values have been added up. Who is unhurt stays so with more health.</summary>
    void UpdateParty()
    {
        if (OwnerPawn is not ARemotePawn { IsTagRemote: false, MyActorStatForRemote: { } stat })
            return;
        // The ratio has to be read before the maximum changes. With 500 of 1000 health and a new
        // maximum of 1200, 0.5 is carried over and the party has 600.
        var health = stat.Union_HealthRatio;
        stat.UnionReflashAllStat(false, true);
        stat.Union_HealthPoint = Amounts.Ceiling(health * stat.Union_HealthPointMax);
    }

    // --- conditions ---

    bool IsActivePassiveCondition(FPassiveData inData)
    {
        if (inData.bUsed || inData.bShutdown || inData.conditionTable is not { } row || OwnerPawn == null)
            return false;
        var style = (int)OwnerPawn.BattleType;
        // Conditions on health have no arm and so yield false here; OnEvent_ModifyHP decides on
        // them. With DoubleType, values of 1 and 3 accept a pawn of battle type 1 or 3.
        return row.skill_condition switch
        {
            EPassiveSkillConditionType.Type => style == (int)row.ivalue1,
            EPassiveSkillConditionType.DoubleType => style == (int)row.ivalue1 || style == (int)row.ivalue2,
            EPassiveSkillConditionType.Group => (int?)OwnerPawn.UnitTable?.unit_group == (int)row.ivalue1,
            EPassiveSkillConditionType.Team => true,
            EPassiveSkillConditionType.Master => IsMastered(inData, (int)row.ivalue1),
            _ => false,
        };
    }

    /// <summary>The realm's buff from the server stands in for missing stars, and raises the bonus of those who have them.</summary>
    static bool IsMastered(FPassiveData skill, int neededStars)
    {
        var scene = Player.playerSceneData;
        // With 3 stars needed and 2 won, the answer is false without a realm buff, and true with
        // one but with no raise. With 3 won and the buff on, it is true and the skill also takes
        // the buff's amount.
        var hasStars = UGameStatices.GetStageClearRankCount((int)scene.selectStageClearTypeData) >= neededStars;
        var realm = UGameStatices.GetRealmType(Tables.GetStageAttributeTable(scene.firstStageSceneTableID)?.stage_group_id ?? 0);
        if (realm == ERealmType.None || !Player.IsBuffNationEnable(realm))
            return hasStars;
        if (hasStars)
            skill.regionRaidBuffValue = Player.GetBuffNationValueAmount(realm);
        return true;
    }

    /// <summary>Switches the skills that hold below a share of the health.</summary>
    public void OnEvent_ModifyHP(int inOldHP, out bool isReflashUnionStat)
    {
        isReflashUnionStat = false;
        for (var i = 0; i < PassiveDatas.Count; i++)
        {
            var skill = PassiveDatas[i];
            if (skill.bShutdown || skill.conditionTable is not { } row || OwnerPawn?.MyActorStat is not { } stat)
                continue;
            var isForLeader = row.skill_condition == EPassiveSkillConditionType.LeaderHealthPercent;
            if (!isForLeader && row.skill_condition != EPassiveSkillConditionType.HealthPercent)
                continue;
            // Such a skill could never hold: a leader's condition on a hero who isn't the leader,
            // or no threshold at all. It is shut down so that OnFrame can remove it.
            if (isForLeader && OwnerPawn is { IsRemoteActor: true, IsRemoteLeader: false } || row is { ivalue1: 0, ivalue2: 0 })
            {
                skill.Shutdown();
                continue;
            }

            // True as soon as one health skill is still open, even if this change of health
            // switches nothing.
            isReflashUnionStat = true;
            var holds = IsLowEnough(row, stat);
            // Health that climbs back over the threshold ends a used skill for good, while an
            // unused one goes on waiting.
            if (holds && !skill.bUsed)
            {
                // A skill that holds at no health saves its owner, once.
                stat.Union_HealthPoint = Math.Max(1, stat.Union_HealthPoint);
                ApplyPassiveSkill(skill, true);
            }
            else if (!holds && skill.bUsed)
                skill.Shutdown();
        }
    }

    /// <summary>The first value is a share for the living; the second one that also counts a deadly blow.</summary>
    static bool IsLowEnough(UTable_PassiveSkillCondition row, AStatBase stat)
    {
        // With a maximum of 1000 and a first value of 0.5 the limit is 500: health of 499 holds,
        // 500 and 0 don't. The same share as second value also holds at 0. If both are set, the
        // first one counts.
        var health = stat.Union_HealthPoint;
        if (row.ivalue1 > 0)
            return health >= 1 && health < Amounts.Floor(row.ivalue1 * stat.Union_HealthPointMax);
        return row.ivalue2 > 0 && health < Amounts.Floor(row.ivalue2 * stat.Union_HealthPointMax);
    }

    // --- life ---

    /// <summary>Whether any buff came of it.</summary>
    bool ApplyPassiveSkill(FPassiveData inData, bool isPlayingApply)
    {
        if (inData.abilityTable is not { } row)
            return false;
        // The skill must count as active before its buffs enter, or a sum taken in OnEnter would
        // miss them. For the same reason each buff joins activeAbilitys before it is initialised.
        inData.bUsed = true;
        ReadOnlySpan<EPassiveAbilityType> kinds = [row.ability1, row.ability2, row.ability3];
        // Stops early if a buff shuts its own skill down while it enters.
        for (var place = 0; place < kinds.Length && !inData.bShutdown; place++)
        {
            if (!IsApplyAbility(kinds[place]) || GetAbilityDataPool(kinds[place]) is not { } buff)
                continue;
            inData.activeAbilitys.Add(buff);
            buff.Initialize(this, row, (EArrayPassiveAbility)place, isPlayingApply, inData.regionRaidBuffValue);
            buff.OnEnter();
        }
        return inData.activeAbilitys.Count > 0;
    }

    bool IsApplyAbility(EPassiveAbilityType kind) =>
        kind is not (EPassiveAbilityType.SetActive1 or EPassiveAbilityType.SetActive2) || OwnerPawn is { IsBuffHolder: true };

    /// <summary>
    /// Rests on the order of the enum: a new member placed inside one of the ranges gets that
    /// range's class, and one outside them becomes a stat buff. The plain base class does nothing
    /// special here; such an ability is found through IsAppliedAbility.
    /// </summary>
    static UPassiveBuffBase? GetAbilityDataPool(EPassiveAbilityType kind) =>
        kind switch
        {
            <= EPassiveAbilityType.None or >= EPassiveAbilityType.Max => null,
            EPassiveAbilityType.SetActive1 or EPassiveAbilityType.SetActive2 => new UPassiveBuff_SetActive(),
            >= EPassiveAbilityType.Heal and <= EPassiveAbilityType.HealAttackPer => new UPassiveBuff_Cycle(),
            >= EPassiveAbilityType.UncontrolResist1 and <= EPassiveAbilityType.UncontrolResist3 =>
                new UPassiveBuff_UncontrolResist(),
            >= EPassiveAbilityType.ReflectDeBuff1 and <= EPassiveAbilityType.ReflectDeBuff3 => new UPassiveBuff_ReflectDebuff(),
            EPassiveAbilityType.DamageLimit => new UPassiveBuff_DamageLimit(),
            EPassiveAbilityType.DeBuffResist or EPassiveAbilityType.Gigantes or >= EPassiveAbilityType.SilenceResist =>
                new UPassiveBuffBase(),
            _ => new UPassiveBuff_Stat(),
        };

    public override void OnFrame()
    {
        if (!IsActiveTick || !OwnerPawn.Lives() || UGameplayInfo.instance is not { } battle)
            return;
        // Backwards, so that a removal doesn't skip a neighbour. The upper bound is checked as
        // well, because a tick may shorten or empty the list.
        for (var i = PassiveDatas.Count - 1; i >= 0 && i < PassiveDatas.Count; i--)
        {
            var skill = PassiveDatas[i];
            var limit = skill.passiveTable.leader_skill_time_value;
            // Time runs for a waiting skill too, so it can expire unused. A limit of 10 ends it in
            // the first frame past 10 seconds; 0 means no limit.
            if (!skill.bShutdown && limit > 0 && (skill.flowTime += battle.ActorDeltaTime) > limit)
                skill.Shutdown();
            for (var k = 0; k < skill.activeAbilitys.Count && skill.IsActive; k++)
                skill.activeAbilitys[k].OnTick();
            // Removes by object and not by index, since a tick may have moved the skill within the
            // list.
            if (skill.bShutdown)
                PassiveDatas.Remove(skill);
        }
    }

    /// <summary>Drops all skills; they are gathered anew for the owner's next life.</summary>
    public void Shutdown()
    {
        bInitPassive = bInitStageMasterPassive = bInitGuildDominionPassive = IsActiveTick = false;
        foreach (var skill in PassiveDatas)
            skill.Dispose();
        // The list, sums and counts are emptied after the buffs are disposed of, so that whatever
        // a Dispose still changes in them ends at zero.
        PassiveDatas.Clear();
        Array.Clear(sums);
        Array.Clear(unControlResist);
        Array.Clear(debuffReflect);
    }

    public override void OnDestroyed()
    {
        // Comes before the owner is let go, so that buffs can still reach the pawn while they are
        // disposed of.
        Shutdown();
        OwnerPawn = null;
    }

    // --- what is in force ---

    public bool IsAppliedAbility(EPassiveAbilityType inType) => IsAppliedAbility(inType, out _);

    public bool IsAppliedAbility(EPassiveAbilityType inType, [NotNullWhen(true)] out UPassiveBuffBase? refPassiveBuffBase)
    {
        // Gives the first match in the order of gathering; further buffs of the same kind aren't
        // reported.
        foreach (var skill in PassiveDatas)
        foreach (var buff in skill.activeAbilitys)
            if (skill.IsActive && buff.AbilityType == inType && inType != EPassiveAbilityType.None)
            {
                refPassiveBuffBase = buff;
                return true;
            }
        refPassiveBuffBase = null;
        return false;
    }
}
