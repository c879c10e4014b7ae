/*
 * Runs the guild's members' tab, which fetches the member list and then the join requests from the
 * server and shows one of the two under a pair of toggles. Open starts from the member list
 * outside edit mode and calls RefreshContent, which blanks the view and starts the two requests;
 * ShowLists draws the selected list once they have been answered. Both lists are held here and the
 * row controllers read them through the tab, so a new list has to be stored before MakeContent is
 * called. The row class at the end decides which buttons and labels are visible, from the kind of
 * row, whether it is the player's own, and the edit mode.
 */
using System.Collections;
using System.Numerics;
using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Client.Guild.GuildParts;
using static Kestrin.Client.ScreenParts;

namespace Kestrin.Client.Guild;

/// <summary>The tab of the members, and for officers of the players who ask to join.</summary>
public sealed class GuildMemberCtrl : GuildTabCtrl
{
    /// <summary>
    /// The values serve as indexes into subViewRootArr and subTabToggleArr, so reordering them
    /// means reordering both arrays too.
    /// </summary>
    public enum SUB_TAP_TOGGLE_TYPE
    {
        GuildMemberInfo,
        GuildJoinReceiveRequest,
        Max,
    }

    const int WidthForMember = 152,
        WidthForOfficer = 296;

    /// <summary>By <see cref="SUB_TAP_TOGGLE_TYPE"/>.</summary>
    public SceneObject[] subViewRootArr;
    public Toggle[] subTabToggleArr;

    /// <summary>The ground on which the toggles stand; a plain member has only the first of them.</summary>
    public Sprite subTabs;
    public SceneObject changeJoinTypeDisableObj;
    public Label editBtnLabel,
        memberCountLabel,
        deputyMasterCountLabel,
        joinTypeLabel;
    public Button editBtn;
    public GuildMemberInfoListCtrl guildMemberInfoListCtrl;
    public GuildReceiveRequestCtrl receiveRequestCtrl;

    /// <summary>Each list keeps its own order while the tab is shown.</summary>
    readonly Dictionary<SUB_TAP_TOGGLE_TYPE, (GuildMemberSortCtrl.SORT_TYPE Type, bool IsReverse)> subTapSorts = [];
    SUB_TAP_TOGGLE_TYPE selectToggleType;

    public bool IsEditMode { get; private set; }
    public List<_GUILD_MEMBER> GuildMemberList { get; set; } = [];
    public List<_GUILD_MEMBER> JoinRequestList { get; set; } = [];

    /// <summary>
    /// One popup serves both lists, which is why OpenSort loads the current list's order into it
    /// before every opening.
    /// </summary>
    GuildMemberSortCtrl SortPopup => guildMainCtrl.guildPopupCtrl.guildMemberSortCtrl;
    GuildMemberRowsCtrl ShownList =>
        selectToggleType == SUB_TAP_TOGGLE_TYPE.GuildMemberInfo ? guildMemberInfoListCtrl : receiveRequestCtrl;

    protected override void Open()
    {
        guildMainCtrl.SwapGuildMemberChildRootView(GuildMainCtrl.GUILD_MEMBER_TOGGLE_TYPE.GuildMemberList);
        selectToggleType = SUB_TAP_TOGGLE_TYPE.GuildMemberInfo;
        IsEditMode = false;
        RefreshContent();
    }

    /// <summary>Loads both lists anew; which one is shown, its order and the edit mode stay.</summary>
    public void RefreshContent()
    {
        // -1 matches no index, so neither list is shown until the answers are in and SetSubView
        // picks one.
        ShowOnly(subViewRootArr, -1);
        memberCountLabel.Text = "";
        deputyMasterCountLabel.Text = "";
        SetEditMode(IsEditMode);
        SetJoinType();
        SetDisable();
        RequestStateSequence();
    }

    /// <summary>
    /// The second request is sent from the first one's answer, so the rows are drawn only when the
    /// members are known. If the members are refused, nothing is drawn and AskAgainAtNextTouch
    /// takes over. If only the join requests are refused, ShowLists still runs, with the request
    /// list as it was before.
    /// </summary>
    void RequestStateSequence() =>
        Server.Req_GuildMemberList(
            answer =>
            {
                GuildMemberList = ((GuildMemberListRes)answer).listGuildMember;
                // Has to run before ShowLists, because it may change which list is selected and
                // whether edit mode is on.
                KeepUpWithOwnPosition();
                Server.Req_GuildRecvJoinRequestList(RequestsCame, ShowLists, OwnGuild.GuildNo);
            },
            AskAgainAtNextTouch,
            OwnGuild.GuildNo
        );

    /// <summary>The master may have changed it since the screen was opened.</summary>
    void KeepUpWithOwnPosition()
    {
        // If the answer doesn't contain the player, the stored record and the selection stay as
        // they are.
        if (GuildMemberList.Find(member => member.UserNo == NetGlobalData.Suid) is not { } own)
            return;
        guildMainCtrl.PlayerGuildInInfo = own;
        // RefreshContent has already called this, but before the own record was renewed; the
        // second call brings the officers' controls into line with it.
        SetDisable();
        if (guildMainCtrl.IsOfficer)
            return;
        // SetDisable has just hidden the request toggle, so staying on that list would leave the
        // player on a view without a toggle. Edit mode ends for the same reason: its button is
        // hidden as well.
        selectToggleType = SUB_TAP_TOGGLE_TYPE.GuildMemberInfo;
        if (IsEditMode)
            SetEditMode(false);
    }

