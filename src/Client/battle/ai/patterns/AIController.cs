using Kestrin.Engine;
using static Kestrin.Client.Battle.AIDef;
using static Kestrin.Client.Battle.EVuzuAIState;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Client.Battle;

/// <summary>
/// Decides what a monster does next. It queues actions, asks the monster's AI for the state that carries each out, and is told by
/// <see cref="EndAction"/> when that is done.
/// </summary>
public sealed partial class AIController
{
    readonly List<AIActBase> playQueue = [];

    // Filled anew for each choice.
    readonly List<AIActBase> candidates = [],
        bestCandidates = [];

    UVuzuAI_Monster? myAIPawn;
    AIActivity? activity;
    bool hasDeathActBegun;

    /// <summary>The monster has taken up a fight.</summary>
    public bool Active { get; set; }

    /// <summary>Seconds of that fight.</summary>
    public float PrecessTime { get; private set; }

    /// <summary>It looks for an enemy by itself; if not, it begins to after the waiting time.</summary>
    public bool IsFirstAttack { get; set; }
    public float AttackWaitTime { get; set; }

    /// <summary>The action that was started last.</summary>
    public AIActBase? CurAction { get; private set; }

    public AIActBase? CustomAction => activity?.Custom;
    public AIActBase? MasterAction
    {
        get => activity?.Master;
        set => activity?.Master = value;
    }
    public AssaultSession? CurAssaultSession => activity?.Assault;
    public APawn? AssaultTargetPawn => activity?.AssaultTarget;
    public bool IsIgnoreRotation { get; set; }
    public IReadOnlyList<AIActBase> PlayQueue => playQueue;

    public bool isSkipDeathAct { get; set; }
    public bool isPlayDeathAct { get; set; }
    public bool isEndDeathAct { get; set; }
    public bool IsEnableDeathAct => deathActInfos.Count > 0 && !isSkipDeathAct;

    /// <summary>A death act has really been chosen, and is not over.</summary>
    public bool IsInDeathAct => hasDeathActBegun && isPlayDeathAct && !isEndDeathAct;

    // There are actions only after SetAI, which brings the monster.
    UVuzuAI_Monster AI => myAIPawn!;
    AMonsterPawn Pawn => AI.myPawnForMonster;
    UNavMovement? Movement => myAIPawn?.NavMovement;
    float EnemyDistance => DistanceTo(Pawn.GetEnemy());

    float DistanceTo(APawn? other) => other == null ? 0 : Movement?.TargetDistance(other) ?? 0;

    public void ResetAI()
    {
        DropActivity();
        playQueue.Clear();
        TargetPawn = null;
        PrecessTime = 0;
        Active = false;
        ResetCoolTimes();
    }

    // --- choosing ---

    public void AIUpdate()
    {
        if (myAIPawn == null)
            return;
        if (playQueue.Count > 0)
            ProcessAction();
        else if (AI.IsAIState(VuzuAI_Idle))
        {
            // A list or group may have had nothing to play.
            BreakOff();
            if (IsInDeathAct)
                EndDeathAct();
            else
                ChooseNormalPattern();
        }
        else if (CurAction != null && (AI.IsAIState(VuzuAI_EnemyFollow) || AI.IsAIState(VuzuAI_Escape)))
            ChooseAssaultPattern(CurAction.Slot, true);
    }

    void ChooseNormalPattern()
    {
        var distance = EnemyDistance;
        if (distance > MaxNearValue)
        {
            Active = false;
            Pawn.SetEnemy(null);
            return;
        }
        var isSilenced = Pawn.HasOnceBuff(EOnceApplyType.Silence);
        candidates.Clear();
        foreach (var skill in SkillInfos)
            if ((!isSilenced || skill.IsDebuffSilence) && IsInRange(skill, distance))
                candidates.Add(skill);
        for (var band = 0; band < NearValues.Count; band++)
            if (NearValues[band].min <= distance && distance <= NearValues[band].max)
                candidates.AddRange(normalPatterns[band]);
        InsertPlayQueue(ActionChoice(candidates));
    }

    bool IsInRange(AIActBase skill, float enemyDistance) =>
        skill.Target switch
        {
            GazeTarget.Enemy => skill.CheckRange(enemyDistance),
            GazeTarget.Ally => FIndTarget(GazeTarget.Ally, skill.SearchData) is { } ally && skill.CheckRange(DistanceTo(ally)),
            _ => false,
        };

    void ChooseAssaultPattern(int _slot, bool checkRange)
    {
        if (AssaultAt(_slot) is not { ActList.Count: > 0 } assault)
            return;
        var distance = EnemyDistance;
        candidates.Clear();
        foreach (var act in assault.ActList)
            if (!checkRange || act.CheckRange(distance))
                candidates.Add(act);
        InsertPlayQueue(ActionChoice(candidates));
    }

