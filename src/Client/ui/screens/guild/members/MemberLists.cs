/*
 * Builds and operates the rows of two lists, the guild's members and the players asking to join.
 * The shared base replaces the old rows with one per player, binds the visit button and leaves the
 * other buttons to the subclass through BindButtons; MakeContent then calls UpdateSlot to settle
 * what each row shows. The data belong to the tab: a server answer first replaces the tab's list,
 * and the rows are drawn from there. Handlers that administer members or answer requests check the
 * player's position before they go on.
 */
using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Client.Guild.GuildParts;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Client.Guild;

/// <summary>One of the two lists of the members' tab. It stands on that list's root.</summary>
public abstract class GuildMemberRowsCtrl : UIBaseCtrl
{
    public GuildMainCtrl guildMainCtrl;
    public SceneObject preSlot;
    public Grid grid;

    /// <summary>In the order in which they were built; sorting only renames them.</summary>
    public List<GuildSlotBase> SlotList { get; } = [];

    protected GuildMemberCtrl Tab => guildMainCtrl.guildMemberCtrl;

    public void UpdateSlot(bool isEditMode)
    {
        // Rows of another slot class are skipped, as only this class has SetSlot.
        foreach (var slot in SlotList.OfType<GuildMemberSlotSpec>())
            slot.SetSlot(isEditMode);
    }

    /// <summary>
    /// Works on the one SlotList throughout, so whoever holds that list sees the new rows.
    /// Visibility isn't settled here; the caller has to follow with UpdateSlot.
    /// </summary>
    protected void MakeSlot(IEnumerable<_GUILD_MEMBER> players, GuildSlotBase.SLOT_TYPE type)
    {
        SlotList.DestroyCells();
        foreach (var player in players)
        {
            var slot = SlotList.AddCell(grid.Object, preSlot);
            slot.MakeSlot(player, type);
            // A slot class without this button returns null and is passed over. Each pass of the
            // loop has its own player, so every handler visits the player of its own row.
            slot.GetGuildMemberVisitBtn()?.Clicked.Set(() => Req_LoadUserInfo(player.UserNo));
            BindButtons(slot);
        }
        // Once, after the loop, so that the grid is laid out with all its rows in place.
        LayOut(grid);
    }

    /// <summary>
    /// Called once per new row, after the row has been filled and before the grid is laid out.
    /// </summary>
    protected abstract void BindButtons(GuildSlotBase slot);

    /// <summary>Visits a player of the list.</summary>
    public void Req_LoadUserInfo(long userNo) => GuildMainCtrl.GuildMemberVisit(userNo);

    public override void OnDisabled() => SlotList.DestroyCells();
}

/// <summary>The members, to visit, challenge or administer.</summary>
public sealed class GuildMemberInfoListCtrl : GuildMemberRowsCtrl
{
    public void MakeContent(bool isEditMode)
    {
        // The order by position is what an unsorted list shows, and it also decides between equal
        // members when the list is sorted later.
        MakeSlot(ByPosition(Tab.GuildMemberList), GuildSlotBase.SLOT_TYPE.GuildMemberInfo);
        UpdateSlot(isEditMode);
    }

    protected override void BindButtons(GuildSlotBase slot)
    {
        slot.GetGuildMemberBattleBtn()?.Clicked.Set(() => OnBtnGuildMemberBattle(slot));
        slot.GetGuildMemberTitleBtn()?.Clicked.Set(() => OnBtnGuildMemberTitle(slot));
        slot.GetExileBtn()?.Clicked.Set(() => OnBtnExile(slot));
        slot.GetGuildSecessionBtn()?.Clicked.Set(OnBtnGuildSecession);
        if (slot.GetMemberCommentInput() is { } input)
            input.Submitted.Set(() => RequestMemberCommentChange(input));
    }

    void OnBtnGuildSecession() =>
        guildMainCtrl.guildPopupCtrl.OpenPopup(GuildPopupCtrl.OPEN_POPUP_TYPE.GuildDropOut, guildMainCtrl.PlayerGuildInfo);

    void OnBtnGuildMemberTitle(GuildSlotBase slot)
    {
        // Only the master may change positions; a deputy gets the same message as a plain member.
        if (guildMainCtrl.GetGuildInMyPosition() == eGuildPosition.Master)
            guildMainCtrl.guildPopupCtrl.OpenPopup(GuildPopupCtrl.OPEN_POPUP_TYPE.GuildMemberTitleAdmin, slot);
        else
            Toast(TextKey.No_Guild_Permission);
    }

    void OnBtnExile(GuildSlotBase slot)
    {
        // Less strict than changing a title: any officer may expel, but nobody may expel the
        // master. The confirmation window tests the same condition again before it sends the
        // request.
        if (guildMainCtrl.IsOfficer && slot.Member.Position != eGuildPosition.Master)
            guildMainCtrl.guildPopupCtrl.OpenPopup(GuildPopupCtrl.OPEN_POPUP_TYPE.GuildExileConfirm, slot);
        else
            Toast(TextKey.No_Guild_Permission);
    }