    void RequestsCame(object answer)
    {
        JoinRequestList = ((GuildRecvJoinRequestListRes)answer).listJoinReqUser;
        receiveRequestCtrl.UpdateNewMark();
        ShowLists();
    }

    void ShowLists()
    {
        SetSubView(selectToggleType);
        SetMemberCount();
        SetDeputyMaseterCount();
    }

    public void OnToggleMemberInfo() => OnToggle(SUB_TAP_TOGGLE_TYPE.GuildMemberInfo);

    public void OnToggleJoinReceiveRequest() => OnToggle(SUB_TAP_TOGGLE_TYPE.GuildJoinReceiveRequest);

    void OnToggle(SUB_TAP_TOGGLE_TYPE type)
    {
        // Only the toggle that is switched on acts, and only if its list isn't shown already; the
        // toggle being switched off has Value false and stops here.
        if (subTabToggleArr[(int)type].Value && type != selectToggleType)
            SetSubView(type);
    }

    public void SetSubView(SUB_TAP_TOGGLE_TYPE type)
    {
        // Stored first: if setting the toggle's Value further down raises its handler, OnToggle
        // finds the type already selected and doesn't build the rows a second time.
        selectToggleType = type;
        ShowOnly(subViewRootArr, (int)type);
        if (type == SUB_TAP_TOGGLE_TYPE.GuildJoinReceiveRequest)
            receiveRequestCtrl.MakeContent();
        else
            guildMemberInfoListCtrl.MakeContent(IsEditMode);
        subTabToggleArr[(int)type].Value = true;
        // Puts back the neutral word first; the next call overwrites it with the name of the order
        // if this list has one stored.
        SortPopup.InitSortLabel();
        SetRefreshSortContent();
    }

    public void OnBtnSort() => OpenSort(OnCloseSortWindow);

    /// <summary>
    /// Runs whenever a popup opened by OnBtnSort closes, even if nothing was chosen. The stored
    /// type is then still None, which SetRefreshSortContent passes over.
    /// </summary>
    void OnCloseSortWindow() => subTapSorts[selectToggleType] = (SortPopup.SortType, SortPopup.IsSortReverse);

    /// <summary>Sorting closes the popup again before it is drawn.</summary>
    public void SetRefreshSortContent()
    {
        // None is -1 and would be an invalid index in SortMemberList, so a list that was never
        // sorted has to leave here and keep the order in which it was built.
        if (!subTapSorts.TryGetValue(selectToggleType, out var sort) || sort.Type == GuildMemberSortCtrl.SORT_TYPE.None)
            return;
        // No callback is needed, since the order being applied is the one already stored.
        OpenSort(null);
        SortPopup.SortMemberList();
    }

    /// <summary>
    /// The order is put into the popup before it opens, because the popup's next choice depends on
    /// it: choosing the same type again reverses it. A list without an entry starts with None and
    /// not reversed, so its first choice sorts highest first.
    /// </summary>
    void OpenSort(Action? closed)
    {
        (SortPopup.SortType, SortPopup.IsSortReverse) = subTapSorts.GetValueOrDefault(
            selectToggleType,
            (GuildMemberSortCtrl.SORT_TYPE.None, false)
        );
        guildMainCtrl.guildPopupCtrl.AddSortGrid(ShownList.grid);
        OpenPopup(GuildPopupCtrl.OPEN_POPUP_TYPE.MemberSort, ShownList.SlotList, closed);
    }

    public void OnBtnEdit()
    {
        if (guildMainCtrl.CheckOfficer())
            SetEditMode(!IsEditMode);
    }

    /// <summary>
    /// Reaches the member rows only. Request rows look the same in either mode, and rows built
    /// later get the mode through MakeContent.
    /// </summary>
    public void SetEditMode(bool on)
    {
        IsEditMode = on;
        guildMemberInfoListCtrl.UpdateSlot(on);
        editBtnLabel.Text = Text(on ? TextKey.Complete : TextKey.Edit);
    }

    public void OnBtnChangeJoinType()
    {
        if (guildMainCtrl.CheckOfficer())
            OpenPopup(
                GuildPopupCtrl.OPEN_POPUP_TYPE.GuildJoinTypeChange,
                true,
                OwnGuild.AutoReg ? GuildCreateCtrl.GUILD_JOIN_TYPE.Auto : GuildCreateCtrl.GUILD_JOIN_TYPE.Manual
            );
    }

    public void SetJoinType() => joinTypeLabel.Text = JoinTypeText(OwnGuild.AutoReg);