    AssaultSession? AssaultAt(int slot) =>
        UGameStatices.IsAbleArrayLength(assaultPatterns.Count, slot) ? assaultPatterns[slot] : null;

    AIActBase? ActionChoice(List<AIActBase> _actList)
    {
        bestCandidates.Clear();
        foreach (var act in _actList)
        {
            if (!IsReady(act) || bestCandidates.Count > 0 && act.Priority < bestCandidates[0].Priority)
                continue;
            if (bestCandidates.Count > 0 && act.Priority > bestCandidates[0].Priority)
                bestCandidates.Clear();
            bestCandidates.Add(act);
        }
        return bestCandidates.Count switch
        {
            0 => null,
            1 => bestCandidates[0],
            _ => RandomChoice(bestCandidates),
        };
    }

    bool IsReady(AIActBase act) =>
        (act.ReqBuff is not { } needed || CheckBuff(needed.buffID, needed.slot))
        && (act.LimitBuff is not { } barring || !CheckBuff(barring.buffID, barring.slot))
        && CheckGlobalCool(act.GlobalCools)
        && CheckCool(act)
        && CheckStartTime(act.StartTime)
        && act.CheckReq(Pawn.MyActorStat?.HealthRatio ?? 0);

    bool CheckStartTime(float _time) => _time < PrecessTime;

    bool CheckBuff(int _id, int _slot)
    {
        if (Pawn.MyActiveSkillBuff is not { } buffs)
            return false;
        foreach (var buff in buffs.TickBuffDatas)
            if (buff.SkillAbilityTable?.id == _id && (int)buff.arrayAbilityType + 1 == _slot)
                return true;
        return false;
    }

    /// <summary>By their rates; nothing when all of them are 0.</summary>
    static AIActBase? RandomChoice(List<AIActBase> _actList)
    {
        var total = 0;
        foreach (var act in _actList)
            total += act.Rate;
        var left = Rng.Int(1, total + 1);
        foreach (var act in _actList)
        {
            left -= act.Rate;
            if (left <= 0)
                return act;
        }
        return null;
    }

    static bool PassesChance(AIActBase act) => act.Chance is 0 or 100 || act.Chance >= Rng.Int(1, 100);

    // --- the queue ---

    /// <summary>What a member of a custom list brings along goes before the rest of that list.</summary>
    void InsertPlayQueue(AIActBase? item)
    {
        if (item != null)
            playQueue.Insert(CustomAction == null ? playQueue.Count : 0, item);
    }

    public void ClearPlayQueueList() => playQueue.Clear();

    /// <summary>The stage's script asks for a skill, by its place in <see cref="SkillInfos"/>.</summary>
    public bool OnPlaySkillForKismet(int inSkillSlotIdx, bool bImmediate)
    {
        if (!UGameStatices.IsAbleArrayLength(SkillInfos.Count, inSkillSlotIdx))
            return false;
        if (bImmediate)
        {
            MasterAction = null;
            ClearCustomInfo();
            playQueue.Clear();
        }
        playQueue.Add(SkillInfos[inSkillSlotIdx]);
        return true;
    }

    // --- starting ---

    void ProcessAction()
    {
        if (playQueue.Count == 0)
            return;
        var act = playQueue[0];
        playQueue.RemoveAt(0);
        CurAction = act;
        activity ??= new(Pawn);
        if (act.UseCount != 0)
            act.curUseCount++;
        act.curloopCount++;
        switch (act.ActType)
        {
            case AIActBase.Type.Anim:
                ProcessAnim(act);
                break;
            case AIActBase.Type.Skill:
                ProcessSkill(act);
                break;
            case AIActBase.Type.Custom:
                ProcessCustom(act);
                break;
            case AIActBase.Type.Assault:
                ProcessAssault(act);
                break;
            case AIActBase.Type.Random:
                ProcessRandom(act);
                break;
        }
    }

    void ProcessAnim(AIActBase _act) => StartAimed(_act, VuzuAI_Anim);

    void ProcessSkill(AIActBase _act) => StartAimed(_act, VuzuAI_Skill);

    void StartAimed(AIActBase act, EVuzuAIState state)
    {
        SetTarget(act);
        // A death act is played even when nobody is near.
        if (act.Target != GazeTarget.Point && TargetPawn == null && !IsInDeathAct)
        {
            // Another round would find no target either.
            act.curloopCount = act.LoopMax;
            EndAction();
            return;
        }
        AI.NextAIState = state;
        IsIgnoreRotation = act.IsIgnoreRotation;
    }

    void ProcessAssault(AIActBase _act)
    {
        if (AssaultAt(_act.Slot) is not { } assault)
            return;
        AI.NextAIState = VuzuAI_EnemyFollow;
        activity?.BeginAssault(assault, FIndTarget(assault.Target, assault.SearchData));
        if (assault.Target == GazeTarget.Point)
        {
            var point = FindPoint(assault.SearchData);
            TargetPos = point?.Transform.Position ?? default;
            AI.NextAIState = point == null ? VuzuAI_EnemyFollow : VuzuAI_Escape;
        }
        AI.delayTime = assault.DuringTime;
        SetMasterAction(_act);
        // It holds back the rest of the custom list until it has ended.
        if (CustomAction != null)
            InsertPlayQueue(_act);
    }

