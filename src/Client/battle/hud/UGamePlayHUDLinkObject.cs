using Kestrin.Engine;

namespace Kestrin.Client.Battle;

/// <summary>On the root of a player's HUD panel: names its widgets. A kind of battle leaves out what it doesn't have.</summary>
public sealed class UGamePlayHUDLinkObject : Component
{
    public UIHealthGaugeBar? playerHealthBar;
    public UIBuffSortIcons? playerBuffIcons;

    public UIRemoteSkillHUD? skillHUD_PlayerLeader,
        skillHUD_PlayerSecondary1,
        skillHUD_PlayerSecondary2,
        skillHUD_PlayerSecondary3,
        skillHUD_PlayerSecondary4,
        skillHUD_PlayerTagLeader;
    public UISkillSlowTimer? skillSlowTimerBar;

    public UIRemoteSkillHUD_Tooltip? playerRemoteSkillToolTip;
    public SceneObject? skillToolTip;
    public Label? skillToolTipName,
        skillToolTipDescription;

    public Button? buttonAuto,
        gameSpeedButton;
    public Toggle? toggleCamera;
    public SceneObject? buttonAutoAnimation,
        toggleCameraBackground;

    /// <summary>Each carries the widgets that only its kind of battle has.</summary>
    public SceneObject? adventureUIObject,
        pvpUIObject,
        guildDominionUIObject;
}
