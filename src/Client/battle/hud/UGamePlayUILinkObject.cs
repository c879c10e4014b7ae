using Kestrin.Engine;

namespace Kestrin.Client.Battle;

/// <summary>Names the widgets that stand in every battle scene, whatever kind of battle it is.</summary>
public sealed class UGamePlayUILinkObject : Component
{
    static UGamePlayUILinkObject? current;

    public static UGamePlayUILinkObject? Instance => current.Alive();

    // Over the whole screen.
    public Sprite? slotGameSpeedBG,
        chainSkillBG,
        sceneFade;
    public SceneObject? chainSkillObject;
    public ClipPlayer? chainSkillObjectAnimation;
    public UICinematicFirstScene? uiCinematicFirstScene;

    public SceneObject? topObject,
        breakTimeObject;
    public UIEnemyTargetAim? uiEnemyTargetAim;

    public UIPauseMenu? uiPauseMenu,
        uiPauseMenuWithClearType,
        uiPauseMenuGuildRaid,
        uiPauseMenuGuildDominion;
    public Button? buttonPauseMenu,
        buttonPauseMenuPVP;

    public UIIngameChatting? uiIngameChatting;
    public Chat.UIInstantChatting? uiInstantChatting;

    // While a skill is aimed.
    public Transform? draggableSkillMark;
    public Label? draggableSkillMarkLabel;
    public SceneObject? draggableSkillMarkListParent;

    /// <summary>On the bonus monsters of the festival's waves.</summary>
    public SceneObject? rubyMonsterAppearEffect,
        goldMonsterAppearEffect,
        portalMonsterAppearEffect,
        rubyMonsterAddEffect,
        goldMonsterAddEffect,
        portalMonsterAddEffect;

    public override void OnCreated() => current = this;

    public override void OnDestroyed()
    {
        if (current == this)
            current = null;
    }
}
