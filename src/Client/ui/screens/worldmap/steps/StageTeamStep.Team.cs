/*
 * Shows the selected team and lets the player swap, remove and borrow heroes. A drag and a move
 * begun in the popup both note their slot in BeginMove and finish in DragEndUnit. Changes of the
 * own team pass through Save, and by default both a success and a refusal lead to ResetDragState,
 * which draws the team anew. Borrowing changes only Player.joinFriendUnitData, and SetTeamUnitData
 * lays that hero over the own team for display. SetTeamInfo needs selectStageSlot, so it must not
 * run before the stage is set.
 */
using System.Numerics;
using Kestrin.Client.Preview;
using Kestrin.Client.TeamSetting;
using Kestrin.Client.Units;
using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Client.Preview.TeamAndBuddyUnitPreview;
using static Kestrin.Client.ScreenParts;
using static Kestrin.Data.UGameDefine;
using static Kestrin.Data.UGameDefine.ETeamSlotType;

namespace Kestrin.Client.WorldMap;

/// <summary>
/// The team's half of the step. Each change of the own team goes to the server at once. A friend's hero only lies over the tag
/// slot: the own tag hero stays in the team below it.
/// </summary>
public abstract partial class StageTeamStep : IHeroDrag
{
    /// <summary>Stage teams, then the versus team.</summary>
    public Toggle[] teamToggle;
    public UIStageReadyTeamSettingInform teamSettingInform;
    public Label teamFightingPowerLabel;

    /// <summary>The card that follows the finger.</summary>
    public UICharacterStatInform dragUnitInform;

    /// <summary>
    /// What the slots show, a borrowed hero included, with null for an empty slot. Changes to be
    /// sent are made on Team instead, so a friend's hero does not get into the own team.
    /// </summary>
    readonly UNetworkUnitData?[] currentTeamUnitDatas = new UNetworkUnitData?[(int)TeamSlot_Max];
    ETeamArray currentSelectTeam;

    /// <summary>The slot of the hero that is being moved.</summary>
    ETeamSlotType dragSelectUnitSlotType = TeamSlot_INVALID;

    /// <summary>A move that began in the hero's popup waits for a tap on its target.</summary>
    bool isChangeTeamStarted;

    public static UFriendJoinUnitData FriendJoinUnitdata => Player.joinFriendUnitData;

    UNetworkTeamData Team => Player.netPlayerData.GetStageTeamData(currentSelectTeam);

    public static bool IsRegedFriendUnit() => FriendJoinUnitdata.friendUnitNo != 0;

    /// <summary>
    /// The borrowing belongs to one team as well as one slot, so the same slot of another team
    /// gives false.
    /// </summary>
    bool IsFriendSlot(ETeamSlotType slot) => FriendJoinUnitdata.IsFollowFriendSlot(currentSelectTeam, slot);

    /// <summary>
    /// The built-in friend stands in when the lender is not found among the friends. Null if the
    /// friend found does not have the hero.
    /// </summary>
    static UNetworkUnitData? FriendUnit =>
        (
            Player.friendDataManage.FindFriendUserNo(FriendJoinUnitdata.friendUserNo)
            ?? Player.friendDataManage.GetExperienceFriendData()
        )?.FindUnitData(FriendJoinUnitdata.friendUnitNo);

    void SetTeamInfo()
    {
        // Set first, because the toggles and the team drawn at the end both depend on it.
        currentSelectTeam = Player.netPlayerData.currStageTeamType;
        Player.selectedTeamInfoType = TeamUpdate.TypeOf(currentSelectTeam);
        SetTeamToggleEvent();
        teamSettingInform.Init();
        foreach (var place in teamSettingInform.Slots)
            place.SetEvent(OnTeamUnitClick, this);
        ResetDragState();
    }

    void SetTeamToggleEvent()
    {
        foreach (var (team, toggle) in teamToggle.Index())
        {
            // The handler is removed before the value is set, so that showing the current team is
            // not taken for a choice by the player.
            toggle.Changed.Clear();
            toggle.Value = team == (int)currentSelectTeam;
            toggle.Changed.Set(() =>
            {
                // The toggle that goes off is passed over, and so is the team already selected.
                if (toggle.Value && team != (int)currentSelectTeam)
                    RequestChangeTeamSetting((ETeamArray)team);
            });
        }
    }