    void ProcessCustom(AIActBase _act)
    {
        if (UGameStatices.IsAbleArrayLength(customPatterns.Count, _act.Slot))
            foreach (var member in customPatterns[_act.Slot])
            {
                if (!PassesChance(member))
                    continue;
                playQueue.Add(member);
                if (member.ActType == AIActBase.Type.Assault)
                    ChooseAssaultPattern(member.Slot, false);
            }
        SetCustomAction(_act);
    }

    void ProcessRandom(AIActBase _act)
    {
        if (!UGameStatices.IsAbleArrayLength(randomPatterns.Count, _act.Slot))
            return;
        InsertPlayQueue(RandomChoice(randomPatterns[_act.Slot]));
        SetMasterAction(_act);
    }

    void SetMasterAction(AIActBase _act) => MasterAction ??= _act;

    void SetCustomAction(AIActBase _act) => activity?.Custom ??= _act;

    // --- ending ---

    /// <summary>What is running has ended: an action, the group that it belongs to, or a custom list of which nothing is left.</summary>
    public void EndAction()
    {
        if (activity == null || CurAction == null)
            return;
        // An assault that has held back the rest of its custom list.
        if (MasterAction != null && playQueue is [{ ActType: AIActBase.Type.Assault }, ..])
            playQueue.RemoveAt(0);
        var isLast = playQueue.Count == 0;
        var finished = (isLast ? CustomAction : null) ?? MasterAction ?? CurAction;
        var isRepeated = finished.isLoop && !IsHeld;
        SetEndActionCoolTime(finished);
        if (isRepeated)
        {
            InsertPlayQueue(finished);
            // A list or group asks for no state itself: its members are taken from the queue there.
            AI.NextAIState = VuzuAI_Idle;
        }
        else
            RestAfter(finished);

        if (isLast || !GoesOnWithList())
            DropActivity();
        if (isRepeated && isLast)
            ProcessAction();
        else if (playQueue.Count == 0 && IsInDeathAct)
            EndDeathAct();
    }

    /// <summary>A stun, a film or its death has ended the action, and has asked for a state of its own.</summary>
    bool IsHeld => Pawn.IsAIUncontrolState || AI.NextAIState is VuzuAI_Cinematic or VuzuAI_None;

    void RestAfter(AIActBase act)
    {
        act.curloopCount = 0;
        if (IsHeld)
            return;
        if (act.DelayTime > 0)
            AI.delayTime = act.DelayTime;
        AI.NextAIState = act.DelayTime > 0 ? VuzuAI_Delay : VuzuAI_Idle;
    }

    /// <summary>The rest of a custom list is given up when its next action can't reach the enemy.</summary>
    bool GoesOnWithList()
    {
        var hadMaster = MasterAction != null;
        ClearAssaultInfo();
        if (CustomAction == null)
            return false;
        if (hadMaster || playQueue[0].CheckRange(EnemyDistance))
            return true;
        SetEndActionCoolTime(CustomAction);
        playQueue.Clear();
        return false;
    }

    /// <summary>
    /// The monster is kept from going on. A custom list counts as played; an action or an assault may be chosen again at once.
    /// </summary>
    public void BreakOff()
    {
        if (activity == null)
            return;
        if (CustomAction != null)
            SetEndActionCoolTime(CustomAction);
        CurAction?.curloopCount = 0;
        CustomAction?.curloopCount = 0;
        MasterAction?.curloopCount = 0;
        playQueue.Clear();
        DropActivity();
    }

    void DropActivity()
    {
        activity?.End();
        activity = null;
    }

    void ClearCustomInfo() => activity?.Custom = null;

    public void ClearAssaultInfo() => activity?.EndAssault();

    // --- its last act ---

    /// <summary>Whether the monster plays an act before it dies.</summary>
    public bool SetDeathAction()
    {
        if (deathActInfos.Count == 0)
            return false;
        if (deathActInfos.Find(PassesChance) is { } act)
        {
            // It begins at once, whatever the monster is doing or suffering.
            if (Pawn.IsActiveSkill)
                Pawn.EndSkill(true);
            Pawn.MyActiveSkillBuff?.EndUncontrol();
            AI.ForceNextAIState = VuzuAI_Idle;
            ResetAI();
            InsertPlayQueue(act);
            if (act.ActType == AIActBase.Type.Assault)
                ChooseAssaultPattern(act.Slot, false);
        }
        else
            playQueue.Clear();
        isPlayDeathAct = true;
        return hasDeathActBegun = playQueue.Count > 0;
    }

    void EndDeathAct()
    {
        isEndDeathAct = true;
        Pawn.OnDie();
    }
}
