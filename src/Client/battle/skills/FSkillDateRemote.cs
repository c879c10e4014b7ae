using System.Collections;
using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Client.Battle;

/// <summary>
/// One skill of a hero, with its cool-down: a single timer, or stacks that come back one after the other. It tells the hero's panel
/// of every change, and stands still without one.
/// </summary>
public sealed class FSkillDateRemote
{
    /// <summary>Left of a cool-down that was cut to nothing, so that the next tick ends it with its effect.</summary>
    const float LastMoment = 0.01f;

    const float PreviewCoolTime = 1;

    public ESkillArrayType teamSlotSkillType;
    public ESkillEnumType enumType;
    public UTable_RemoteSkill? table;
    public UTable_RemoteSkillLevel? levelTable;

    /// <summary>The first ability of its level.</summary>
    public UTable_ActiveSkillAbility? preCheckAbilityTable;

    /// <summary>Seconds until it is ready, or until its next stack, and how long that takes in all; -1 while nothing runs.</summary>
    public float remainingCoolTime = -1,
        coolTime = -1;

    /// <summary>The share that orbs and titles take off each cool-down.</summary>
    public float itemCoolTimeRate;

    /// <summary>Stacks that it holds, and that it held when it was last cast.</summary>
    public int currentCooltimeStack,
        abilityStackChange;

    /// <summary>Seconds that the opening of a battle between players has yet to take off.</summary>
    public float remainingBonusCoolTime = -1;

    /// <summary>The sum of the weights up to this skill, in automatic play's draw.</summary>
    public int autoSkill_EnableRateValue;

    readonly int[] priorityLockIconCounts = new int[(int)EPriorityLockSkillIconType.Max];
    bool isOldLockSkillIcon;

    public ARemotePawn? OwnerPawn { get; private set; }
    public UIRemoteSkillHUD? HUD { get; private set; }
    public EPriorityLockSkillIconType currentLockType { get; private set; }
    public bool IsContainBuffShield { get; private set; }

    public bool IsValid => table != null && levelTable != null;
    public ESkillAIType SkillAIType => IsValid ? table!.ai_type : ESkillAIType.None;
    public bool IsBuffSkill => SkillAIType == ESkillAIType.Buff;
    public bool isHealSKill => SkillAIType == ESkillAIType.Heal;
    public bool NeedsTarget => !IsBuffSkill && !isHealSKill;

    public ECooltimeType CoolType => table?.cool_type ?? ECooltimeType.None;
    public bool HasStacks => CoolType is ECooltimeType.Stack or ECooltimeType.Charge;
    bool HasOneTimer => CoolType == ECooltimeType.Normal;
    int MaxStacks => table?.cool_type_value ?? 0;

    public bool IsRemainingCooltime => HasOneTimer ? remainingCoolTime > 0 : currentCooltimeStack < MaxStacks;
    public float CooltimeRatio => remainingCoolTime < 0 || coolTime <= 0 ? 0 : remainingCoolTime / coolTime;
    public bool IsRemainingBonusCoolTime => remainingBonusCoolTime > 0;
    public bool IsUseAutoSkillToEnableSkill => HasOneTimer || HasStacks && currentCooltimeStack > 0;
    public bool IsCurrentLockSkillIcon => currentLockType != EPriorityLockSkillIconType.None;

    /// <summary>Its timer is running, or it has no stack.</summary>
    public bool IsSpent => HasOneTimer ? IsRemainingCooltime : HasStacks && currentCooltimeStack < 1;

    // --- life ---

    /// <summary>Without its rows it stays invalid.</summary>
    public void CreateSkillData(ARemotePawn inOwner, ESkillArrayType inArrayType, int inSkillID, int inSkillLevel)
    {
        OwnerPawn = inOwner;
        table = Tables.GetRemoteSkillTable(inSkillID);
        if (table == null)
            return;
        teamSlotSkillType = inArrayType;
        enumType = UGameStatices.ConvertSkillEnumType(inArrayType);
        ChangeSkillLevel(inSkillLevel);
        if (levelTable == null)
            return;
        var limit = Tables.GetDefineTableValue(DEFINE_VALUE.MAX_LIMIT_COOLTIME_SUB_VALUE);
        itemCoolTimeRate = Math.Min(inOwner.MyActorStatForRemote?.ItemCooltimePercent ?? 0, limit) * 0.01f;
        HUD = UGameplayInfo.instance?.gameplayHUD?.GetRemoteSkillHUD(inOwner);
        IsContainBuffShield = levelTable.IsContainBuffShield();
    }

    public void ChangeSkillLevel(int inLevel)
    {
        levelTable = Tables.GetRemoteSkillLevelTable(table?.GetRemoteSkillLevelTableID(inLevel) ?? 0);
        if (levelTable != null)
            preCheckAbilityTable = Tables.GetActiveSkillAbility(levelTable.AbilityID(EAbilityGroupType.Group1, 0));
    }