    void RequestMemberCommentChange(TextInput input)
    {
        input.Blur();
        // If the text doesn't pass, nothing is sent and the input isn't reset here. If the server
        // refuses it, ShowOwnComment puts the stored comment back.
        if (IsDecent(input.Value, GuildTexts.LongestComment))
            Server.RequestGuildMemberMyComment(
                Res_GuildWriteUserComment_Success,
                ShowOwnComment,
                guildMainCtrl.PlayerGuildInfo.GuildNo,
                input.Value
            );
    }

    void Res_GuildWriteUserComment_Success(object answer)
    {
        // The whole list is replaced, but only the player's own row is redrawn; the other rows
        // keep the records they were built with.
        Tab.GuildMemberList = ((GuildWriteUserCommentRes)answer).listGuildMember;
        ShowOwnComment();
    }

    /// <summary>As the others read it: what was refused goes.</summary>
    void ShowOwnComment()
    {
        // The answer may come when the rows are gone or the list no longer holds the player. Find
        // then gives null, neither pattern matches and nothing is drawn.
        if (
            SlotList.Find(slot => slot.Member.UserNo == NetGlobalData.Suid) is not GuildMemberSlotSpec own
            || Tab.GuildMemberList.Find(member => member.UserNo == NetGlobalData.Suid) is not { } record
        )
            return;
        // The row gets the new record first, because SetSlot copies the comment from that record
        // into the input.
        own.MakeSlot(record, GuildSlotBase.SLOT_TYPE.GuildMemberInfo);
        own.SetSlot(Tab.IsEditMode);
    }

    void OnBtnGuildMemberBattle(GuildSlotBase slot) =>
        Server.Req_PvPFriendMatchReq(Res_PvpFriendMatch_Success, Res_PvPFriendMatch_Fail, slot.Member.UserNo);

    void Res_PvpFriendMatch_Success(object answer)
    {
        Player.currentFriendMatchSceneMode = ESceneModeType.Scene_Guild;
        DestroyDontDestroyObject();
        ChangeScene(ESceneModeType.Scene_PVPEnterPreview, UGameStatices.CONST_TAG_PVPEnterPreview, null);
    }

    void Res_PvPFriendMatch_Fail(object code)
    {
        // Only this code is handled here, with a dialog that leads to the lobby; for other codes
        // this method does nothing.
        if (code is ResultCode.eINVALID_PVP_OPPONENT_USER)
            UISystemDialog.ShowPopupDialog_ErrorCode(TextKey.ErrorInvalidPvpOpponentUser, GoToLobby);
    }

    void GoToLobby()
    {
        Player.currentNetworkType = EUnitNetworkType.Player;
        ChangeScene(ESceneModeType.Scene_Lobby, UGameStatices.CONST_LobbySceneName, UGameStatices.CONST_LobbySceneName, true);
    }
}

/// <summary>The players who ask to join.</summary>
public sealed class GuildReceiveRequestCtrl : GuildMemberRowsCtrl
{
    public SceneObject newMark,
        noneRequestRoot;

    public void MakeContent()
    {
        MakeSlot(Tab.JoinRequestList, GuildSlotBase.SLOT_TYPE.GuildReceive);
        noneRequestRoot.SetActive(SlotList.Count == 0);
        // The argument makes no difference to a request row, since SetSlot combines it only with
        // conditions that are false for requests. The call is still needed to show the accept and
        // reject buttons and to move the labels.
        UpdateSlot(false);
        UpdateNewMark();
    }

    /// <summary>
    /// Looks at the tab's list and not at the rows, so the mark is right even while the member list
    /// is shown and no request rows have been built.
    /// </summary>
    public void UpdateNewMark() => newMark.SetActive(Tab.JoinRequestList.Count > 0);

    protected override void BindButtons(GuildSlotBase slot)
    {
        slot.GetGuildRequestAcceptBtn()?.Clicked.Set(() => Answer(slot, isAccept: true));
        slot.GetGuildRequestRejectBtn()?.Clicked.Set(() => Answer(slot, isAccept: false));
    }

    /// <summary>
    /// The right to answer is checked at the click. A refused answer reloads both lists, so a
    /// request that no longer exists disappears.
    /// </summary>
    void Answer(GuildSlotBase slot, bool isAccept)
    {
        if (guildMainCtrl.CheckOfficer())
            Server.RequestGuildJoinAccept(
                answer => Res_GuildJoinResponse_Success((GuildJoinResponseRes)answer),
                Tab.RefreshContent, // another officer may have answered first
                slot.Member.UserNo,
                isAccept,
                guildMainCtrl.PlayerGuildInfo.GuildNo
            );
    }

    void Res_GuildJoinResponse_Success(GuildJoinResponseRes answer)
    {
        // Both lists come with the answer and are stored before the rows are rebuilt. Only the
        // request rows are built here; the member rows follow when that list is shown again.
        Tab.GuildMemberList = answer.listGuildMember;
        Tab.JoinRequestList = answer.listRecvJoinReqUser;
        MakeContent();
        Tab.SetMemberCount();
        // The rows were just rebuilt in the order of the answer, so the label must not go on
        // naming a sort order.
        guildMainCtrl.guildPopupCtrl.guildMemberSortCtrl.InitSortLabel();
    }
}
