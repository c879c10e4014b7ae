using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Client.Lobby;

/// <summary>
/// Shows the system messages one after another, step by step: opened places, level-ups, heroes at maximum level, opened content;
/// in the lobby also the notices, the day's attendance and offers. A message that has something to show holds the queue until it
/// calls its MoveNextStep. The whole lies below the top bar, above all menu screens.
/// </summary>
public sealed partial class UISystemMessageManager : UIBaseCtrl
{
    /// <summary>The steps in their order. Those of the packages each offer the next one, whatever their names say.</summary>
    public enum ESystemType
    {
        AchiveAndMapOpen,
        AccountLevelUp,
        HeroMaxLevel,
        OpenContents,
        Notice,
        Attendance,
        PackageProductFirstPayment,
        PackageProductEvent,
        PackageTop10,
        PackageBigSale,
        PackageProductSkillRagoon,
        PackageProductAccountLevel,
        PackageProductSpeed,
        PackageProdctUnitBook,
        Package10Day,
        PurchasedPackage10Day,
        End,
    }

    /// <summary>Screens that ask for the messages themselves when they are set up.</summary>
    static readonly string[] screensWithOwnMessages =
    [
        $"{SceneName.Lobby}",
        $"{SceneName.WorldMap}",
        $"{SceneName.InfinityTowerInterMission}",
        $"{SceneName.PVPInterMission}",
    ];

    public UISystemMessage_Tutorial tutorialSystemMessage;
    public UISystemMessage_MapOpen mapOpenSystemMessage;
    public UISystemMessage_LevelUp levelUpSystemMessage;
    public UISystemMessage_Achieve achieveSystemMessage;
    public UISystemMessage_AchiveFullScreen achieveFullScreenSystemMessage;
    public UISystemMessage_AchieveHeroBook achieveHeroBookSystemMessage;
    public UISystemMessage_Attendance attendanceSystemMessage;
    public UISystemMessage_OpenContent openContent;
    public UISystemMessage_HeroMaxLevel heroMaxLevelSystemMessage;

    /// <summary>The lobby has started the queue; the steps from the notices on are only for it.</summary>
    bool isLobyyCall;

    public ESystemType currentShowType { get; private set; }

    /// <summary>Once, with the top bar.</summary>
    public void AwakeSystemMessage()
    {
        foreach (var message in Object.AllBelow<UISystemMessage>(inactive: true))
            message.Init();
        enablePackageList = EnableNotiPackage();
    }

    public void CheckMessageLobbyScene() => Begin(isLobby: true);

    public void CheckMessageOtherScene() => Begin(isLobby: false);

    /// <summary>Shows the messages that were held back while a tutorial ran.</summary>
    public void TutorialEndCheckSystemMessage()
    {
        tutorialSystemMessage.StartShow();
        var endScene = Player.tutorialEndScene;
        Player.tutorialEndScene = null;
        if (!screensWithOwnMessages.Contains(endScene))
            Begin(endScene == null && World.Find<Lobby.MainCtrl>() != null);
    }

    void Begin(bool isLobby)
    {
        isLobyyCall = isLobby;
        currentShowType = ESystemType.AchiveAndMapOpen;
        CheckMessageType();
    }

    /// <summary>Does what the current step asks for. A running tutorial is not disturbed.</summary>
    public void CheckMessageType()
    {
        if (Player.isTutorialRunning)
            return;
        switch (currentShowType)
        {
            case ESystemType.AchiveAndMapOpen:
                mapOpenSystemMessage.StartShowMapOpenDec();
                achieveSystemMessage.StartAchieveMessage();
                MoveNextStep(currentShowType);
                break;
            case ESystemType.AccountLevelUp:
                levelUpSystemMessage.ShowUserLevelUp();
                break;
            case ESystemType.HeroMaxLevel:
                heroMaxLevelSystemMessage.ShowHeroMaxLevel();
                break;
            case ESystemType.OpenContents:
                openContent.Check();
                break;
            case ESystemType.Notice:
                if (isLobyyCall)
                    ShowNotice();
                MoveNextStep(currentShowType);
                break;
            case ESystemType.Attendance when isLobyyCall:
                attendanceSystemMessage.ShowAttendance();
                break;
            case ESystemType.End:
                achieveFullScreenSystemMessage.StartCheckFullScreenAchieve();
                achieveHeroBookSystemMessage.StartCheckAchieveHeroBook();
                break;
            default:
                if (!IsPackageStep || !ShowPackage())
                    MoveNextStep(currentShowType);
                break;
        }
    }

    /// <summary>The publisher's notices, once after the start of the game. The queue doesn't wait for them.</summary>
    static void ShowNotice()
    {
        if (UGameStatices.isLauncherEnter)
            HVSDKController.Instance.Send_ShowNoticeView(intro: true);
        UGameStatices.isLauncherEnter = false;
    }

    /// <summary>
    /// Other screens show some of the messages, too. When those close, the queue stands elsewhere and stays there. It also stays when
    /// a battle has begun meanwhile: what it showed then, nobody could see or close.
    /// </summary>
    void MoveNextStep(ESystemType from)
    {
        if (!this.Lives() || currentShowType != from)
            return;
        currentShowType++;
        CheckMessageType();
    }

    public void MoveNextStep_LevelUp() => MoveNextStep(ESystemType.AccountLevelUp);

    public void MoveNextStep_HeroMaxLevel() => MoveNextStep(ESystemType.HeroMaxLevel);

    public void MoveNextStepOpenContent() => MoveNextStep(ESystemType.OpenContents);

    public void MoveNextStep_Attendance() => MoveNextStep(ESystemType.Attendance);
}
