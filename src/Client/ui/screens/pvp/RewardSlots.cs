/*
 * Fills the lines of the versus reward lists: achievements, leagues and ranges of ranks. Each
 * MakeSlot takes a table row or looks one up from an achievement record, then sets the texts and
 * the reward. Lines that can be claimed hand their record to a RewardClaim, which picks button,
 * cover or stamp by its progress, sends the claim and marks the record as cleared on success.
 * League and rank lines also mark the player's own place, taken from Standing.
 */
using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Client.Pvp.PvpParts;
using static Kestrin.Client.ScreenParts;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Client.Pvp;

/// <summary>The button of a line that claims an achievement, and the stamp that replaces it.</summary>
public sealed class RewardClaim : Component
{
    public Button receiveBtn;
    public SceneObject completeObj;

    /// <summary>Covers the button while the goal isn't reached.</summary>
    public SceneObject disableObj;

    readonly SingleRequest claim = new();
    /// <summary>
    /// Starts as an empty record, so that IsReady and GetProgressType can be asked before Show has
    /// run.
    /// </summary>
    _ACHIEVE_INFO record = new();

    public bool IsReady => IsClaimable(record);

    public void Show(_ACHIEVE_INFO shown)
    {
        record = shown;
        UpdateReceiveBtn();
        receiveBtn.Clicked.Set(OnBtnReceive);
    }

    public eAchieveType GetProgressType() => (eAchieveType)record.progressType;

    /// <summary>
    /// The button shows for each state that sorts below ACHIEVE_TYPE_CLEAR, so the order of the
    /// enum matters. ACHIEVE_TYPE_PROGRESS puts the cover over it, and ACHIEVE_TYPE_CLEAR swaps it
    /// for the stamp.
    /// </summary>
    void UpdateReceiveBtn()
    {
        var progress = GetProgressType();
        completeObj.SetActive(progress == eAchieveType.ACHIEVE_TYPE_CLEAR);
        receiveBtn.Object.SetActive(progress < eAchieveType.ACHIEVE_TYPE_CLEAR);
        disableObj.SetActive(progress == eAchieveType.ACHIEVE_TYPE_PROGRESS);
    }

    public void OnBtnReceive()
    {
        // The button's object is active before the goal is reached too, so a press has to check
        // the state and may end in a message.
        if (!IsReady)
        {
            UISystemDialog.ShowSlideMessage(TextKey.Err_Popup_Msg_PVP_Reward);
            return;
        }
        // Made before the request goes out and sent with its answer, so each claim has a report of
        // its own.
        var report = new ClaimReport();
        claim.Send<AchieveRewardRes>(
            (done, refused) => Server.Req_AchieveReward([record.achieveId], done, refused),
            answer => ResponseAchieveRewardSuccess(answer, report)
        );
    }

    void ResponseAchieveRewardSuccess(AchieveRewardRes answer, ClaimReport report)
    {
        report.Send(answer);
        // The record is marked even if the line is gone by now; only redrawing the button needs a
        // living component.
        record.progressType = (byte)eAchieveType.ACHIEVE_TYPE_CLEAR;
        if (this.Lives())
            UpdateReceiveBtn();
        PvpLobby.popupCtrl.OpenWindow(PopupCtrl.POPUP_TYPE.RewardItemAcquisition, Tables.GetAchieveTable(record.achieveId));
        // Comes after the record is marked, so that IsReady no longer counts this line.
        PvpLobby.pvpRank.rewardRank.SetReadyToReward();
    }
}

/// <summary>An achievement of versus: its goal, its reward, and the button that claims it.</summary>
public class DailyRewardSlotSpec : UIBaseCtrl
{
    public Label countLabel,
        guideLabel,
        progressLabel,
        rewardCountLabel;
    public Sprite rewardSprite;
    public ToolTipSender toolTipSender;
    public RewardClaim claim;

    public UTable_Achieve? AchieveTable { get; private set; }

    /// <summary>
    /// Zero until MakeSlot has found a table row.
    /// </summary>
    public int GetQty() => AchieveTable?.achieve_qty ?? 0;

