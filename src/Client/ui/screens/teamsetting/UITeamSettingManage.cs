using System.Numerics;
using Kestrin.Client.Units;
using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Data.UGameDefine;
using static Kestrin.Data.UStringDefine;

namespace Kestrin.Client.TeamSetting;

/// <summary>
/// The team editor beside the shared list. A hero is carried to its place, or chosen first and then the place is tapped. Each
/// change goes to the server at once; what it answers is shown.
/// </summary>
public partial class UITeamSettingManage : UIBaseCtrl, IHeroDrag
{
    /// <summary>Stage teams, then the versus team.</summary>
    public Toggle[] teamToggles;
    public UITeamSettingInform teamSettingInform;
    public Label teamFightingPowerLabel;

    /// <summary>Where the list of heroes is shown.</summary>
    public Widget listPlace;

    protected UIScrollUnitManage ScrollUnitManage { get; private set; } = null!;

    readonly UNetworkUnitData?[] units = new UNetworkUnitData?[(int)ETeamSlotType.TeamSlot_Max];

    /// <summary>The hero that is chosen for a slot, and its present slot in the team.</summary>
    long chosenNo;
    ETeamSlotType chosenSlot = ETeamSlotType.TeamSlot_INVALID;
    bool isChoosingSlot;
    Vector3 carriedTo;

    ETeamArray currentSelectTeam;

    UNetworkTeamData Team => Player.GetCurrentNetWorkTypeInTeamData(currentSelectTeam);

    /// <summary>A friend's teams can only be looked at.</summary>
    static bool IsVisiting => Player.currentNetworkType != EUnitNetworkType.Player;

    /// <param name="target">A hero that was chosen on its page; 0 for none.</param>
    public void InitTeamSettinManage(UIScrollUnitManage list, long target)
    {
        ScrollUnitManage = list;
        chosenNo = 0;
        chosenSlot = ETeamSlotType.TeamSlot_INVALID;
        isChoosingSlot = false;
        foreach (var place in teamSettingInform.Slots)
            place.SetEvent(OnTeamUnitClick, this);

        currentSelectTeam = IsVisiting ? ETeamArray.Team_1 : Player.netPlayerData.currStageTeamType;
        Player.SelectedTeamInfoType();
        for (var team = 0; team < teamToggles.Length; team++)
        {
            var toggle = teamToggles[team];
            var chosen = (ETeamArray)team;
            toggle.Changed.Clear();
            toggle.Value = chosen == currentSelectTeam;
            toggle.Changed.Set(() =>
            {
                if (toggle.Value)
                    ChangeTeamSetting(chosen);
            });
        }

        list.CreateScrollItemList(Player.GetCurrentNetWorkTypeInUnitDatas().Values, OnScrollUnitClick, this);
        SetTeamUnitData();
        if (!Player.isTeamUnitRegReady)
            return;
        Player.isTeamUnitRegReady = false;
        if (target != 0)
            ChooseSlot(target);
    }

    void SetTeamUnitData()
    {
        for (var slot = 0; slot < units.Length; slot++)
            units[slot] = Player.GetCurrentNetWorkTypeInUnitData(Team[slot]);
        teamSettingInform.SettingTeamSettingInform(units);
        ScrollUnitManage.SetTeamSettingMark(unit => units.Contains(unit));
        teamFightingPowerLabel.Text = $"{FightingPower(units):N0}";
    }

    /// <summary>The team's power, without the tag hero.</summary>
    public static int FightingPower(IEnumerable<UNetworkUnitData?> team) =>
        team.Take((int)ETeamSlotType.TeamSlot_TagForLeader).Sum(Player.GetFightingPower);

    /// <summary>Chooses a hero; the next tap on a slot places it.</summary>
    void ChooseSlot(long unitNo)
    {
        chosenNo = unitNo;
        chosenSlot = Team.GetUnitSlot(unitNo);
        isChoosingSlot = true;
        ScrollUnitManage.SetSelectMark(chosenNo);
        teamSettingInform.SetSelectMark(chosenSlot);
    }

    /// <summary>Nothing is chosen any more, and the team is shown as it is.</summary>
    public virtual void InitState()
    {
        chosenNo = 0;
        chosenSlot = ETeamSlotType.TeamSlot_INVALID;
        isChoosingSlot = false;
        teamSettingInform.DisableSelectMark();
        ScrollUnitManage.SetSelectMark(0);
        ScrollUnitManage.Carry(null);
        SetTeamUnitData();
    }