    public void RequestChangeTeamSetting(ETeamArray preset)
    {
        currentSelectTeam = preset;
        Player.netPlayerData.currStageTeamType = preset;
        Player.selectedTeamInfoType = TeamUpdate.TypeOf(preset);
        Settings.stageTeamType = preset;
        UClientGameDataUtil.SaveClientData();
        ResetDragState();
        // The team is sent unchanged, merely to make the choice known. An empty team is not sent:
        // it stays selected, and the player is told that the leader is missing.
        if (Team.AllUnitNos.Any(unit => unit != 0))
            Save(_ => { }, ResponseChangeTeamSuccess);
        else
            UISystemDialog.ShowSlideMessage(TextKey.Error_NotSetLeader);
    }

    /// <summary>The server knows the chosen team. A move that has begun meanwhile goes on.</summary>
    void ResponseChangeTeamSuccess() => ShowTeam();

    /// <summary>Nothing is being moved any more, and the team is shown as it is.</summary>
    public void ResetDragState()
    {
        dragUnitInform.InitInform();
        dragSelectUnitSlotType = TeamSlot_INVALID;
        isChangeTeamStarted = false;
        ShowTeam();
        teamSettingInform.DisableSelectMark();
        foreach (var place in teamSettingInform.Slots)
            place.InitDragEvent();
    }

    void ShowTeam()
    {
        // Comes first, because the views below draw from the array it fills.
        SetTeamUnitData();
        teamSettingInform.SettingTeamSettingInform(currentTeamUnitDatas, selectStageSlot.StageID);
        UpdateTeamFightingPower(currentTeamUnitDatas, teamFightingPowerLabel);
        MakeContents(currentTeamUnitDatas, selectStageSlot);
    }

    void SetTeamUnitData()
    {
        // A hero that was borrowed for another team would enter the battle unseen.
        if (IsRegedFriendUnit() && (!IsFriendSlot(TeamSlot_TagForLeader) || FriendUnit == null))
        {
            // Cleared before the loop below, which asks IsFriendSlot for each slot and then shows
            // the own tag hero again.
            FriendJoinUnitdata.ClearFollowInfo();
            FriendStep.AllSlotUnSelectMark();
        }
        for (var slot = TeamSlot_Leader; slot < TeamSlot_Max; slot++)
            currentTeamUnitDatas[(int)slot] = IsFriendSlot(slot) ? FriendUnit : Player.netPlayerData.FindUnitData(Team[slot]);
    }

    void OnTeamUnitClick(UIUnitSlotButton place)
    {
        // This tap names the target of a move already begun, so it must be handled before the
        // slot's own hero or emptiness counts.
        if (isChangeTeamStarted)
        {
            DragEndUnit(place);
            return;
        }
        if (currentTeamUnitDatas[(int)place.slotType] is not { } hero)
        {
            OnBtnGoToTeamManager();
            return;
        }
        var isFriend = IsFriendSlot(place.slotType);
        // A friend's hero can only be given back. It holds no slot of the own team, so
        // TeamSlot_INVALID is passed for it.
        UIPreviewPopupManager.instance?.OpenWindowTeamAndBuddyUnit(
            hero,
            isFriend ? BTN_TYPE.OnlyUnReg : BTN_TYPE.RegAndUnReg,
            isFriend ? WINDOW_CALL_TYPE.BuddyUnit : WINDOW_CALL_TYPE.PlayerUnit,
            hero.unitNo,
            (int)(isFriend ? TeamSlot_INVALID : place.slotType)
        );
    }

    /// <summary>
    /// Nothing is swapped yet: the flag makes the next OnTeamUnitClick end the move through
    /// DragEndUnit.
    /// </summary>
    public void ChangeTeamPosition(long unitNo, int slot)
    {
        isChangeTeamStarted = true;
        BeginMove((ETeamSlotType)slot);
    }

    public void DragStartUnit(long unitNo, ETeamSlotType slot)
    {
        // A friend's hero is not part of the own team, so there is nothing to swap. The reset also
        // drops a move that had begun before.
        if (IsFriendSlot(slot))
        {
            ResetDragState();
            return;
        }
        BeginMove(slot);
        dragUnitInform.SetCharacterStatByUID(unitNo);
        dragUnitInform.Transform.Position = PlaceOf(slot).Transform.Position;
    }

