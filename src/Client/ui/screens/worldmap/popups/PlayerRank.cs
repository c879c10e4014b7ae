/*
 * Shows how players did in a stage, in two tabs: the fastest clears and the use of heroes.
 * PlayerRankMainCtrl asks the server for the ranking, opens when it arrives and hands the data to
 * the controller of the chosen tab, which builds its rows anew. The use of heroes is asked for
 * when its tab is first chosen. RankRow draws the place for both kinds of row. A player's own row
 * can also send a comment, and a refusal there leads back to PlayerRankMainCtrl.OpenWindow for a
 * fresh ranking.
 */
using Kestrin.Client.Preview;
using Kestrin.Client.Units;
using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Client.Preview.TeamAndBuddyUnitPreview;
using static Kestrin.Client.ScreenParts;

namespace Kestrin.Client.WorldMap.Popup;

/// <summary>A stage's fastest clears, and the heroes that players take there. It opens when the ranking has come.</summary>
public sealed class PlayerRankMainCtrl : UIPopupCtrl
{
    public enum ContentType
    {
        TimeAttack,
        UseRate,
    }

    /// <summary>By <see cref="ContentType"/>.</summary>
    public SceneObject[] contentRoot;
    public Toggle[] contentToggle;
    public Label stageNameLabel;
    public PlayerRankTimeAttackCtrl timeAttackCtrl;
    public PlayerRankUseRateCtrl useRateCtrl;

    public StageInfoBase SelectStageInfoBase { get; private set; } = null!;
    public StageRecordRankingRes StageRecordServerData { get; private set; } = new();

    /// <summary>Asked for once in each opening.</summary>
    public StageRecordUseHistoryRes? StageRecordHistoryServerData { get; private set; }

    /// <summary>
    /// Only stores the stage and sends the request; the window opens in Show, once the answer is
    /// there.
    /// </summary>
    public void OpenWindow(StageInfoBase slot)
    {
        SelectStageInfoBase = slot;
        UGameProtocol.instance.RequestStagePlayerRanking(answer => Show((StageRecordRankingRes)answer), null, slot.StageID);
    }

    void Show(StageRecordRankingRes ranking)
    {
        StageRecordServerData = ranking;
        // This belongs to the stage shown before. Left in place, it would make OnToggleUseRate
        // show that stage's heroes without asking.
        StageRecordHistoryServerData = null;
        Open();
        stageNameLabel.Text = Text(SelectStageInfoBase.StageEnterTable!.ui_string);
        // The handler is also called directly, so the list is built even if this toggle was on
        // already and its value doesn't change.
        contentToggle[(int)ContentType.TimeAttack].Value = true;
        OnToggleTimeAttack();
    }

    public void OnToggleTimeAttack()
    {
        // A toggle that goes off must not bring its own tab to the front.
        if (!contentToggle[(int)ContentType.TimeAttack].Value)
            return;
        UpdateContentView(ContentType.TimeAttack);
        timeAttackCtrl.MakeContents(SelectStageInfoBase, StageRecordServerData);
    }

    /// <summary>
    /// Runs twice in the first use after an opening: the first pass sends the request, and the
    /// answer calls it again to find the data known. The second pass checks the toggle too, so if
    /// the player has gone back to the other tab meanwhile, the answer is kept but not shown.
    /// </summary>
    public void OnToggleUseRate()
    {
        if (!contentToggle[(int)ContentType.UseRate].Value)
            return;
        if (StageRecordHistoryServerData is { } known)
        {
            UpdateContentView(ContentType.UseRate);
            useRateCtrl.MakeContents(known);
            return;
        }
        // The view stays on the old tab until the answer comes. On failure the toggle goes back to
        // the fastest clears, to agree with what is shown.
        UGameProtocol.instance.RequestStageUseRate(
            answer =>
            {
                StageRecordHistoryServerData = (StageRecordUseHistoryRes)answer;
                OnToggleUseRate();
            },
            () => contentToggle[(int)ContentType.TimeAttack].Value = true,
            SelectStageInfoBase.StageID
        );
    }

    public void UpdateContentView(ContentType type) => ShowOnly(contentRoot, (int)type);
}

/// <summary>The fastest clears, beside the reward for the best when the stage has one.</summary>
public sealed class PlayerRankTimeAttackCtrl : UIBaseCtrl
{
    public enum ContentsType
    {
        NoneReward,
        Reward,
    }

    /// <summary>By <see cref="ContentsType"/>.</summary>
    public SceneObject[] contentsRoot;
    public Table[] contentsTable;
    public ScrollView[] scrollView;
    public SceneObject rewardTypeSlot,
        noneRewardTypeSlot;
    public SceneObject emptyRoot;
    public UICharacterStatInform rewardUnitInfo;
    public Label rewardEndLabel;

