/*
 * Fills the rows of the guild's missions and carries out what their buttons ask for. A shared base
 * formats the progress and wires the link button, and the two kinds of slot feed it from a server
 * record joined to its table row. MakeSlot has to run before the buttons are used, since their
 * handlers read the row it stored. Buying or cancelling a special mission sends a request, and
 * both answers end in Settle, which reports the change, stores the new balances and passes on the
 * new list of special missions.
 */
using Kestrin.Client.Achievements;
using Kestrin.Client.RewardBox;
using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Client.Guild.GuildParts;
using static Kestrin.Client.ScreenParts;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Client.Guild;

/// <summary>A mission with its progress, and the way to where it is done.</summary>
public abstract class GuildMissionSlot : UIBaseCtrl
{
    public Label titleLabel,
        descLabel,
        progressLabel;
    public ProgressBar progressSlider;
    public Button directLinkBtn;

    /// <summary>
    /// The target is also the argument of the guide text, so a table text can name the amount that
    /// is asked for.
    /// </summary>
    protected void SetProgress(int name, int guide, int done, int target)
    {
        titleLabel.Text = Text(name);
        descLabel.Text = Text(guide, $"{target:N0}");
        progressLabel.Text = $"({done:N0} / {target:N0})";
        // Max keeps a target of 0 from dividing by zero, and Min stops the bar at full: 5 of 20
        // gives 0.25, 30 of 20 gives 1, and 0 of 0 gives 0.
        progressSlider.Value = Math.Min(1, (float)done / Math.Max(1, target));
    }

    /// <summary>
    /// The button is hidden when the caller doesn't want it, and also when the scene's name leads
    /// to no scene mode.
    /// </summary>
    protected void SetDirectLink(bool isWanted, string scene, string detail, int stage)
    {
        directLinkBtn.Object.SetActive(isWanted && GoalLinks.Mode(scene) != ESceneModeType.Scene_None);
        directLinkBtn.Clicked.Set(() => OnBtnDirectLink(scene, detail, stage));
        GoalLinks.CheckLock(this, scene, detail, directLinkBtn);
    }

    void OnBtnDirectLink(string scene, string detail, int stage)
    {
        // A goal in the guild scene is reached by turning on a tab of the screen, without Follow
        // and without touching the history below.
        if (GoalLinks.Mode(scene) == ESceneModeType.Scene_Guild)
        {
            // The raid is entered from the first tab.
            World
                .Find<GuildMainCtrl>()
                ?.guildMemberToggleArr[(int)GuildMainCtrl.GUILD_MEMBER_TOGGLE_TYPE.GuildInfomation].Value = true;
            return;
        }
        // The way back is noted once Follow reports success; a link that wasn't followed leaves
        // the old history.
        if (GoalLinks.Follow(this, scene, detail, stage, backTo: SceneName.Guild))
            Player.guildAchieveHistory = MISS_KIM_LINK_SCENE_DETAIL.Scene_Guild_Achievements;
    }
}

/// <summary>A member's mission of the day or the week.</summary>
public sealed class GuildAchieveSlotSpec : GuildMissionSlot
{
    /// <summary>The values of the column achieve_group_id.</summary>
    public enum ACHIEVEMENT_TYPE
    {
        Day = 10,
        Week = 11,
    }

    /// <summary>
    /// The numbers matter: the server's progressType is cast to this type and then picks the entry
    /// of progressResultRootArr, so Ing must stay 0, Reward 1 and Done 2.
    /// </summary>
    public enum PROGRESS_TYPE
    {
        Ing,
        Reward,
        Done,
    }

    /// <summary>By <see cref="PROGRESS_TYPE"/>.</summary>
    public SceneObject[] progressResultRootArr;
    public Sprite achievementIconSprite,
        rewardItemSprite;
    public Label rewardItemCountLabel,
        contributeCountLabel;
    public Button rewardBtn;
    public ToolTipSender toolTipSender;

    public _ACHIEVE_INFO ServerData { get; private set; } = new();
    public UTable_Achieve LocalData { get; private set; } = new();
    public PROGRESS_TYPE currentProgressType => (PROGRESS_TYPE)ServerData.progressType;

    /// <summary>What can be claimed comes first, what has been claimed last.</summary>
    public int sortOrderNo =>
        currentProgressType switch
        {
            PROGRESS_TYPE.Reward => 1,
            PROGRESS_TYPE.Ing => 2,
            _ => 3,
        };