    void BeginMove(ETeamSlotType slot)
    {
        dragSelectUnitSlotType = slot;
        teamSettingInform.SetSelectMark(slot);
    }

    public void DraggingUnit(Vector3 at) => dragUnitInform.Transform.Position = at;

    public void DragEndUnit(UIUnitSlotButton? target)
    {
        // Read before ResetDragState, which sets it back to TeamSlot_INVALID.
        var from = dragSelectUnitSlotType;
        var to = target?.slotType ?? TeamSlot_INVALID;
        ResetDragState();
        // Nothing was being moved, or the card was dropped outside the slots.
        if (from == TeamSlot_INVALID || to == TeamSlot_INVALID)
            return;
        // The leader's slot must not become empty. A leader dropped on a slot with a hero swaps
        // with it, but on a slot holding 0 the swap would put 0 in the lead, so it is refused. The
        // slot under a friend's hero is refused too; any other hero dropped there is ignored
        // without a message.
        if (from == TeamSlot_Leader && (Team[to] == 0 || IsFriendSlot(to)))
            UISystemDialog.ShowSlideMessage(TextKey.DisableLiftLeaderUnit);
        else if (!IsFriendSlot(to))
        {
            // Played before the server has answered; after a refusal the old team is simply drawn
            // again.
            PlayLanding(to);
            ConnectServer_UnitSlotChange(from, to);
        }
    }

    public void CancelDrag() => ResetDragState();

    /// <summary>
    /// A swap also covers the move to an empty slot, as the 0 goes back to the slot the hero came
    /// from.
    /// </summary>
    void ConnectServer_UnitSlotChange(ETeamSlotType from, ETeamSlotType to) =>
        Save(team => (team[from], team[to]) = (team[to], team[from]));

    /// <summary>
    /// A hero who is not in the selected team is ignored, and the leader can't be taken out.
    /// </summary>
    public void UnRegUnit(long unitNo)
    {
        var slot = Team.GetUnitSlot(unitNo);
        if (slot == TeamSlot_Leader)
        {
            UISystemDialog.ShowSlideMessage(TextKey.DisableLiftLeaderUnit);
            ResetDragState();
        }
        else if (slot != TeamSlot_INVALID)
            Save(team => team[slot] = 0);
    }

    public void RegFriendUnit(object slot)
    {
        // Has to be the row that OnBtnFriendUnit gave to the popup, with selectFriendUnitNo set;
        // another type fails the cast.
        var row = (UIAdventureFriendSlot)slot;
        FriendJoinUnitdata.SetFollowUnitInfo(
            currentSelectTeam,
            TeamSlot_TagForLeader,
            row.FriendNO,
            row.selectFriendUnitNo,
            row.friendData.isExperienceFriend
        );
        ResetDragState();
        PlayLanding(TeamSlot_TagForLeader);
        // Comes after ResetDragState, which removes the marks if the borrowed hero can't be found.
        FriendStep.SetSelectMark(row);
    }

    public void UnRegBuddyUnit()
    {
        FriendStep.AllSlotUnSelectMark();
        FriendJoinUnitdata.ClearFollowInfo();
        ResetDragState();
        // The own tag hero comes to light again, so the landing plays only if there is one.
        if (Team[TeamSlot_TagForLeader] != 0)
            PlayLanding(TeamSlot_TagForLeader);
    }

    /// <summary>
    /// Throws if no place has this slot.
    /// </summary>
    UIUnitSlotButton PlaceOf(ETeamSlotType slot) => teamSettingInform.Slots.First(place => place.slotType == slot);

    void PlayLanding(ETeamSlotType slot)
    {
        teamSettingInform.PlayLanding(slot);
        UGameStatices.Play2DSound(USoundDefine.ESoundID.UI_Character_Equip);
    }

    /// <summary>After a refusal the old team is shown again.</summary>
    void Save(Action<UNetworkTeamData> change, Action? done = null) =>
        TeamUpdate.Send(Team, TeamUpdate.TypeOf(currentSelectTeam), change, done ?? ResetDragState, ResetDragState);
}
