using Kestrin.Client.Units;
using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Client.TeamSetting;

public enum ETeamSettingState
{
    /// <summary>Nothing is chosen.</summary>
    SelectTargetUnit,

    /// <summary>A hero is chosen and waits for its slot.</summary>
    SelectTeamSlot,
}

/// <summary>
/// The team editor beside the shared list. A hero is carried to its place, or chosen first and then the place is tapped. Each
/// change goes to the server at once; what it answers is shown. It edits the stage teams; an editor of other teams overrides
/// <see cref="Team"/>, <see cref="TeamType"/>, <see cref="FirstTeam"/> and <see cref="RememberTeam"/>.
/// </summary>
/// <remarks>Its screen calls <see cref="Init"/>, <see cref="InitUnitScrollManage"/> and <see cref="InitTeamSettinManage"/>.</remarks>
public partial class UITeamSettingManage : UIBaseCtrl, IHeroDrag
{
    /// <summary>By <see cref="currentSelectTeam"/>: the stage teams, then the versus team.</summary>
    public Toggle[] teamToggles = [];
    public UITeamSettingInform teamSettingInform;
    public Label? teamFightingPowerLabel;

    /// <summary>Where the list of heroes is shown.</summary>
    public Widget listPlace;

    /// <summary>The shown team by slot; nothing for an empty one.</summary>
    protected readonly UNetworkUnitData?[] currentTeamUnitDatas = new UNetworkUnitData?[(int)ETeamSlotType.TeamSlot_Max];

    public UIScrollUnitManage ScrollUnitManage { get; private set; } = null!;

    /// <summary>The team is shown anew, after a change or a cancelled one: other panels of the screen follow it.</summary>
    public event Action? TeamShown;

    /// <summary>The stage that the team is formed for, whose ability the summary names; 0 for none.</summary>
    public int StageID { get; set; }

    /// <summary>The index of the shown team's toggle.</summary>
    public int currentSelectTeam { get; protected set; }
    protected ETeamSettingState currentState { get; set; }

    /// <summary>The hero that is chosen for a slot, and its present slot in the team.</summary>
    protected long currentSelectUnitNO { get; set; }
    protected ETeamSlotType currentSelectSlot { get; set; } = ETeamSlotType.TeamSlot_INVALID;

    protected virtual UNetworkTeamData Team => Player.GetCurrentNetWorkTypeInTeamData((ETeamArray)currentSelectTeam);

    /// <summary>What the server calls the shown team.</summary>
    protected virtual eTeamType TeamType => TeamUpdate.TypeOf((ETeamArray)currentSelectTeam);

    protected virtual ESceneType ListScene => ESceneType.None;

    /// <summary>A friend's teams can only be looked at.</summary>
    protected static bool IsVisiting => Player.currentNetworkType != EUnitNetworkType.Player;

    public virtual void Init() => teamSettingInform.Init();

    public void InitUnitScrollManage(UIScrollUnitManage list) => ScrollUnitManage = list;

    /// <param name="inTargetUnitNO">A hero that was chosen on its page; 0 for none.</param>
    public virtual void InitTeamSettinManage(long inTargetUnitNO, ETeamSlotType inSelectSlot)
    {
        currentState = ETeamSettingState.SelectTargetUnit;
        currentSelectUnitNO = inTargetUnitNO;
        currentSelectSlot = inSelectSlot;
        currentSelectTeam = FirstTeam();
        ScrollUnitManage.ShowUnitScroll(listPlace, ListScene);
        CreateList();
        SetTeamSlotEvent();
        SetToggleEvent();
        teamSettingInform.DisableSelectMark();
        ShowTeam();
        SetTeamSlotSelectMark(isInDrag: false);
    }

    /// <summary>The toggle that the editor opens on.</summary>
    protected virtual int FirstTeam()
    {
        Player.SelectedTeamInfoType();
        return (int)(IsVisiting ? ETeamArray.Team_1 : Player.netPlayerData.currStageTeamType);
    }

