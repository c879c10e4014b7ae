/*
 * Lists the gifts a player can earn with stars, lets them be claimed and shows what a claim has
 * brought. StageRankStarCtrl builds one StageRankAchieveSlot per gift, and the slot works out its
 * state from the player's achievement records and the star count. A press goes through
 * OnBtnReward, which checks stars and inventory room before it asks the server; Claimed then takes
 * over the new player data, logs the gifts and opens StageRankStarResultCtrl with the same slot.
 * Both windows clear their cells before filling them, since slots are made anew and not reused.
 */
using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Client.ScreenParts;
using static Kestrin.Client.WorldMap.MapParts;

namespace Kestrin.Client.WorldMap.Popup;

/// <summary>The gifts for the stars of all adventure stages.</summary>
public sealed class StageRankStarCtrl : UIPopupCtrl
{
    /// <summary>The group of the extra achievements that count stars.</summary>
    const int StarGifts = 2;

    public SceneObject preSlot;
    public ScrollView scrollView;
    public Grid grid;
    public Label clearCountLabel;

    readonly List<StageRankAchieveSlot> slotList = [];

    public static List<UTable_ExAchieve> Gifts() =>
        Tables.GetExAchieveTableList().FindAll(row => row.exachieve_group_id == StarGifts);

    public void OpenWindow()
    {
        Open();
        MakeSlots();
    }

    /// <summary>
    /// Rebuilds only while the popup is open; a closed one gets its slots from the next OpenWindow.
    /// </summary>
    public override void ReDrawRunningPlayerResource()
    {
        if (IsActivePopup())
            MakeSlots();
    }

    public override void OnDisabled()
    {
        base.OnDisabled();
        slotList.DestroyCells();
    }

    void MakeSlots()
    {
        slotList.DestroyCells();
        var gifts = Gifts();
        // False sorts before true, so gifts still to be received come first, and each half runs by
        // id.
        foreach (var gift in gifts.OrderBy(StageRankAchieveSlot.IsReceived).ThenBy(gift => gift.id))
        {
            var slot = slotList.AddSlot(grid, preSlot);
            slot.MakeSlot(gift, Realms);
            // Both buttons share one handler, which tells the cases apart by whether progressBtn
            // is active.
            slot.rewardBtn.Clicked.Set(() => OnBtnReward(slot));
            slot.progressBtn.Clicked.Set(() => OnBtnReward(slot));
        }
        grid.Reposition();
        scrollView.ResetPosition();
        // Takes the star count of the gift with the highest id, not the highest count, so the
        // total is right as long as counts rise with ids. Without gifts it is 0.
        var most = gifts.MaxBy(gift => gift.id)?.exachieve_qty ?? 0;
        clearCountLabel.Text = $"{Text(TextKey.StarRankAmount)} {Realms.GetStageRankAmount()}/{most}";
    }

    /// <summary>
    /// The order of the checks decides which message the player sees, and only a press that passes
    /// them all reaches the server. A full unit inventory ends the press without a message from
    /// this method. A gift that holds an orb needs room among both the orbs and the emblems.
    /// </summary>
    public void OnBtnReward(StageRankAchieveSlot slot)
    {
        if (slot.progressBtn.Object.ActiveInHierarchy)
            UISystemDialog.ShowSlideMessage(TextKey.Err_Popup_Msg_StarReward);
        else if (slot.IsRewardUnit() && !IsValidUnitInventoryCount())
            return;
        else if (slot.IsRewardOrbAndEmblem() && !IsValidOrbInventoryCount())
            Notify(TextKey.Warring, TextKey.Str_Orb_Max);
        else if (slot.IsRewardOrbAndEmblem() && !IsValidEmblemInventoryCount())
            Notify(TextKey.Warring, TextKey.Str_Emblem_Max);
        else
            UGameProtocol.instance.RequestStageRankReward(
                answer => Claimed((ExAchieveRewardRes)answer, slot),
                null,
                [slot.ExAchieveTable.id]
            );
    }

    void Claimed(ExAchieveRewardRes answer, StageRankAchieveSlot slot)
    {
        // The player's data is replaced before the screen update and the log, so both work with
        // the state after the claim.
        Player.WebClientMode_PlayerInfoSetting(answer.userInfo);
        RunningSceneInPlayerResourceUpdate();
        foreach (var gift in answer.listRewardExAchieve)
            KestrinLogAPI.StarReward(
                Player.serverUtcNow,
                Progress.GetFarAwayWorldMapStage(),
                Realms.GetStageRankAmount(),
                gift.exAchieveId,
                RewardList(answer.dicReward.GetValueOrDefault(gift.exAchieveId) ?? [])
            );
        Popups.OpenWindow(POPUP_TYPE.StarRankRewardResult, slot);
    }
}