    public virtual void MakeSlot(_ACHIEVE_INFO record)
    {
        AchieveTable = Tables.GetAchieveTable(record.achieveId);
        // An achievement without a table row leaves the texts, the reward and the claim button as
        // they were.
        if (AchieveTable is not { } row)
            return;
        countLabel.Text = Text(row.achieve_name, row.achieve_qty);
        guideLabel.Text = Text(row.achieve_guide, row.achieve_qty);
        // Progress is capped at the goal: a quantity of 12 for a goal of 10 reads 10 / 10.
        progressLabel.Text = $"{Math.Min(record.qty, row.achieve_qty)} / {row.achieve_qty}";
        ShowReward(rewardSprite, rewardCountLabel, row.achieve_reward_icon, $"x{row.achieve_reward_count:N0}");
        toolTipSender.toolTipBtn.Clicked.Set(() => OnBtnToolTipDaily(row));
        claim.Show(record);
    }

    /// <summary>
    /// A unit opens the preview window, or nothing if there is no popup manager. Any other reward
    /// is looked up as an item.
    /// </summary>
    void OnBtnToolTipDaily(UTable_Achieve row)
    {
        if ((eTableType)row.achieve_reward_type == eTableType.UNIT)
        {
            Preview.UIPreviewPopupManager.instance?.OpenWindowUnitPreview(row.achieve_reward_id);
            return;
        }
        // OnBtnToolTip takes no arguments, so the sender's fields have to be set before the call.
        toolTipSender.toolTipID = row.achieve_reward_id;
        toolTipSender.toolTipType = ToolTipCtrl.TOOLTIP_TYPE.ItemTable;
        toolTipSender.showType = ToolTipCtrl.SHOW_TYPE.OnlyTitle;
        toolTipSender.OnBtnToolTip();
    }
}

/// <summary>A mission of the special leagues; it looks and is claimed like a daily one.</summary>
public sealed class SpecialPVPMissionRewardSlot : DailyRewardSlotSpec;

/// <summary>A league with the score that it takes and what it pays.</summary>
public class WeeklyLeagueRewardSlotSpec : UIBaseCtrl
{
    public LeagueMark leagueMark;
    public Label leagueConditionLabel,
        rewardCountLabel;
    public Sprite rewardSprite;
    public SceneObject myPositionMark;

    public UTable_PVP? PvpTable { get; private set; }

    public void MakeSlot(UTable_PVP row)
    {
        PvpTable = row;
        leagueMark.Show(row);
        leagueConditionLabel.Text = Text(row.note_ui_string);
        ShowReward(rewardSprite, rewardCountLabel, row.reward_icon_id, Text(row.reward_ui_string));
        // The league type is compared with the row's id as a number, so the enum's values have to
        // match the table's ids.
        myPositionMark.SetActive((int)Standing.leagueType == row.id);
    }
}

/// <summary>A league that pays as soon as it is reached in a special league.</summary>
public sealed class SpecialPVPLeagueRewardSlot : WeeklyLeagueRewardSlotSpec
{
    public RewardClaim claim;

    /// <summary>
    /// Finds the league whose row names this achievement, or null if none does.
    /// </summary>
    public static UTable_PVP? LeagueRowOf(_ACHIEVE_INFO record) =>
        Tables.GetPVPTableList().Find(row => row.pvp_achieve == record.achieveId);

    public void MakeSlot(_ACHIEVE_INFO record)
    {
        // Both rows are looked up before anything is drawn, so a record that lacks either one
        // leaves the line untouched.
        if (LeagueRowOf(record) is not { } league || Tables.GetAchieveTable(record.achieveId) is not { } row)
            return;
        // The argument's type picks the inherited overload. That one writes the season's reward
        // too, so the achievement's has to be shown after it.
        MakeSlot(league);
        // The claim pays the achievement's reward, not the season's.
        ShowReward(rewardSprite, rewardCountLabel, row.achieve_reward_icon, $"x{row.achieve_reward_count:N0}");
        claim.Show(record);
    }
}

/// <summary>A range of ranks and what it pays.</summary>
public sealed class WeeklyRankRewardSlotSpec : UIBaseCtrl
{
    public UIRankMedal medal;
    public Label rankLabel,
        rewardCountLabel;
    public Sprite rewardSprite;
    public SceneObject myPositionMark;

    public void MakeSlot(UTable_PvPRank row)
    {
        // The medal is chosen by the range's min_rank alone; its number is hidden because
        // rankLabel describes the whole range.
        medal.Show(row.min_rank);
        medal.rankLabel.Object.SetActive(false);
        rankLabel.Text = Text(row.ui_string);
        ShowReward(rewardSprite, rewardCountLabel, row.reward_icon_id, Text(row.reward_ui_string));
        myPositionMark.SetActive(row.IsInclude(Standing.pvpRank));
    }
}