    public void MakeSlot(_ACHIEVE_INFO info)
    {
        // An achieveId without a table row leaves the slot with its earlier data and look.
        if (Tables.GetAchieveTable(info.achieveId) is not { } row)
            return;
        ServerData = info;
        LocalData = row;
        ShowOnly(progressResultRootArr, (int)currentProgressType);
        UGameStatices.SetImage(row.achieve_icon, achievementIconSprite);
        SetProgress(row.achieve_name, row.achieve_guide, info.qty, row.achieve_qty);
        UGameStatices.SetImage(row.achieve_reward_icon, rewardItemSprite);
        contributeCountLabel.Text = $"+{row.guild_point:N0}";
        rewardItemCountLabel.Text = $"x{row.achieve_reward_count:N0}";
        // A mission that is done needs no link, and one whose shortcut names the guild scene gets
        // none. The table stores the enum member's name, hence the comparison with nameof.
        SetDirectLink(
            currentProgressType != PROGRESS_TYPE.Done && row.operator_short_cut != nameof(ESceneModeType.Scene_Guild),
            row.operator_short_cut,
            row.operator_short_cut_detail,
            row.operator_short_cut_stage
        );
    }

    public void OnBtnToolTip()
    {
        toolTipSender.toolTipID = LocalData.achieve_reward_id;
        toolTipSender.toolTipType = ToolTipCtrl.TOOLTIP_TYPE.ItemTable;
        toolTipSender.showType = ToolTipCtrl.SHOW_TYPE.OnlyTitle;
        toolTipSender.OnBtnToolTip();
    }
}

/// <summary>A special mission, which an officer starts for the whole guild.</summary>
public sealed class GuildSpecialSlotSpec : GuildMissionSlot
{
    /// <summary>The type of the items that are chests.</summary>
    const int PieceRewardBox = 19;

    public SceneObject activeMarkObj,
        rubyIconObj,
        PointIconObj;
    public TextureWidget bgTexture;
    public Sprite reward1IconSprite,
        reward3IconSprite;
    public Label reward1CountLabel,
        reward2CountLabel,
        reward3CountLabel,
        costLabel;
    public Button closeBtn,
        buyBtn;

    GuildMainCtrl Screen { get; set; } = null!;

    public UTable_Quest QuestTable { get; private set; } = new();
    public _SPECIAL_QUEST_INFO SpecialQuestInfo { get; private set; } = new();

    /// <summary>
    /// A price in anything but rubies is taken as guild points, both for the icon and for the check
    /// before buying.
    /// </summary>
    bool CostsRubies => QuestTable.price_type == (int)eShopPriceType.RUBY;
    /// <summary>
    /// Read from the wallet at each use, so it changes as soon as the wallet is written; Settle
    /// depends on that.
    /// </summary>
    static int Rubies => Player.playerWallet.GetUserReource(eShopPriceType.RUBY);

    public void MakeSlot(_SPECIAL_QUEST_INFO info, GuildMainCtrl guild)
    {
        SpecialQuestInfo = info;
        Screen = guild;
        // Without a table row the widgets and QuestTable stay as they were, though the server
        // record and the screen are already stored.
        if (Tables.GetQuestTable(info.QuestId) is not { } row)
            return;
        QuestTable = row;
        bgTexture.Picture = Tables.GetGameImgTable(row.achieve_icon)?.GetImgTexture();
        SetProgress(row.achieve_name, row.achieve_guide, info.Qty, row.achieve_qty);
        // Must come after SetProgress, which writes the plain title that is wrapped in colour
        // here.
        if (info.IsActive)
            titleLabel.Text = $"[3D2E0BFF]{titleLabel.Text}[-]";
        SetReward(row.reward_id_1, reward1IconSprite, row.reward_count_1, reward1CountLabel);
        // Guild points are not an item, so there is no icon to set and the count is enough.
        SetReward(0, null, row.reward_guild_point, reward2CountLabel);
        SetReward(row.reward_id_2, reward3IconSprite, row.reward_count_2, reward3CountLabel);
        SetCost();
        activeMarkObj.SetActive(info.IsActive);
        closeBtn.Object.SetActive(info.IsActive);
        buyBtn.Object.SetActive(!info.IsActive);
        SetDirectLink(
            info.IsActive && info.ProgressType != (int)GuildAchieveSlotSpec.PROGRESS_TYPE.Done,
            row.operator_short_cut,
            row.operator_short_cut_detail,
            row.operator_short_cut_stage
        );
    }