/// <summary>What a gift for stars has brought.</summary>
public sealed class StageRankStarResultCtrl : UIPopupCtrl
{
    public override bool IsNotice => true;

    public SceneObject preRewardSlot;
    public ScrollView scrollView;
    public Grid grid;

    readonly List<StageRankAchieveRewardSlot> slotList = [];

    /// <summary>
    /// Reads only the slot's table row, never its cells, and lists every reward of the gift, also
    /// those the slot had no place for.
    /// </summary>
    public void OpenWindow(StageRankAchieveSlot inSlot)
    {
        Open();
        slotList.DestroyCells();
        foreach (var reward in inSlot.ExAchieveTable.GetRewardItemList())
            slotList.AddSlot(grid, preRewardSlot).MakeSlot(reward);
        grid.Reposition();
        scrollView.ResetPosition();
        TutorialCheck();
    }
}

/// <summary>One gift for stars: how many it needs, what it holds, whether it was received.</summary>
public sealed class StageRankAchieveSlot : UIBaseCtrl
{
    /// <summary>
    /// The values serve as indexes into stateRoot, so a new state needs a root at the same
    /// position.
    /// </summary>
    enum State
    {
        StarsMissing,
        Ready,
        Received,
    }

    /// <summary>By <see cref="State"/>.</summary>
    public SceneObject[] stateRoot;

    /// <summary>A place for each reward.</summary>
    public Widget[] rewardRoot;
    public SceneObject preItemSlot;
    public Label needStarLabel;
    public Button rewardBtn,
        progressBtn;

    readonly List<StageRankAchieveRewardSlot> rewardList = [];

    /// <summary>
    /// Set by MakeSlot; ExAchieveInfo looks up its record through this row and must not be read
    /// earlier.
    /// </summary>
    public UTable_ExAchieve ExAchieveTable { get; private set; } = null!;
    public _EXACHIEVE_INFO? ExAchieveInfo => RecordOf(ExAchieveTable);

    /// <summary>
    /// If a gift has several records the last one counts; null means that the player has none yet.
    /// </summary>
    static _EXACHIEVE_INFO? RecordOf(UTable_ExAchieve gift) =>
        Player.netPlayerData.exAchievementList.FindLast(record => record.exAchieveId == gift.id);

    /// <summary>
    /// Without a record the comparison is with null and gives false, so the gift counts as not
    /// received.
    /// </summary>
    public static bool IsReceived(UTable_ExAchieve gift) => RecordOf(gift)?.progressType == (byte)eAchieveType.ACHIEVE_TYPE_CLEAR;

    /// <summary>
    /// Meant for a freshly made slot: rewards and the button's name are added to what is there, so
    /// a second call would double them.
    /// </summary>
    public void MakeSlot(UTable_ExAchieve table, NormalStageCtrl normalStageCtrl)
    {
        ExAchieveTable = table;
        // Zip stops at the shorter side, so rewards beyond the number of places are not shown.
        foreach (var (reward, place) in table.GetRewardItemList().Zip(rewardRoot))
            rewardList.AddSlot(place, preItemSlot).MakeSlot(reward);
        needStarLabel.Text = $"x{table.exachieve_qty:N0}";
        // Received is tested first, so it holds whatever the star count is. For a gift of 30
        // stars, 29 give StarsMissing and 30 give Ready.
        var state =
            IsReceived(table) ? State.Received
            : normalStageCtrl.GetStageRankAmount() < table.exachieve_qty ? State.StarsMissing
            : State.Ready;
        ShowOnly(stateRoot, (int)state);
        rewardBtn.Name += $"{table.id}";
    }

    public bool IsRewardUnit() => Holds(UIPreviewRewardSlot.EItemType.Unit);

    public bool IsRewardOrbAndEmblem() => Holds(UIPreviewRewardSlot.EItemType.Orb);

    /// <summary>
    /// Searches the cells made by MakeSlot, hence only the rewards that found a place.
    /// </summary>
    bool Holds(UIPreviewRewardSlot.EItemType kind) => rewardList.Exists(reward => reward.icon.itemType == kind);
}

/// <summary>One reward of a gift for stars.</summary>
public sealed class StageRankAchieveRewardSlot : UIBaseCtrl
{
    public UIPreviewRewardSlot icon;
    public Label rewardCountLabel;
    public Label? rewardNameLabel;

    public void MakeSlot(UTable_ExAchieve.RewardItemData inItemData)
    {
        // Comes first because the name written below is read from the icon, as is the item type
        // that the gift's slot later searches for.
        icon.SetPreviewSlot((UIPreviewRewardSlot.EItemType)inItemData.ItemType, inItemData.ItemID);
        rewardCountLabel.Text = $"x{inItemData.RewardCount:N0}";
        Write(rewardNameLabel, Text(TextKey.Acquire, $"{icon.RewardName} "));
    }
}
