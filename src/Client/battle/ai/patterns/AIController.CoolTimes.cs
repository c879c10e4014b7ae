/*
 * Counts down what keeps a monster's actions from being chosen again. ActionChoice asks
 * CheckGlobalCool and CheckCool; EndAction, GoesOnWithList and BreakOff start the timers through
 * SetEndActionCoolTime, and UpdateCoolTime lowers them by the battle's delta time. In actionCools
 * and skillCools the entry itself is the lock, whatever its value, while a group is free at 0.
 * Abilities that wait after a loss or return of control are timed here too.
 */
using Kestrin.Engine;

namespace Kestrin.Client.Battle;

/// <summary>The timers of a monster's patterns, in seconds.</summary>
public sealed partial class AIController
{
    /// <summary>What is left, by the action's id. An action that is ready has no entry.</summary>
    readonly Dictionary<int, float> actionCools = [];
    readonly List<UncontrolAbility> uncontrolAbilityApplys = [];

    /// <summary>What is left of each group.</summary>
    float[] GlobalCools = [];

    /// <summary>
    /// Kept apart from actionCools because buffs may change the speed and the rest of these timers,
    /// not of those.
    /// </summary>
    public Dictionary<int, float> skillCools { get; } = [];

    void ResetCoolTimes()
    {
        Array.Clear(GlobalCools);
        actionCools.Clear();
        skillCools.Clear();
        // The objects belong to uncontrolStartAbilitys and uncontrolEndAbilitys and are queued
        // again later, so a half-run count must not stay in them.
        foreach (var ability in uncontrolAbilityApplys)
            ability.elapsedTime = 0;
        uncontrolAbilityApplys.Clear();
    }

    /// <summary>
    /// A group number outside the table of the AI file holds nothing back, nor does an empty list.
    /// </summary>
    bool CheckGlobalCool(List<int> slot)
    {
        foreach (var group in slot)
            if (IsGroup(group) && GlobalCools[group] > 0)
                return false;
        return true;
    }

    bool IsGroup(int group) => UGameStatices.IsAbleArrayLength(GlobalCools.Length, group);

    bool CheckCool(AIActBase _act) => _act.IsSkillCool ? CheckskillCools(_act.ID) : CheckAtionCool(_act.ID);

    bool CheckAtionCool(int _id) => !actionCools.ContainsKey(_id);

    bool CheckskillCools(int _id) => !skillCools.ContainsKey(_id);

    /// <summary>
    /// TryAdd leaves a timer that still runs as it is, whereas a group's timer is set back to its
    /// full time.
    /// </summary>
    void InsertActCool(AIActBase _act) => (_act.IsSkillCool ? skillCools : actionCools).TryAdd(_act.ID, _act.CoolTime);

    void SetEndActionCoolTime(AIActBase endAction)
    {
        if (endAction.CoolTime > 0)
            InsertActCool(endAction);
        foreach (var group in endAction.GlobalCools)
            if (IsGroup(group))
                GlobalCools[group] = GlobalCoolInfos[group];
    }

    public void UpdateCoolTime()
    {
        if (myAIPawn == null || UGameplayInfo.instance is not { } battle)
            return;
        var seconds = battle.ActorDeltaTime;
        if (!Unctrl_GlobalCoolStop || !Pawn.IsAIUncontrolState)
            for (var group = 0; group < GlobalCools.Length; group++)
                GlobalCools[group] = Math.Max(0, GlobalCools[group] - seconds);
        // Overwriting a present key or removing one leaves the enumeration valid; adding one here
        // would break it.
        foreach (var (id, left) in actionCools)
            SetLeft(actionCools, id, left - seconds);
        // With 5 s left, a step of 0.1 s and a speed of 2, 4.8 s remain.
        foreach (var (id, left) in skillCools)
            SetLeft(skillCools, id, left - seconds * CoolSpeed(SkillOf(id)));
        if (Active)
            PrecessTime += seconds;
        UpdateUncontrolAbilities(seconds);
    }

    static void SetLeft(Dictionary<int, float> cools, int id, float left)
    {
        if (left > 0)
            cools[id] = left;
        else
            cools.Remove(id);
    }

    AIActBase? SkillOf(int id)
    {
        foreach (var skill in SkillInfos)
            if (skill.ID == id)
                return skill;
        return null;
    }

    /// <summary>
    /// Passive and active rates multiply, a missing one counting as 1: 1.5 and 0.5 give 0.75.
    /// </summary>
    float CoolSpeed(AIActBase? skill)
    {
        if (skill is { IsUnCtrl_CoolStop: true } && Pawn.IsAIUncontrolState)
            return 0;
        var buffs = Pawn.MyActiveSkillBuff;
        var buffed = skill is { IsDebuffCollTimeImmune: true } ? buffs?.GetImmuneCoolTimeSpeed() : buffs?.Rate_MainCoolSpeed;
        return (Pawn.MyPassiveSkillBuff?.Rate_CoolTimeSpeed ?? 1) * (buffed ?? 1);
    }

    // --- what buffs do to them ---

    int[] ProlongableSkills() => [.. skillCools.Keys.Where(id => SkillOf(id) is not { IsDebuffCollTimeImmune: true })];

    public void AddCoolTimeAll(float addTime)
    {
        foreach (var id in ProlongableSkills())
            skillCools[id] += addTime;
    }

    public void AddCoolTimeOne(float addTime)
    {
        var ids = ProlongableSkills();
        // The skill's own time is the cap: 8 s left of 10 and 5 added give 10.
        if (ids.Length > 0 && SkillOf(ids[Rng.Int(0, ids.Length)]) is { } skill)
            skillCools[skill.ID] = Math.Min(skill.CoolTime, skillCools[skill.ID] + addTime);
    }

    /// <summary>
    /// A rest of 0 or less still bars the skill until the next UpdateCoolTime removes its entry.
    /// </summary>
    public void SubCoolTimeAll(float subTime)
    {
        foreach (var (id, left) in skillCools)
            skillCools[id] = left - subTime;
    }

    public void SubCoolTimeOne(float subTime)
    {
        if (skillCools.Count > 0)
            skillCools[skillCools.Keys.ElementAt(Rng.Int(0, skillCools.Count))] -= subTime;
    }

    // --- abilities around a loss of control ---

    public void SetUnctrlStartApply() => uncontrolAbilityApplys.AddRange(uncontrolStartAbilitys);

    public void SetUnctrlEndApply() => uncontrolAbilityApplys.AddRange(uncontrolEndAbilitys);

    /// <summary>An ability may kill the monster, which empties the list: so each leaves it before it is applied.</summary>
    void UpdateUncontrolAbilities(float seconds)
    {
        for (var i = 0; i < uncontrolAbilityApplys.Count; i++)
        {
            var ability = uncontrolAbilityApplys[i];
            ability.elapsedTime += seconds;
            if (ability.elapsedTime < ability.delayTime)
                continue;
            ability.elapsedTime = 0;
            // Stepping back keeps the ability that slides into this place from being skipped.
            uncontrolAbilityApplys.RemoveAt(i--);
            UActiveBuffBase.ToTargetApplyAbility(Pawn, Pawn, ability.activeAbilityID, 0, true, true);
        }
    }
}
