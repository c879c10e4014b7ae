using Kestrin.Engine;

namespace Kestrin.Client.Battle;

/// <summary>The tutorial events of a zone; it passes on what the director tells it to those that are still active.</summary>
public class ATutorialEventGroup : Component
{
    public ATutorialEventComponent?[] eventComps = [];

    public void OnMonsterBattle(int spawnKey) =>
        StageScript.Tell(eventComps, spawnKey, static (one, key) => one.OnBattleMonster(key));

    public void OnMonsterHealth(AMonsterPawn monster) =>
        StageScript.Tell(eventComps, monster, static (one, hurt) => one.OnMonsterHealth(hurt));

    public void OnDeadMonster(int spawnKey) =>
        StageScript.Tell(eventComps, spawnKey, static (one, key) => one.OnDeadMonster(key));

    public void OnMonsterSpawnGroup(int groupID) =>
        StageScript.Tell(eventComps, groupID, static (one, id) => one.OnSpawnGroup(id));

    public void OnMonsterSkill(int spawnKey, int skillSlot) =>
        StageScript.Tell(
            eventComps,
            (spawnKey, skillSlot),
            static (one, cast) => one.OnMonsterSkill(cast.spawnKey, cast.skillSlot)
        );
}

/// <summary>Starts a tutorial, once, when something happens in the battle. Outside the tutorial's battle it does nothing.</summary>
public class ATutorialEventComponent : Component
{
    public enum EEventCondition
    {
        InBound,
        MonsterBattle,

        /// <summary>The watched monster has less than <see cref="checkHPPercent"/>.</summary>
        HPPercentDown,
        SpawnGroup,
        MonsterSkill,
    }

    public enum EEventDeactiveCondition
    {
        Once,

        /// <summary>It also fires when all of <see cref="deadUniqueKey"/> have died; with none listed, the first death ends it.</summary>
        MonsterDead,
    }

    /// <summary>The row of the tutorial's flow to start with.</summary>
    public int tutorialID;
    public EEventCondition condition;

    /// <summary>When not 0, it fires only while this row of the flow was the last one.</summary>
    public int TutorialConditionId;

    /// <summary>Seconds between the condition and the tutorial.</summary>
    public float SpawnDelayTime;
    public int SpawnGroupId,
        SkillMonsterUniqueKey = -1,
        SkillSlot,
        checkHPPercent = 50;

    /// <summary>The spawn key of the watched monster.</summary>
    public int EventBattleUniqueKey;
    public EEventDeactiveCondition deactiveCondition;
    public int[] deadUniqueKey = [];

    /// <summary>While set, only deaths are noticed.</summary>
    public bool isActiveDelayTime;

    bool isStartTutorial;

    float checkHPRatio => checkHPPercent / 100f;

    bool MayStart =>
        ASpawnKismet.instance?.onStartTutorial != null
        && (TutorialConditionId == 0 || UIGTutoMgr.Instance?.curID == TutorialConditionId);

    public override void OnCreated() => StageScript.PrepareVolume(this, isOpen: condition == EEventCondition.InBound);

    public void OnBattleMonster(int inSpawnUniqueKey) =>
        StartIf(condition == EEventCondition.MonsterBattle && Watches(inSpawnUniqueKey));

    public void OnMonsterHealth(AMonsterPawn inMonster) =>
        StartIf(
            condition == EEventCondition.HPPercentDown
                && Watches(inMonster.spawnUniqueKey)
                && inMonster.MyActorStat?.Union_HealthRatio < checkHPRatio
        );

    public void OnSpawnGroup(int inSpawnGroupId) =>
        StartIf(condition == EEventCondition.SpawnGroup && inSpawnGroupId == SpawnGroupId);

    public void OnMonsterSkill(int inSpawnUniqueKey, int inSkillSlot) =>
        StartIf(
            condition == EEventCondition.MonsterSkill && inSpawnUniqueKey == SkillMonsterUniqueKey && inSkillSlot == SkillSlot
        );

    public override void OnTriggerEnter(Collider other) =>
        StartIf(condition == EEventCondition.InBound && StageScript.IsLeader(other));

    public void OnDeadMonster(int inSpawnUniqueKey)
    {
        if (deactiveCondition != EEventDeactiveCondition.MonsterDead)
            return;
        if (deadUniqueKey.Length == 0)
            Object.SetActive(false);
        else if (StageScript.HaveAllDied(deadUniqueKey) && MayStart)
            DelayStartTutorial();
    }

    bool Watches(int spawnKey) => EventBattleUniqueKey > 0 && EventBattleUniqueKey == spawnKey;

    void StartIf(bool isMet)
    {
        if (isMet && !isActiveDelayTime && MayStart)
            DelayStartTutorial();
    }

    public void DelayStartTutorial()
    {
        if (isStartTutorial)
            return;
        isStartTutorial = true;
        if (SpawnDelayTime > 0)
            CallLater(nameof(OnDelayStartTutorial), SpawnDelayTime);
        else
            OnDelayStartTutorial();
    }

    public void OnDelayStartTutorial()
    {
        CancelCalls(nameof(OnDelayStartTutorial));
        ASpawnKismet.instance?.onStartTutorial?.Invoke(tutorialID);
        if (deactiveCondition == EEventDeactiveCondition.Once)
            Object.SetActive(false);
    }
}