    void ChangeTeamSetting(ETeamArray team)
    {
        if (team == currentSelectTeam)
            return;
        currentSelectTeam = team;
        if (!IsVisiting)
        {
            Player.netPlayerData.currStageTeamType = team;
            UClientGameDataUtil.clientData.stageTeamType = team;
            UClientGameDataUtil.SaveClientData();
            Player.isLoadedLobbyUnit = false;
        }
        Player.selectedTeamInfoType = TeamUpdate.TypeOf(team);
        InitState();
    }

    protected virtual void OnTeamUnitClick(UIUnitSlotButton slot)
    {
        if (isChoosingSlot)
            ChangeTeamUnitData(slot.slotType);
        else if (slot.UnitNo != 0)
            ChangeUnitInformScene(slot.UnitNo);
        else if (!IsVisiting)
            UISystemDialog.ShowSlideMessage(TextKey.DragAHeroIntoAPlace);
    }

    protected virtual void OnScrollUnitClick(long unitNo)
    {
        if (isChoosingSlot)
            InitState();
        else
            ChangeUnitInformScene(unitNo);
    }

    public virtual void DragStartUnit(long unitNo, ETeamSlotType slot)
    {
        if (isChoosingSlot)
        {
            InitState();
            return;
        }
        ChooseSlot(unitNo);
        ScrollUnitManage.Carry(Player.GetCurrentNetWorkTypeInUnitData(unitNo));
    }

    public virtual void DraggingUnit(Vector3 at)
    {
        carriedTo = at;
        ScrollUnitManage.carried.Transform.Position = at;
    }

    public virtual void DragEndUnit(UIUnitSlotButton? target)
    {
        if (chosenNo == 0)
            return;
        ScrollUnitManage.Carry(null);
        if (target != null)
            ChangeTeamUnitData(target.slotType);
        else if (chosenSlot != ETeamSlotType.TeamSlot_INVALID && ScrollUnitManage.Covers(carriedTo))
            LiftOut();
        else
            InitState();
    }

    /// <summary>Removes a hero from the team.</summary>
    void LiftOut()
    {
        if (chosenSlot == ETeamSlotType.TeamSlot_Leader)
            Refuse(EStrID.DisableLiftLeaderUnit);
        else
            Save(team => team[chosenSlot] = 0);
    }

    protected void Refuse(GameText why)
    {
        UISystemDialog.ShowSlideMessage(why);
        InitState();
    }

    /// <summary>Puts the chosen hero into this slot. A hero that is in the team already swaps with the one there.</summary>
    protected virtual void ChangeTeamUnitData(ETeamSlotType slot)
    {
        if (WhyNot(slot) is { } reason)
        {
            Refuse(reason);
            return;
        }
        teamSettingInform.teamUnitButtons[(int)slot].Alive()?.PlayLanding();
        var unitNo = chosenNo;
        var from = chosenSlot;
        Save(team =>
        {
            team[from] = team[slot];
            team[slot] = unitNo;
        });
        UGameStatices.Play2DSound(USoundDefine.ESoundID.UI_Character_Equip);
        Player.isLoadedLobbyUnit = false;
    }

    /// <summary>The reason why the chosen hero can't take the slot; nothing when it can.</summary>
    protected virtual GameText? WhyNot(ETeamSlotType slot)
    {
        if (chosenSlot != ETeamSlotType.TeamSlot_INVALID)
            return chosenSlot == ETeamSlotType.TeamSlot_Leader && Team[slot] == 0 ? EStrID.DisableLiftLeaderUnit : null;
        if (RowOf(Player.GetCurrentNetWorkTypeInUnitData(chosenNo)) is not { } row)
            return (GameText)"";
        if (row.ExclusiveType != EXCLUSIVE_TYPE.None)
            return NoTeamMember;
        // A stage team begins with its leader.
        if (slot != ETeamSlotType.TeamSlot_Leader && !Team.IsValid() && currentSelectTeam != ETeamArray.PVP)
            return EStrID.DisableLiftLeaderUnit;
        return units.Where((_, place) => place != (int)slot).Any(unit => RowOf(unit)?.unit_category_ID == row.unit_category_ID)
            ? EStrID.CantEqualUnit
            : null;
    }

    /// <summary>Units that are only material can't join a team.</summary>
    const int NoTeamMember = TextKey.Unit_Not_Team;

    static UTable_Unit? RowOf(UNetworkUnitData? unit) => unit == null ? null : Tables.GetUnitTable(unit.unitTableID);

    /// <summary>After a refusal the old team is shown again.</summary>
    void Save(Action<UNetworkTeamData> change) =>
        TeamUpdate.Send(Team, TeamUpdate.TypeOf(currentSelectTeam), change, InitState, InitState);
}