    public void Dispose()
    {
        table = null;
        levelTable = null;
        preCheckAbilityTable = null;
        OwnerPawn = null;
        HUD = null;
        IsContainBuffShield = isOldLockSkillIcon = false;
    }

    // --- cooling down ---

    public void UpdateCooltime()
    {
        // A timer that stands at exactly 0 has yet to end.
        var isRunning = IsRemainingCooltime || HasOneTimer && remainingCoolTime == 0;
        if (HUD is not { } hud || !IsValid || !isRunning || UGameplayInfo.instance is not { } battle)
            return;

        var passed = battle.ActorDeltaTime * GetCooltimeSpeed();
        if (battle.IsUpdateSkillCoolTimeSpeed)
            remainingCoolTime -= passed;
        else if (IsRemainingBonusCoolTime)
        {
            passed *= battle.gameplayUIRes.bonusSkillCoolTimeSpeed;
            remainingCoolTime -= passed;
            remainingBonusCoolTime -= passed;
        }
        hud.ReflashCoolTime(enumType, (int)MathF.Ceiling(remainingCoolTime), CooltimeRatio, IsRemainingBonusCoolTime);
        hud.ReflashBonusCoolTime(enumType, (int)MathF.Ceiling(remainingBonusCoolTime));

        if (remainingCoolTime < 0 && (HasOneTimer || HasStacks))
        {
            hud.Show_CoolTimeCompleteFX(enumType);
            if (HasStacks)
            {
                AddStack();
                SettingCooltime(coolTime, currentCooltimeStack);
            }
            if (!IsRemainingCooltime)
                StopCooltime();
        }
        if (remainingBonusCoolTime < 0)
            remainingBonusCoolTime = -1;
    }

    public float GetCooltimeSpeed()
    {
        var speed = 1f;
        if (OwnerPawn?.MyActiveSkillBuff is { } buffs)
        {
            if (OwnerPawn.HasOnceBuff(EOnceApplyType.TimeStop))
                if (buffs.GetAppliedOnceBuff(EOnceApplyType.TimeStop) is { } stop && MathF.Round(stop.IValue1) == 0)
                    return 0;
            speed = enumType == ESkillEnumType.Main ? buffs.Rate_MainCoolSpeed : buffs.Rate_SubCoolSpeed;
        }
        speed *= OwnerPawn?.MyPassiveSkillBuff?.Rate_CoolTimeSpeed ?? 1;
        return UInGamePlayerData.instance is { isBurningTime: true } stage ? speed * stage.BurningTimeCoolTimeSpeed : speed;
    }

    /// <summary>As a battle begins: without stacks, and with a whole cool-down to wait.</summary>
    public void InitCoolTime()
    {
        remainingCoolTime = -1;
        currentCooltimeStack = 0;
        ShowStacks();
        CalculateCooltime(true);
    }

    /// <summary>In seconds: of its timer, or of the way to this stack.</summary>
    public float GetCoolTime(int inStack)
    {
        var seconds = (levelTable?.GetStackCoolTime(HasOneTimer ? 1 : inStack) ?? 0) * 0.1f * 0.1f * 0.1f;
        return seconds - seconds * itemCoolTimeRate;
    }

    /// <param name="isForced">The cool-down begins anew; else what is left is only kept within it.</param>
    public void CalculateCooltime(bool isForced)
    {
        if (HasOneTimer || currentCooltimeStack < MaxStacks)
            coolTime = GetCoolTime(currentCooltimeStack + 1);
        if (isForced || remainingCoolTime > coolTime)
            remainingCoolTime = coolTime;
    }

    public void SettingCooltime(float inRemaining, int inStack)
    {
        remainingCoolTime = inRemaining;
        if (HasStacks)
        {
            currentCooltimeStack = Math.Min(inStack, MaxStacks);
            if (inStack > MaxStacks)
                remainingCoolTime = -1;
            ShowStacks();
        }
        CalculateCooltime(false);
    }

    /// <param name="isForce">Also when one is running.</param>
    public void StartCooltime(float inRemaining, bool isForce)
    {
        if (UGameplayInfo.instance is { IsTrial: true })
            remainingCoolTime = PreviewCoolTime;
        else if (isForce || remainingCoolTime <= 0)
            remainingCoolTime = inRemaining;
        if (IsRemainingCooltime)
            ShowCooling(true);
    }

    public void StopCooltime()
    {
        ShowCooling(false);
        remainingCoolTime = -1;
    }

    void ShowCooling(bool isCooling) => HUD?.SetActiveCoolTime(enumType, isCooling, currentCooltimeStack);

    void ShowStacks() => HUD?.SetActiveStackIcon(enumType, CoolType, currentCooltimeStack);

    // --- stacks ---

    public void AddStack()
    {
        if (HasOneTimer)
            return;
        if (currentCooltimeStack < MaxStacks)
        {
            currentCooltimeStack++;
            ShowCooling(true);
        }
        CalculateCooltime(false);
    }