    /// <summary>
    /// An item without a table row falls back to image id 0, and a count of 0 blanks the label
    /// instead of showing x0.
    /// </summary>
    static void SetReward(int item, Sprite? icon, int count, Label label)
    {
        UGameStatices.SetImage(Tables.GetItemTable(item)?.icon_id ?? 0, icon);
        label.Text = count == 0 ? "" : $"x{count:N0}";
    }

    void SetCost()
    {
        rubyIconObj.SetActive(CostsRubies);
        PointIconObj.SetActive(!CostsRubies);
        costLabel.Text = $"{QuestTable.price_value:N0}";
    }

    public void OnBtnReward1()
    {
        if (Tables.GetItemTable(QuestTable.reward_id_1) is { type: PieceRewardBox } chest)
            PieceRewardBoxManager.instance?.PreviewPieceRewardBox(chest.id);
    }

    public void OnBtnBuy()
    {
        var quests = Screen.guildQuestCtrl;
        if (!Screen.CheckOfficer(TextKey.No_Buy_Permission))
            return;
        // The checks stop at the first that fails: rank, running missions, then price. With a
        // limit of 3 and 3 already running, the toast appears and the price isn't looked at.
        if (quests.GetCurrentIngSpecialCount() >= quests.MaxProgressCount)
            Toast(TextKey.Cant_Buy_Quest);
        else if (CostsRubies && Rubies < QuestTable.price_value)
            CommonTopMenuPopupManager.getOperatorPopup?.OpenWindow(GetOperatorContentType.GuideRubyCharge);
        else if (CostsRubies || Screen.HasGuildPoints(QuestTable.price_value))
            Server.Req_SpecialQuestBuy(
                answer => Bought((SpecialQuestBuyRes)answer),
                quests.Refresh, // another officer may have chosen first
                QuestTable.id
            );
    }

    void Bought(SpecialQuestBuyRes answer) =>
        Settle(KestrinLogAPI.GuildQuestBuy, -1, answer.UserWealth, answer.GuildPoint, answer.QuestInfo);

    public void OnBtnClose()
    {
        if (Screen.CheckOfficer(TextKey.No_Cancel_Permission))
            UISystemDialog.ShowPopupDialog_Two(
                TextKey.Str_Notification,
                TextKey.Cancel_Quest,
                TextKey.GiveUp,
                TextKey.Cancel,
                CancelQuest
            );
    }

    /// <summary>
    /// The dialog of OnBtnClose leads here after the rank has been checked; this method sends the
    /// request without asking again.
    /// </summary>
    public void CancelQuest() =>
        Server.Req_SpecialQuestCancel(answer => Cancelled((SpecialQuestCancelRes)answer), CancelRefused, QuestTable.id);

    void Cancelled(SpecialQuestCancelRes answer) =>
        Settle(KestrinLogAPI.GuildQuestCancel, 1, answer.UserWealth, answer.GuildPoint, answer.QuestInfo);

    /// <summary>
    /// One refusal code gets a message, with a refresh of the quests handed to the dialog; for
    /// other codes this method does nothing.
    /// </summary>
    void CancelRefused(object code)
    {
        if (code is ResultCode.eGUILD_DISABLE_QUEST)
            UISystemDialog.ShowPopupDialog_ErrorCode(TextKey.ErrorGuildDisableQuest, Screen.guildQuestCtrl.Refresh);
    }

    /// <param name="sign">1 for an event that reports gains, -1 for one that reports what was spent.</param>
    void Settle(LogEvent report, int sign, _USER_WEALTH_INFO wealth, int guildPoints, List<_SPECIAL_QUEST_INFO> quests)
    {
        var guild = Screen.PlayerGuildInfo;
        var rubies = wealth.Ruby + wealth.FreeRuby;
        // Built before anything is stored, because Rubies and guild.Point must still give the old
        // balances. With sign -1, going from 500 to 450 rubies is reported as 50 spent; with sign
        // 1, going from 450 to 500 is reported as 50 gained.
        report([
            .. Logged(guild),
            Rubies,
            sign * (rubies - Rubies),
            rubies,
            guild.Point,
            sign * (guildPoints - guild.Point),
            guildPoints,
            QuestTable.id,
        ]);
        // From here on the old balances are gone, so nothing that compares before and after may
        // move below this line.
        Player.playerWallet.SetUserResource(EWalletType.Cash, wealth.Ruby, wealth.FreeRuby);
        AccountReports.Rubies();
        guild.Point = guildPoints;
        Screen.guildQuestCtrl.MakeSpecialSlot(quests);
        RunningSceneInPlayerResourceUpdate();
    }
}
