using System.Collections;
using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Client.Lobby;

/// <summary>
/// Shows the system messages one after another: opened places, level-ups, heroes at maximum level, opened content; in the lobby
/// also the notices, the day's attendance and offers. Small slides run beside it. It lies below the top bar, above all menu
/// screens.
/// </summary>
public sealed partial class UISystemMessageManager : UIBaseCtrl
{
    /// <summary>Screens that ask for the messages themselves when they are set up.</summary>
    static readonly string[] screensWithOwnMessages =
    [
        $"{SceneName.Lobby}",
        $"{SceneName.WorldMap}",
        $"{SceneName.InfinityTowerInterMission}",
        $"{SceneName.PVPInterMission}",
    ];

    public UISystemMessage_Slides slides;
    public UISystemMessage_LevelUp levelUpSystemMessage;
    public UISystemMessage_HeroMaxLevel heroMaxLevelSystemMessage;
    public UISystemMessage_Attendance attendanceSystemMessage;
    public UISystemMessage_Achieve achieveSystemMessage;
    public UISystemMessage_AchiveFullScreen achieveFullScreenSystemMessage;
    public UISystemMessage_AchieveHeroBook achieveHeroBookSystemMessage;

    public override void OnCreated()
    {
        foreach (var message in Object.AllBelow<UISystemMessage>(inactive: true))
            message.Init();
        enablePackageList = [.. EnableNotiPackage()];
    }

    public void CheckMessageLobbyScene() => Tell(isLobby: true);

    public void CheckMessageOtherScene() => Tell(isLobby: false);

    /// <summary>Shows the messages that were held back while a tutorial ran.</summary>
    public void TutorialEndCheckSystemMessage()
    {
        if (Player.isShowSystemMessageToTutorialEnd)
            slides.ShowTutorialEnd();
        Player.isShowSystemMessageToTutorialEnd = false;
        var endScene = Player.tutorialEndScene;
        Player.tutorialEndScene = null;
        if (!screensWithOwnMessages.Contains(endScene))
            Tell(endScene == null && World.Find<Lobby.MainCtrl>() != null);
    }

    void Tell(bool isLobby)
    {
        if (!Player.isTutorialRunning)
            RestartTask(nameof(Messages), isLobby);
    }

    IEnumerator Messages(bool isLobby)
    {
        slides.StartShowMapOpenDec();
        achieveSystemMessage.StartAchieveMessage();
        foreach (var message in isLobby ? LobbyMessages() : MessagesEverywhere())
        {
            yield return message;
            if (Player.isTutorialRunning)
                yield break;
        }
        achieveFullScreenSystemMessage.StartCheckFullScreenAchieve();
        achieveHeroBookSystemMessage.StartCheckAchieveHeroBook();
    }

    IEnumerable<IEnumerator?> MessagesEverywhere()
    {
        yield return levelUpSystemMessage.ShowUserLevelUp();
        yield return heroMaxLevelSystemMessage.ShowHeroMaxLevel();
        yield return ShowOpenContent();
    }

    IEnumerable<IEnumerator?> LobbyMessages()
    {
        foreach (var message in MessagesEverywhere())
            yield return message;
        if (UGameStatices.isLauncherEnter)
            HVSDKController.Instance.Send_ShowNoticeView(intro: true);
        UGameStatices.isLauncherEnter = false;
        yield return attendanceSystemMessage.ShowAttendance();
        foreach (var _ in packagePlaces)
            yield return ShowPackage();
    }

    /// <summary>The stage that was just cleared for the first time opens something.</summary>
    static IEnumerator ShowOpenContent()
    {
        var stage = Player.playerSceneData.firstStageSceneTableID;
        var settings = UClientGameDataUtil.clientData;
        if (
            stage == 0
            || stage != Player.playerSceneData.GetFarAwayWorldMapStage()
            || settings.unLockContents.Split('/').Contains($"{stage}")
            || Tables.GetContentsLockTableList().Find(row => row.contents_open_condition == stage && row.contents_lock_show == 1)
                is not { } opened
            || UISystemDialog.instance?.contentsLockImgPopup is not { } popup
        )
            yield break;
        settings.unLockContents += $"/{stage}";
        UClientGameDataUtil.SaveClientData();
        var isClosed = false;
        UISystemDialog.ContentsLockPopupOpen(opened);
        popup.onCloseCallBack = () => isClosed = true;
        while (!isClosed)
            yield return null;
    }
}
