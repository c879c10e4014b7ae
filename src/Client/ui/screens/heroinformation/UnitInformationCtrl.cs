using System.Collections;
using Kestrin.Client.TeamSetting;
using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Client.HeroInformation;

/// <summary>A hero's page: steps through the heroes, and leads to the growth screens and back to the team.</summary>
public sealed partial class UnitInformationCtrl : UIScreenCtrl
{
    const string OpenClip = "UI_Animation_HeroInfomation (SceneInfo_In)",
        EndClip = "UI_Animation_HeroInfomation (SceneInfo_Out)";

    /// <summary>Seconds for the panels to leave.</summary>
    const float EndTime = 0.3f;

    public ClipPlayer openEndAnimation;
    public UIUnitInformation unitInformation;
    public Popup.MainCtrl popupCtrl;
    public SceneObject mainCameraRoot;

    public long CurrentTargetUnitNO { get; private set; }

    static UNetworkPlayerData Account => Player.netPlayerData;

    protected internal override int TitleKey => TextKey.HeroDetails;

    protected override IEnumerator SetUp()
    {
        yield return null;
        CurrentTargetUnitNO = TakeHero();
        if (Player.GetCurrentNetWorkTypeInUnitData(CurrentTargetUnitNO) == null)
        {
            Menus.GoTo(SceneName.HeroManagement1, backTo: SceneName.Lobby);
            yield break;
        }
        unitInformation.Init(this);
        if (ABGMModuleComponent.instance is { } music)
            music.OnPlayBGM(music.lobbyBGM_ID);
        openEndAnimation.Replay(OpenClip);
        unitInformation.SetUnitInformation(CurrentTargetUnitNO);
    }

    /// <summary>The leader that a link asks for, the hero whose skills were just tried, or the one that a screen handed over.</summary>
    static long TakeHero()
    {
        var data = GetLobbyMenuData();
        if (Player.buddySkillPreviewUnitNo != 0)
            data.CurrentTargetUnitUID = Player.buddySkillPreviewUnitNo;
        Player.buddySkillPreviewUnitNo = 0;
        if (Player.currentRiruVivSceneDetail == MISS_KIM_LINK_SCENE_DETAIL.Scene_LeaderInfo)
        {
            data.editedTeamType = null;
            data.LinkToLeader();
        }
        return data.TakeTargetUnit().UnitNo;
    }

    public override void ReDrawRunningPlayerResource()
    {
        if (IsActiveScene())
            unitInformation.RefleshUnitInform(CurrentTargetUnitNO);
    }

    public override void OnDisabled()
    {
        base.OnDisabled();
        CurrentTargetUnitNO = 0;
    }

    public override void OnDestroyed() => World.Find<ULocalPlayer>()?.wakeUpUnitTableID = 0;

    /// <summary>Brings the figure back when something has switched its stage off while the page is shown.</summary>
    public void MainCameraDisableListener()
    {
        if (IsActiveScene() && Object.ActiveInHierarchy)
            CallLater(nameof(TurnOn), 0.5);
    }

    void TurnOn() => mainCameraRoot.SetActive(true);

    public void OnLeftUnitBtn() => Browse(-1);

    public void OnRightUnitBtn() => Browse(1);

    void Browse(int way)
    {
        var next = GetNextUnitNO(CurrentTargetUnitNO, way);
        if (next == 0 || next == CurrentTargetUnitNO)
            return;
        CurrentTargetUnitNO = next;
        unitInformation.SetUnitInformation(next);
    }

    /// <summary>The neighbour in the list that the player came from, wrapping round; 0 for none. Consumed heroes are dropped.</summary>
    public static long GetNextUnitNO(long inUnitNo, int inPlusCount)
    {
        var heroes = GetLobbyMenuData().GetCurrentUnitList();
        heroes.RemoveAll(no => Player.GetCurrentNetWorkTypeInUnitData(no) == null);
        var at = heroes.IndexOf(inUnitNo);
        return at < 0 ? 0 : heroes[(at + inPlusCount + heroes.Count) % heroes.Count];
    }

