using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Client.Battle;

// UNBUILT(hud)
/// <summary>What every battle shows above the field.</summary>
public partial class UGameplayHUD : Component
{
    public SceneObject? parent_DefaultUI_Object { get; set; }
    public SceneObject? parent_SpecialUI_Object { get; set; }
    public Anchor? defaultModeRootAnchor { get; set; }
    public Anchor? specialModeRootAnchor { get; set; }
    public UGamePlayHUDLinkObject? gameplayHUDLinkObj { get; protected set; }

    public Button? UIAutoButton { get; protected set; }
    public Transform? UIAutoButtonAnim { get; protected set; }
    public Toggle? UIZoomButton { get; protected set; }
    public Transform? UIZoomButtonBackground { get; protected set; }
    public Button? UiGameSpeedButton { get; protected set; }
    public UIRemoteSkillHUD?[] PlayerSkillHUDs { get; } = new UIRemoteSkillHUD?[(int)ETeamSlotType.TeamSlot_Max];
    public UIHealthGaugeBar? PlayerHealthBar { get; protected set; }
    public UIBuffSortIcons? UIBuffSortIconsComp { get; protected set; }
    public UICinematicFirstScene? CinematicFirstScene { get; protected set; }
    public UIPauseMenu? uiPauseMenu { get; protected set; }
    public Sprite? UIFullScreenFade { get; protected set; }
    public SceneObject? TopObject { get; protected set; }
    public SceneObject? BreakTimeObject { get; protected set; }
    public Transform? DraggableSkill_Follow { get; protected set; }
    public Label? UIDraggableSkill_Count { get; protected set; }
    public virtual UIEnemyTargetAim? EnemyTargetAim => null;

    public bool isEnableGameplayTime { get; set; } = true;
    public bool IsEnableChainSkillSprite => false;
    public bool IsPlayingChainSkillAnimation => false;
    public bool IsPlayChainAnimation { get; set; }
    public bool IsPlayingCinematic
    {
        get;
        set
        {
            field = value;
            UGameplayInfo.instance?.ReflashGameSpeed();
        }
    }

    public virtual void PostAwake_Initialize() { }

    public virtual void PreStart_Initialize() { }

    public virtual void Start_Initialize() => UGameplayInfo.instance?.OnStartBattleScane();

    public virtual void OnFinishedSceneFadeIn() { }

    public virtual bool StartCinemaBeginScene() => false;

    public virtual UIBossTopHUD? GetBossHUD() => null;

    public virtual void SettingBossHUD(ABossMonsterPawn inBoss) { }

    public virtual void SettingBreakTimeMsg(ABossMonsterPawn inBoss) { }

    public virtual UIHealthGaugeBar? GetRemoteHealthHUD(ARemotePawn inRemote) => null;

    public virtual UIRemoteSkillHUD? GetLocalPlayerSkillHUD(ETeamSlotType inSlotType) =>
        PlayerSkillHUDs.ElementAtOrDefault((int)inSlotType);

    public virtual UIRemoteSkillHUD? GetRemoteSkillHUD(ARemotePawn inRemote) => GetLocalPlayerSkillHUD(inRemote.TeamSlotType);

    public virtual UIRemoteSkillHUD?[] GetRemoteSkillHUDs(ARemotePawn inRemote) => PlayerSkillHUDs;

    public virtual void StartSkillSlowTime() { }

    public virtual void EndSkillSlowTime() { }

    public virtual UISkillSlowTimer? SkillSlowTimer() => null;

    public virtual void BuildPlayerSkillHUDs() { }

    public virtual UISkillBuffIcon? AddBuffIcon(APawn inTarget, int inBuffVisualID, float inBuffTime) => null;

    public virtual void ReleaseEntry(APawn inTarget, UISkillBuffIcon inReleaseBuff, bool isForceRelease) { }

    public virtual void ChainSkillVisualControl(bool inShow) { }

    public virtual void ResetSkill() { }

    public void SetVisivleDefaultUI(bool inVis) { }

    public void SetHideDefaultUI(bool inVis) { }

    public void SetHidePlayerSkillHUD(bool inVis) { }

    public void ShowLeaderSkillUI(UTable_PassiveSkill inTable, bool isChainLeaderSkill) { }

    public void SceneFadeOut() => UGameplayInfo.instance?.NextSceneGameplay();

    public void ShowSlowGameSpeedBG(bool isShow, bool bEnableTweener) { }

    public void ShowChainSkillBG(bool isShow) { }

    public void OnCahinSkillAnimation(ARemotePawn inTagRemotePawn) { }
}