    readonly List<PlayerRankSlot> attachedList = [];

    public void MakeContents(StageInfoBase slot, StageRecordRankingRes ranking)
    {
        // The stage's attribute row names the reward, and a missing row asks for id 0. Whether a
        // reward is found then picks the root, table, scroll view and row prefab together, so
        // these arrays must keep the order of ContentsType.
        var reward = Tables.GetPlayerStageRankRewardTable(Tables.GetStageAttributeTable(slot.StageID)?.rank_reward_id ?? 0);
        var layout = (int)(reward == null ? ContentsType.NoneReward : ContentsType.Reward);
        ShowOnly(contentsRoot, layout);
        attachedList.DestroyCells();
        foreach (var record in ranking.listStageRecord)
            attachedList
                .AddSlot(contentsTable[layout], reward == null ? noneRewardTypeSlot : rewardTypeSlot)
                .MakeSlot(record, slot.StageID);
        emptyRoot.SetActive(attachedList.Count == 0);
        contentsTable[layout].Reposition();
        scrollView[layout].ResetPosition();
        // The label and the hero below belong to the layout with a reward.
        if (reward == null)
            return;
        rewardEndLabel.Text = $"{Text(TextKey.TimeAttackEndTime)} {reward.rank_reward_datetime}";
        // Only a reward of type UNIT has a hero to show; for others the card is given null, and
        // OnBtnLinkRewardPopup relies on that to open no preview.
        var hero = reward.reward_table_type == (int)eTableType.UNIT ? Tables.GetUnitTable(reward.reward_item_id) : null;
        rewardUnitInfo.SetCharacterStatByData(hero == null ? null : DisplayUnit(hero));
    }

    public void OnBtnLinkRewardPopup()
    {
        if (rewardUnitInfo.UnitData is { } hero)
            UIPreviewPopupManager.instance?.OpenWindowTeamAndBuddyUnit(
                hero,
                BTN_TYPE.UnitBook,
                WINDOW_CALL_TYPE.PlayerUnit,
                0,
                -1
            );
    }

    /// <summary>
    /// Hiding drops the rows, and only MakeContents brings them back. The toggle handlers therefore
    /// call it each time they show the tab.
    /// </summary>
    public override void OnDisabled() => attachedList.DestroyCells();
}

/// <summary>The heroes of a stage's recorded teams, the most used first.</summary>
public sealed class PlayerRankUseRateCtrl : UIBaseCtrl
{
    public SceneObject rateSlot,
        emptyRoot;
    public Grid grid;
    public ScrollView scrollView;

    readonly List<UseRateSlot> attachedList = [];

    public void MakeContents(StageRecordUseHistoryRes uses)
    {
        attachedList.DestroyCells();
        // Heroes with equal totals keep the server's order, as the sort is stable. The count is
        // read after AddSlot has added the row, so the first gets place 1, and a hero missing from
        // the table is skipped without leaving a gap in the numbers.
        foreach (var record in uses.listStageUnitHistory.OrderByDescending(UseRateSlot.TotalOf))
            if (Tables.GetUnitTable(record.UnitId) != null)
                attachedList.AddSlot(grid, rateSlot).MakeSlot(record, attachedList.Count);
        emptyRoot.SetActive(attachedList.Count == 0);
        grid.Reposition();
        scrollView.ResetPosition();
    }

    public override void OnDisabled() => attachedList.DestroyCells();
}

/// <summary>A row of a ranking: the first three have a medal, the others their number.</summary>
public abstract class RankRow : UIBaseCtrl
{
    static readonly string[] rankSpriteName = ["rank-1", "rank-2", "rank-3"];

    public Sprite rankSprite;
    public Label rankLabel;

    protected void ShowRank(int rank)
    {
        // Places count from 1 and the array from 0. Place 3 gives "rank-3" and an empty label;
        // place 4 is past the end, so the sprite is emptied and the label says "4".
        var medal = rankSpriteName.ElementAtOrDefault(rank - 1);
        rankSprite.SpriteName = medal ?? "";
        rankLabel.Text = medal == null ? $"{rank}" : "";
    }
}

/// <summary>A player's time and team. The best one has a motto, which that player can write.</summary>
public sealed class PlayerRankSlot : RankRow
{
    const int ShortestComment = 2;

    /// <summary>The name stands lower without a guild below it.</summary>
    const float WithoutGuild = -10;

    /// <summary>By the server's team slot.</summary>
    public UICharacterStatInform[] unitInform;
    public SceneObject dialogRoot,
        playerInfoRoot;
    public Label guildNameLabel,
        playerNameLabel,
        playTimeLabel,
        commentLabel;
    public TextInput chatInput;

    _STAGE_RECORD_INFO serverData = new();
    int stage;

    bool IsOwn => serverData.UserNo == Player.netPlayerData.userNo;

