using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Client.Battle.UQuorvinGameSpeed;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Client.Battle;

/// <summary>
/// How fast the battle runs. Each reason for another speed has a slot that anybody may switch; the first slot that is on sets the
/// world's clock. Apart from that, bullet time slows all actors but those who asked for it.
/// </summary>
public partial class UGameplayInfo
{
    /// <summary>The button's pictures, one for each speed from the slowest on.</summary>
    const int FirstSpeedImage = 3437;

    readonly bool[] priorityGameSpeed = new bool[(int)EPriorityType.Max];
    float globalBulletTimeSpeed = 0.001f;

    /// <summary>How many have asked for bullet time.</summary>
    int actorSpeedCount;

    /// <summary>Seconds left of the timed slow-down.</summary>
    float remainingWorldSpeed = -1;

    /// <summary>By <see cref="EBattleGameSpeedType"/>.</summary>
    protected float[] gameplaySpeeds { get; } = new float[(int)EBattleGameSpeedType.Max];

    /// <summary>The speed while nothing else holds.</summary>
    public float gameplaySpeed { get; protected set; } = 1;

    public float ActorSpeed => actorSpeedCount < 1 ? GameSpeed : globalBulletTimeSpeed;

    /// <summary>The clock of buffs, cool-downs and timers. The frame's time is scaled already, so the speed counts twice.</summary>
    public float ActorDeltaTime => ActorSpeed * (float)Clock.Delta;

    public bool IsActiveGameSpeed(EPriorityType inType) => inType < EPriorityType.Max && priorityGameSpeed[(int)inType];

    public void SetGameSpeed(EPriorityType inType, bool isActive)
    {
        if (inType >= EPriorityType.Max || priorityGameSpeed[(int)inType] == isActive)
            return;
        priorityGameSpeed[(int)inType] = isActive;
        ReflashGameSpeed();
    }

    /// <summary>Sets the clock and tells which slot has won; <see cref="EPriorityType.Max"/> when none is on.</summary>
    public EPriorityType ReflashGameSpeed()
    {
        var first = Array.IndexOf(priorityGameSpeed, true);
        var slot = first < 0 ? EPriorityType.Max : (EPriorityType)first;
        var speed = slot switch
        {
            EPriorityType.Cinematic => Tables.GetClientDataToFloat(EClientGameDataID.SPEED_Cinematic),
            EPriorityType.StageClearDelay => Tables.GetClientDataToFloat(EClientGameDataID.SPEED_StageClear),
            EPriorityType.ChainSkill_NotifySlow => Tables.GetClientDataToFloat(EClientGameDataID.TAG_Skill_GameSpeed),
            EPriorityType.DraggingSkill => Tables.GetClientDataToFloat(EClientGameDataID.SPEED_PressedSkill),
            EPriorityType.GuardCancel => Tables.GetClientDataToFloat(EClientGameDataID.GUARDCANCEL_StiffenSpeed),
            EPriorityType.DefaultGame => gameplaySpeed = ChosenSpeed(),
            _ => (float?)null,
        };
        GameSpeed = speed ?? CONST_GamePause;
        var isDragging = slot == EPriorityType.DraggingSkill;
        gameplayHUD?.ShowSlowGameSpeedBG(isDragging || speed == null, isDragging);
        return slot;
    }

    /// <summary>Films, and battles without the button, run at the usual speed.</summary>
    float ChosenSpeed()
    {
        if (gameplayHUD is not { UiGameSpeedButton: not null, IsPlayingCinematic: false })
            return gameplaySpeeds[(int)EBattleGameSpeedType.Default];
        var choice = UClientGameDataUtil.clientData.battleGameSpeedType;
        return IsSpeedChoice(choice) ? gameplaySpeeds[(int)choice] : gameplaySpeed;
    }

    static bool IsSpeedChoice(EBattleGameSpeedType type) => type is >= 0 and < EBattleGameSpeedType.Max;

    // --- the timed slow-down ---