    protected virtual void CreateList() =>
        ScrollUnitManage.CreateScrollItemList(Player.GetCurrentNetWorkTypeInUnitDatas().Values, OnScrollUnitClick, this);

    protected void SetTeamSlotEvent()
    {
        foreach (var place in teamSettingInform.Slots)
            place.SetEvent(OnTeamUnitClick, this);
    }

    /// <summary>The shown team's toggle is switched on before it is bound, so that opening is no change of team.</summary>
    void SetToggleEvent()
    {
        foreach (var toggle in teamToggles)
            toggle.Changed.Clear();
        foreach (var (team, toggle) in teamToggles.Index())
        {
            toggle.Value = team == currentSelectTeam;
            toggle.Changed.Set(() =>
            {
                if (toggle.Value)
                    ChangeTeamSetting(team);
            });
        }
    }

    protected void ChangeTeamSetting(int team)
    {
        if (team == currentSelectTeam)
            return;
        currentSelectTeam = team;
        RememberTeam();
        InitState();
    }

    /// <summary>The player has switched to <see cref="currentSelectTeam"/>.</summary>
    protected virtual void RememberTeam()
    {
        Player.selectedTeamInfoType = TeamType;
        if (IsVisiting)
            return;
        Player.netPlayerData.currStageTeamType = (ETeamArray)currentSelectTeam;
        UClientGameDataUtil.clientData.stageTeamType = (ETeamArray)currentSelectTeam;
        UClientGameDataUtil.SaveClientData();
    }

    void ShowTeam()
    {
        SetScrollItemTeamMark(false);
        SetTeamUnitData();
        SetScrollItemTeamMark(true);
        Write(teamFightingPowerLabel, $"{GetUpdatedTeamFightingPower(currentTeamUnitDatas):N0}");
    }

    protected virtual void SetTeamUnitData()
    {
        for (var slot = 0; slot < currentTeamUnitDatas.Length; slot++)
            currentTeamUnitDatas[slot] = Player.GetCurrentNetWorkTypeInUnitData(Team[slot]);
        teamSettingInform.SettingTeamSettingInform(currentTeamUnitDatas, StageID);
    }

    /// <summary>Covers or uncovers the shown team's heroes in the list.</summary>
    protected virtual void SetScrollItemTeamMark(bool isActive)
    {
        foreach (var hero in currentTeamUnitDatas.OfType<UNetworkUnitData>())
            ScrollUnitManage.SetTeamSettingMark(hero.unitNo, isActive);
    }

    /// <summary>Lets the chosen hero wait for a slot: in a drag, or once after the hero's page has asked for it.</summary>
    protected void SetTeamSlotSelectMark(bool isInDrag)
    {
        if (!isInDrag && !Player.isTeamUnitRegReady)
            return;
        Player.isTeamUnitRegReady = false;
        if (currentSelectUnitNO == 0)
            return;
        currentState = ETeamSettingState.SelectTeamSlot;
        currentSelectSlot = Team.GetUnitSlot(currentSelectUnitNO);
        ScrollUnitManage.FindScrollItem(currentSelectUnitNO)?.SetUnitSelectMark(true);
        teamSettingInform.SetSelectMark(currentSelectSlot);
    }

    /// <summary>Nothing is chosen any more, and the team is shown as it is.</summary>
    public virtual void InitState()
    {
        ScrollUnitManage.FindScrollItem(currentSelectUnitNO)?.SetUnitSelectMark(false);
        currentState = ETeamSettingState.SelectTargetUnit;
        currentSelectUnitNO = 0;
        currentSelectSlot = ETeamSlotType.TeamSlot_INVALID;
        GetLobbyMenuData().TakeTargetUnit();
        teamSettingInform.DisableSelectMark();
        ScrollUnitManage.Carry(null);
        ScrollUnitManage.InitDragEvent();
        foreach (var place in teamSettingInform.Slots)
            place.InitDragEvent();
        ShowTeam();
        TeamShown?.Invoke();
    }
}
