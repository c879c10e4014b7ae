/*
 * Clears a stage through a server request instead of a battle, then shows the rewards.
 * QuickPlayCtrl.OpenWindow stores the stage, on which the cost, the kind of stamina and the later
 * checks depend, so it must run before the buttons are used. OnBtnAccept checks stamina, clear
 * limit and room before it sends the request. The answer is logged, and the question gives way to
 * QuickPlayCompleteCtrl. Closing that one refreshes the player's resources and the list of open
 * stages.
 */
using Kestrin.Client.Achievements;
using Kestrin.Client.Battle;
using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Client.ScreenParts;
using static Kestrin.Client.WorldMap.MapParts;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Client.WorldMap.Popup;

/// <summary>Asks whether to clear a mastered stage without a battle. The world map and the tower each have one.</summary>
public sealed class QuickPlayCtrl : UIPopupCtrl
{
    /// <summary>Orbs take the slots up to this one, emblems those after it.</summary>
    const int LastOrbSlot = 4;

    public QuickPlayCompleteCtrl completeCtrl;
    public Label staminaCountLabel;

    /// <summary>The cost's icon in the realms, and in the tower.</summary>
    public SceneObject[] staminaIcons;

    int themaGroupID;
    UTable_StageEnter stageEnterTable = null!;

    /// <summary>
    /// Decides the kind of stamina, the cost icon, whether room for rewards is checked and how many
    /// stars are logged.
    /// </summary>
    bool IsTower => themaGroupID == StageInfoMapIconSlot.INFINITI_TOWER_THEME_ID;
    EStaminaType StaminaType => IsTower ? EStaminaType.Stamina_Tower : EStaminaType.Stamina_Stage;
    /// <summary>
    /// Worked out at each use, so the label, the check and the log follow the same rule.
    /// </summary>
    int Cost => UGameStatices.GetStageStaminaCount(themaGroupID, stageEnterTable.id, out _);

    public void OpenWindow(int inThemaGroupID, UTable_StageEnter stage)
    {
        themaGroupID = inThemaGroupID;
        stageEnterTable = stage;
        staminaCountLabel.Text = $"{Cost}";
        ShowOnly(staminaIcons, IsTower ? 1 : 0);
        Open();
    }

    public void OnBtnCancel() => CloseWindow();

    public void OnBtnAccept()
    {
        var lacksStamina = Player.playerWallet.GetStaminaCount(StaminaType) < Cost;
        // The tower's stamina can't be bought, and that of the stages doesn't help there.
        if (lacksStamina && IsTower)
            Notify(TextKey.Stamina, TextKey.Stamina_Shortage);
        else if (lacksStamina)
            CommonTopMenuPopupManager.getOperatorPopup?.OpenWindow(GetOperatorContentType.GuideAdventureKey);
        else if (CheckClearLimit(stageEnterTable.id) && (IsTower || HasRoomForRewards()))
            UGameProtocol.instance.Req_StageAutoClear(Res_StageAutoClear_Success, null, stageEnterTable.id);
    }

    /// <summary>
    /// Looks only at the inventories that this stage's rewards can fill, so full emblems don't stop
    /// a stage that gives none.
    /// </summary>
    bool HasRoomForRewards()
    {
        var rewards = stageEnterTable.GetStageRewardList();
        if (rewards.Exists(row => row.table_type == (int)eTableType.UNIT) && !IsValidUnitInventoryCount())
            return false;
        // An orb missing from the table yields null, which fails both comparisons below and so
        // asks for no room.
        var slots = rewards
            .Where(row => row.table_type == (int)eTableType.ORB)
            .Select(row => Tables.GetOrbTable(row.reward_id)?.slot)
            .ToList();
        // Slot 4 still needs room among the orbs, slot 5 among the emblems. A stage that gives
        // both must pass both checks, and the first that fails gives the message.
        if (slots.Exists(slot => slot <= LastOrbSlot) && !IsValidOrbInventoryCount())
            Notify(TextKey.Str_Notification, TextKey.Orb_Inventory_Is_Full_Reduce_Inventory);
        else if (slots.Exists(slot => slot > LastOrbSlot) && !IsValidEmblemInventoryCount())
            Notify(TextKey.Str_Notification, TextKey.Emblem_Inventory_Is_Full_Reduce_Inventory);
        else
            return true;
        return false;
    }