    /// <summary>Hands the hero over to the next screen.</summary>
    public void ResistLobbyDataUnitNO()
    {
        var data = GetLobbyMenuData();
        data.CurrentTargetUnitUID = CurrentTargetUnitNO;
        data.CurrentSlotType = EditedTeam.Current.Team.GetUnitSlot(CurrentTargetUnitNO);
    }

    public void OnOrbBtn() => GoToGear(EEquipItemType.Orb);

    public void OnEmblemBtn() => GoToGear(EEquipItemType.Emblem);

    public void OnReinforceBtn() => Go(SceneName.HeroUpgrade);

    public void OnClassUpBtn() => Go(SceneName.HeroClassup);

    public void OnSkillUpBtn() => Go(SceneName.HeroSkillLevelup);

    public void OnTitleBtn() => Go(SceneName.TitleBook);

    public void OnUltimateUpBtn() => Go(SceneName.HeroUltimate);

    public void OnCostumeBtn() => Go(SceneName.CostumeShop);

    void GoToGear(EEquipItemType type)
    {
        GetLobbyMenuData().CurrentEquipType = type;
        Go(SceneName.HeroOrb);
    }

    void Go(SceneName scene) => RestartTask(nameof(Cor_DelaySceneChange), scene);

    /// <summary>Touches are blocked meanwhile, or a tutorial's player could still go elsewhere.</summary>
    IEnumerator Cor_DelaySceneChange(SceneName scene)
    {
        var screens = CommonSceneManager.Instance;
        screens.IsScreenOnItsWay = true;
        UISystemDialog.SetNoTouch(true);
        try
        {
            openEndAnimation.Replay(EndClip);
            yield return Wait.Seconds(EndTime);
        }
        finally
        {
            screens.IsScreenOnItsWay = false;
            UISystemDialog.SetNoTouch(false);
        }
        ResistLobbyDataUnitNO();
        Menus.GoTo(scene);
    }

    /// <summary>Opens the window with other players' votes on the hero.</summary>
    public void OnUnitVoteBtn()
    {
        if (Account.FindUnitData(CurrentTargetUnitNO) is not { } hero)
            return;
        ResistLobbyDataUnitNO();
        GetLobbyMenuData().evaluteUnitData = hero;
        OpenWindowOnce(
            "EvaluateWindow",
            UGameStatices.CONST_TAG_HeroStaticCtrl,
            window => ((HeroStatic.MainCtrl)window).MakeContents(HeroStatic.TOP_TOGGLE.HeroVote, hero)
        );
    }

    /// <summary>Goes back to the team editor, with this hero chosen for a slot.</summary>
    public void OnTeamSettingBtn()
    {
        Player.isTeamUnitRegReady = true;
        ResistLobbyDataUnitNO();
        TopBar?.OnBtnBack();
    }

    /// <summary>Takes the hero out of the team that the player came from, and goes back to it.</summary>
    public void OnTeamLiftBtn(Action? refused = null)
    {
        var (team, type) = EditedTeam.Current;
        var slot = team.GetUnitSlot(CurrentTargetUnitNO);
        if (slot == ETeamSlotType.TeamSlot_INVALID)
            return;
        TeamUpdate.Send(team, type, wanted => wanted[slot] = 0, SuccessConnectServer_TeamLift, refused);
    }

    void SuccessConnectServer_TeamLift() => TopBar?.OnBtnBack();

    public void OnUnitLockBtn(bool inIsLock)
    {
        if (Player.currentNetworkType == EUnitNetworkType.Player)
            UGameProtocol.instance.Req_UnitLockReq(SuccessConnectServer_UnitLock, null, CurrentTargetUnitNO, inIsLock);
    }

    void SuccessConnectServer_UnitLock() => ReDrawRunningPlayerResource();
}