    public void SetDisable()
    {
        var isOfficer = guildMainCtrl.IsOfficer;
        changeJoinTypeDisableObj.SetActive(!isOfficer);
        subTabToggleArr[(int)SUB_TAP_TOGGLE_TYPE.GuildJoinReceiveRequest].Object.SetActive(isOfficer);
        // The ground is as wide as the visible toggles need: 296 for an officer, who sees both,
        // and 152 for a plain member, who sees one.
        subTabs.Width = isOfficer ? WidthForOfficer : WidthForMember;
        editBtn.Object.SetActive(isOfficer);
    }

    public void SetMemberCount()
    {
        // The count is also written back to the guild's own record, which keeps that record in
        // step with the list. With 27 members and room for 30 the label reads 27/30.
        OwnGuild.CurrentMemberCount = GuildMemberList.Count;
        memberCountLabel.Text = $"{GuildMemberList.Count}/{OwnGuild.MaxMemberCount}";
    }

    public void SetDeputyMaseterCount()
    {
        // Counts by position, so the master isn't included in the number set against the limit of
        // deputies.
        var deputies = GuildMemberList.Count(member => member.Position == eGuildPosition.DeputyMaster);
        deputyMasterCountLabel.Text = $"{Text(TextKey.Guild_Member_Grade_Second)} : {deputies} / {OwnGuild.MaxSecondMasterCount}";
    }

    public override void OnDisabled()
    {
        // New empty lists are assigned instead of clearing the old ones, so the list objects that
        // came with the answers are left unchanged.
        GuildMemberList = [];
        JoinRequestList = [];
        subTapSorts.Clear();
    }
}

/// <summary>A member, or a player who asks to join.</summary>
public sealed class GuildMemberSlotSpec : GuildInfomationSlotSpec
{
    /// <summary>A request has neither position nor points, so its two lines move together.</summary>
    static readonly Vector3 requestNamePlace = new(-422, 11, 0),
        requestTimePlace = new(-422, -19, 0);

    public SceneObject selectObj,
        talkBox;
    public Label contributePointLabel,
        lastConnectTimeLabel,
        talkLabel;
    public TextInput editCommentInput;
    public Button memberBattleBtn,
        guildSecessionBtn,
        memberTitleBtn,
        memberExileBtn,
        guildRequestAcceptBtn,
        guildRequestRejectBtn;

    public override Button GetGuildMemberBattleBtn() => memberBattleBtn;

    public override Button GetGuildSecessionBtn() => guildSecessionBtn;

    public override Button GetGuildMemberTitleBtn() => memberTitleBtn;

    public override Button GetExileBtn() => memberExileBtn;

    public override Button GetGuildRequestAcceptBtn() => guildRequestAcceptBtn;

    public override Button GetGuildRequestRejectBtn() => guildRequestRejectBtn;

    public override TextInput GetMemberCommentInput() => editCommentInput;

    protected override void Fill()
    {
        base.Fill();
        SetLastConnectTime(lastConnectTimeLabel);
        SetMemberComment(talkLabel);
        SetContributePoint(contributePointLabel);
    }

    /// <summary>
    /// The base writes the label first and the weekly points are appended to it, so the order of
    /// the two lines matters. Weekly points of 1250 add a bracket ending in 1,250 where the culture
    /// groups digits with commas.
    /// </summary>
    public override void SetContributePoint(Label label)
    {
        base.SetContributePoint(label);
        label.Text += $" ({Text(TextKey.Weekly)} : {Member.WeeklyPoint:N0})";
    }

    /// <summary>
    /// Needs a slot already filled by MakeSlot, because it reads the type and the member. A row is
    /// exactly one of three things: a request, the player's own or another member's. In edit mode
    /// another member's row swaps its comment and battle button for the title and exile buttons,
    /// while the own row loses its comment input and leave button and gains nothing.
    /// </summary>
    public void SetSlot(bool isEditMode)
    {
        var isRequest = GetSlotType() == SLOT_TYPE.GuildReceive;
        var isOwn = !isRequest && Member.UserNo == NetGlobalData.Suid;
        var isOther = !isRequest && !isOwn;
        selectObj.SetActive(isOwn);
        editCommentInput.Object.SetActive(isOwn && !isEditMode);
        // Written even while the input is hidden, so each call replaces typed but unsent text with
        // the stored comment.
        editCommentInput.Value = Member.Comment;
        guildSecessionBtn.Object.SetActive(isOwn && !isEditMode);
        memberVisitBtn.Object.SetActive(!isOwn);
        talkBox.SetActive(isOther && !isEditMode);
        memberBattleBtn.Object.SetActive(isOther && !isEditMode);
        memberTitleBtn.Object.SetActive(isOther && isEditMode);
        memberExileBtn.Object.SetActive(isOther && isEditMode);
        guildRequestAcceptBtn.Object.SetActive(isRequest);
        guildRequestRejectBtn.Object.SetActive(isRequest);
        memberGradeMarkSprtie.Object.SetActive(!isRequest);
        contributePointLabel.Object.SetActive(!isRequest);
        if (!isRequest)
            return;
        // Nothing moves the labels back, so a row that has shown a request can't be turned into a
        // member row; each list builds its own rows.
        memberNameLabel.Transform.LocalPosition = requestNamePlace;
        lastConnectTimeLabel.Transform.LocalPosition = requestTimePlace;
    }
}