    void Res_StageAutoClear_Success(object result)
    {
        var answer = (StageAutoClearRes)result;
        // Without an attribute row the kind falls back to the value 0.
        var kind = (UTable_ThemaGroup.EStageType)(Tables.GetStageAttributeTable(stageEnterTable.id)?.stage_type ?? 0);
        SendGamePlayEndLog(
            new()
            {
                PlayMode = kind,
                UseStaminaType = StaminaType,
                StaminaCount = Cost,
                StageId = stageEnterTable.id,
                FirstClear = "E",
                RewardList = answer.Rewards,
                StageDifficult = BattleReports.Difficulty(kind, stageEnterTable),
                EndType = END_TYPE.QuickPlay,
                PlayTime = 0,
                StarCount = IsTower ? 0 : 3,
                GetGold = answer.Gold,
                OldIndividualPoint = answer.PrevGuildMemberPoint,
                CurrentIndividualPoint = answer.CurrentGuildMemberPoint,
                OldGuildPoint = answer.PrevGuildPoint,
                CurrentGuildPoint = answer.CurrentGuildPoint,
            }
        );
        // The question closes before the result opens, so the two don't stand over each other.
        CloseWindow();
        completeCtrl.OpenWindow(answer);
    }
}

/// <summary>What a quick clear has brought.</summary>
public sealed class QuickPlayCompleteCtrl : UIPopupCtrl
{
    public override bool IsNotice => true;

    public SceneObject preSlot;
    public Grid grid;
    public ScrollView scrollView;

    readonly List<AchievePopupItem> attachedList = [];

    public void OpenWindow(StageAutoClearRes answer)
    {
        Open();
        // Closing leaves the slots in place, so those of the last clear must go before new ones
        // are added.
        RemoveSlots();
        MakeSlot(answer);
    }

    void RemoveSlots() => attachedList.DestroyCells();

    void MakeSlot(StageAutoClearRes answer)
    {
        // Gold comes in a field of its own, apart from Rewards, and takes the first slot when
        // there is any.
        if (answer.Gold > 0)
            attachedList.AddSlot(grid, preSlot).MakeSlotExtend((int)eTableType.ITEM, (int)FIXED_ITEM_ID.Gold, answer.Gold);
        // Entries of type NONE carry nothing to show and would leave a blank slot.
        foreach (var reward in answer.Rewards.Where(reward => reward.TableType != eTableType.NONE))
            attachedList.AddSlot(grid, preSlot).MakeSlotExtend((int)reward.TableType, reward.ItemID, reward.ItemQty);
        grid.Reposition();
        scrollView.ResetPosition();
    }

    public void OnBtnAccept() => CloseWindow();

    /// <summary>Asks for the open stages anew, whose counts of clears have changed.</summary>
    public override void CloseWindow()
    {
        // Refreshes at once with what is known here; Req_DynamicStageList does it again when the
        // new list has come.
        RunningSceneInPlayerResourceUpdate();
        Req_DynamicStageList();
        base.CloseWindow();
        // The player stays here, and the screen tells of a new level only as it opens. Until then other messages would wait, too.
        if (Player.netPlayerData.isAccountLevelUp)
            GetUIBaseChildComponent<CommonTopMenuCtrl>()?.systemMessageManager.CheckMessageOtherScene();
    }

    void Req_DynamicStageList() =>
        UGameProtocol.instance.Req_DynamicStageListReq(_ => RunningSceneInPlayerResourceUpdate(), null);
}