    public void MakeSlot(_STAGE_RECORD_INFO record, int stageId)
    {
        serverData = record;
        stage = stageId;
        ShowRank(record.Ranking);
        dialogRoot.SetActive(record.Ranking == 1);
        // The player's own row has the input field and the others the plain label. ShowComment
        // fills both, whichever is active.
        chatInput.Object.SetActive(IsOwn);
        commentLabel.Object.SetActive(!IsOwn);
        ShowComment();
        playerInfoRoot.Transform.LocalPosition = new(0, record.GuildName == "" ? WithoutGuild : 0, 0);
        guildNameLabel.Text = record.GuildName;
        playerNameLabel.Text = $"Lv.{record.UserLevel} {record.UserName}";
        // ClearTime is in seconds: 83.5 becomes "01:23.50".
        playTimeLabel.Text = $"{Text(TextKey.TimeAttack)} {TimeSpan.FromSeconds(record.ClearTime):mm\\:ss\\.ff}";
        // Heroes are found by TeamSlot and not by their order in the list. A slot that nobody took
        // gets null, so that its card shows no hero from the list.
        foreach (var (slot, card) in unitInform.Index())
            card.SetCharacterStatByData(
                record.listUnit.Find(unit => unit.TeamSlot == slot) is { } hero
                    ? new(0, hero.UnitId, hero.UnitGrade, hero.UltimateGrade, 0) { unitLevel = hero.UnitLevel }
                    : null
            );
    }

    void ShowComment()
    {
        // An empty comment shows a stock text in the label, but the field stays empty, so the
        // stock text isn't taken for something the player wrote.
        commentLabel.Text = serverData.Comment == "" ? Text(TextKey.TimeAttackExAticle_0) : serverData.Comment;
        chatInput.Value = serverData.Comment;
    }

    public void OnInputChat()
    {
        if (!IsOwn)
            return;
        // This is the text that is sent. The upper limit is checked on what was typed and the
        // lower one on this result, while the word filter looks at both, since either may contain
        // a word that the other doesn't.
        var comment = UGameStatices.CombineAblePVPText(chatInput.Value);
        if (chatInput.Value.Length > UGameDefine.Const_MaxPVPMessageEditLength || comment.Length < ShortestComment)
            Notify(TextKey.MessageEdit, TextKey.MessageLength_15Under, ShowComment);
        else if (UGameStatices.IsIncludeFilteringText(chatInput.Value) || UGameStatices.IsIncludeFilteringText(comment))
        {
            Notify(TextKey.Str_Notification, TextKey.Str_InappropriateWords);
            ShowComment();
        }
        else
            UGameProtocol.instance.RequestStageRankingComment(
                _ =>
                {
                    // Changed only after the server has accepted it. Until then serverData holds
                    // the last accepted comment, which ShowComment puts back after a refusal.
                    serverData.Comment = comment;
                    ShowComment();
                },
                () =>
                {
                    ShowComment();
                    // Somebody has been faster meanwhile.
                    if (World.Find<PlayerRankMainCtrl>() is { } window && window.IsActivePopup())
                        window.OpenWindow(window.SelectStageInfoBase);
                },
                stage,
                comment
            );
    }
}

/// <summary>How often a hero was taken to a stage, and in which slots.</summary>
public sealed class UseRateSlot : RankRow
{
    public UICharacterStatInform unitInform;
    public Label unitNameLabel,
        rateDescLabel,
        leaderUseLabel,
        subUseLabel,
        strikerUseLabel;

    /// <summary>
    /// Gives both the sort order of the list and the total in the row, so the two agree.
    /// </summary>
    public static int TotalOf(_STAGE_UNIT_HISTORY_INFO uses) => uses.TeamSlot0 + uses.TeamSlot1 + uses.TeamSlot2 + uses.TeamSlot3;

    public void MakeSlot(_STAGE_UNIT_HISTORY_INFO record, int ranking)
    {
        ShowRank(ranking);
        // Must come before the name, which is read from the table row that the card now holds.
        unitInform.SetCharacterStatByTableID(record.UnitId);
        unitNameLabel.Text = unitInform.UnitTable?.GetUnitName() ?? "";
        rateDescLabel.Text = Text(TextKey.UnitUseRate_Total, $"{TotalOf(record):N0}");
        leaderUseLabel.Text = Times(record.TeamSlot0);
        // Slots 1 and 2 share one label. With 10, 4, 6 and 2 uses in slots 0 to 3, the labels say
        // 10, 10 and 2, and the total is 22.
        subUseLabel.Text = Times(record.TeamSlot1 + record.TeamSlot2);
        strikerUseLabel.Text = Times(record.TeamSlot3);

        static string Times(int count) => Text(TextKey.UnitUseCound, $"{count:N0}");
    }
}