    /// <summary>Of two that overlap, the one that lasts longer counts.</summary>
    public void SetRemainingWorldSpeed(float inTime, EPriorityType inSpeedType)
    {
        remainingWorldSpeed = Math.Max(remainingWorldSpeed, inTime);
        SetGameSpeed(inSpeedType, remainingWorldSpeed > 0);
    }

    void UpdateRemainingWorldSpeed()
    {
        if (remainingWorldSpeed <= 0)
            return;
        remainingWorldSpeed -= (float)Clock.Delta;
        SetGameSpeed(EPriorityType.ChainSkill_NotifySlow, remainingWorldSpeed > 0);
    }

    // --- bullet time ---

    /// <summary>The last one who asks decides how slow the others are.</summary>
    public void AddActorSpeedCount(BulletTimeType inType)
    {
        globalBulletTimeSpeed = inType switch
        {
            BulletTimeType.ChainSkill => Tables.GetClientDataToFloat(EClientGameDataID.SPEED_ChainBulletTime),
            BulletTimeType.Cutscene or BulletTimeType.ChainSkillUIAnimation => 0,
            _ => Tables.GetClientDataToFloat(EClientGameDataID.SPEED_NotifyBulletTime),
        };
        actorSpeedCount++;
    }

    public void SubtractActorSpeedCount() => actorSpeedCount--;

    // --- the player's choice ---

    /// <summary>No choice slows the battle down.</summary>
    public virtual void SetGameSpeedByTable() => SetGameSpeeds(usual: EClientGameDataID.Adventrue_GameSpeed);

    protected void SetGameSpeeds(EClientGameDataID usual)
    {
        gameplaySpeed = Tables.GetClientDataToFloat(usual);
        gameplaySpeeds[(int)EBattleGameSpeedType.Default] = Math.Max(1, gameplaySpeed);
        gameplaySpeeds[(int)EBattleGameSpeedType.Mode1] = Math.Max(
            1,
            Tables.GetClientDataToFloat(EClientGameDataID.GameSpeedMode1)
        );
        gameplaySpeeds[(int)EBattleGameSpeedType.Mode2] = Math.Max(
            1,
            Tables.GetClientDataToFloat(EClientGameDataID.GameSpeedMode2)
        );
    }

    /// <summary>Goes round the speeds; the faster ones have to be earned by clearing a stage.</summary>
    public virtual void OnPressGameSpeedButton()
    {
        var next = UClientGameDataUtil.clientData.battleGameSpeedType + 1;
        if (next is > EBattleGameSpeedType.Default and < EBattleGameSpeedType.Max)
        {
            if (Player.playerSceneData.IsClearStage(Tables.GetClientDataToInt(EClientGameDataID.GameSpeedEnableStageID)))
            {
                SetChangeGameSpeedType(next);
                return;
            }
            gameplayHUD?.LockNotice?.GameSpeedLockPopup();
        }
        SetChangeGameSpeedType(EBattleGameSpeedType.Default);
    }

    /// <param name="isNotSave">Only the button changes: the speed always follows the saved choice.</param>
    public virtual void SetChangeGameSpeedType(EBattleGameSpeedType inType, bool isForce = false, bool isNotSave = false)
    {
        var settings = UClientGameDataUtil.clientData;
        if (!isForce && inType == settings.battleGameSpeedType)
            return;
        if (!isNotSave)
            settings.battleGameSpeedType = inType;
        KeepChoice(isForce);
        SetChangeGameSpeedButtonImage(inType);
        ReflashGameSpeed();
    }

    public void SetChangeGameSpeedButtonImage(EBattleGameSpeedType inType)
    {
        if (IsSpeedChoice(inType))
            SetButtonImage(gameplayHUD?.UiGameSpeedButton, FirstSpeedImage + (int)inType);
    }

    static void SetButtonImage(Button? button, int imageID)
    {
        if (button.Lives() && Tables.GetGameImgTable(imageID) is { } image && image.GetImgAtlas() is { } atlas)
            UGameStatices.UIButtonToChangeImage(button, atlas, image.sprite);
    }
}