    /// <returns>Seconds until the next stack: the time that was waited already isn't lost. -1 for a skill without stacks.</returns>
    public float SubtractStack(int inCount)
    {
        if (HasOneTimer)
            return -1;
        var hadEnough = currentCooltimeStack >= inCount;
        currentCooltimeStack = Math.Max(0, currentCooltimeStack - inCount);
        if (hadEnough)
            ShowCooling(true);
        ShowStacks();

        var waited = remainingCoolTime > 0 ? coolTime - remainingCoolTime : 0;
        CalculateCooltime(false);
        return waited > coolTime ? 1 : coolTime - waited;
    }

    /// <summary>A cast takes one stack, all charges, or starts the timer.</summary>
    public void Spend()
    {
        if (HasStacks)
            abilityStackChange = currentCooltimeStack;
        var seconds = HasStacks ? SubtractStack(CoolType == ECooltimeType.Charge ? MaxStacks : 1) : coolTime;
        StartCooltime(seconds, true);
    }

    // --- buffs and drops ---

    /// <summary>What is left over when a stack comes back counts towards the next one.</summary>
    public void SubtractCooltime(float inSeconds, bool isHide)
    {
        if (!isHide)
            HUD?.ShowStatus_StartCooltimeSubt(enumType);
        if (!IsRemainingCooltime)
            return;
        if (HasOneTimer)
        {
            remainingCoolTime = remainingCoolTime > inSeconds ? remainingCoolTime - inSeconds : LastMoment;
            return;
        }

        var remaining = remainingCoolTime;
        for (var stack = currentCooltimeStack; stack < MaxStacks; stack++)
        {
            if (inSeconds <= remaining)
            {
                SettingCooltime(remaining - Math.Abs(inSeconds), stack);
                return;
            }
            inSeconds -= remaining;
            remaining = GetCoolTime(stack + 1);
        }
        SettingCooltime(LastMoment, MaxStacks - 1);
    }

    /// <summary>What doesn't fit into the running cool-down costs stacks.</summary>
    public void AddCooltime(float inSeconds, bool isHide)
    {
        var wasRunning = IsRemainingCooltime;
        var (remaining, stack) = HasOneTimer
            ? (Math.Min(inSeconds + (wasRunning ? remainingCoolTime : 0), GetCoolTime(0)), 0)
            : RollBack(inSeconds);
        SettingCooltime(remaining, stack);
        if (!wasRunning)
            StartCooltime(remaining, true);
        else
            ShowCooling(true);
        if (!isHide)
            HUD?.ShowStatus_StartCooltimeAdd(enumType, 0);
    }

    (float Remaining, int Stack) RollBack(float seconds)
    {
        var remaining = remainingCoolTime;
        for (var stack = currentCooltimeStack; stack > 0; stack--)
        {
            // With all stacks nothing is running, and any time at all costs one.
            if (stack < MaxStacks)
            {
                var whole = GetCoolTime(stack + 1);
                if (seconds + remaining < whole)
                    return (seconds + remaining, stack);
                seconds += remaining - whole;
            }
            remaining = 0;
        }
        return (Math.Min(GetCoolTime(1), seconds + remaining), 0);
    }

    // --- the bonus of a battle between players ---

    public void SetRemainBonusCoolTime(float inSeconds) => remainingBonusCoolTime = inSeconds;

    /// <summary>A task for the HUD; it lasts until the ticks have paid out the bonus, or there is nothing left to take it from.</summary>
    public IEnumerator PlaySubtractBonusCoolTimeAnim(float inSeconds)
    {
        SetRemainBonusCoolTime(inSeconds);
        HUD?.PlayBonusCoolTimeUpAnim(enumType);
        while (IsRemainingBonusCoolTime && IsRemainingCooltime)
            yield return null;
        remainingBonusCoolTime = -1;
        HUD?.PlayBonusCoolTimeDownAnim(enumType);
    }

    // --- locks; each reason is counted, and the first that holds is the one in force ---

    public void LockSkillIcon(EPriorityLockSkillIconType inLockType)
    {
        priorityLockIconCounts[(int)inLockType]++;
        RefreshLock();
    }

    public void UnlockSkillIcon(EPriorityLockSkillIconType inLockType)
    {
        ref var count = ref priorityLockIconCounts[(int)inLockType];
        count = Math.Max(0, count - 1);
        RefreshLock();
    }

    public void AllUnlockIcon()
    {
        Array.Clear(priorityLockIconCounts);
        RefreshLock();
    }

    void RefreshLock()
    {
        currentLockType = (EPriorityLockSkillIconType)(priorityLockIconCounts.AsSpan(1).IndexOfAnyExcept(0) + 1);
        if (IsCurrentLockSkillIcon && isOldLockSkillIcon)
            return;
        isOldLockSkillIcon = IsCurrentLockSkillIcon;
        HUD?.SetActiveSkillIcon(enumType, !IsCurrentLockSkillIcon);
    }
}
