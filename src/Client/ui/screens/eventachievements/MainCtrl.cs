using System.Collections;
using System.Globalization;
using Kestrin.Client.Growth;
using Kestrin.Client.Lobby;
using Kestrin.Data;
using Kestrin.Engine;

namespace Kestrin.Client.EventAchievements;

/// <summary>The window of the running events and their goals.</summary>
public sealed class MainCtrl : UIWindowCtrl
{
    /// <summary>The close button waits, so that a second press on the opener doesn't hit it.</summary>
    const double CloseDelay = 1; // seconds

    public Button closeWindowBtn;
    public Label kestrinTimeLabel,
        localTimeLabel;
    public SceneObject noEventMessage;
    public CategoryCtrl categoryCtrl;
    public AchievementCtrl achievementCtrl;

    readonly List<Picture> pictures = [];

    public override void OnCreated()
    {
        base.OnCreated();
        StartTask(CloseEventSet());
        StartTask(StateSequence());
    }

    IEnumerator CloseEventSet()
    {
        yield return Wait.Seconds(CloseDelay);
        closeWindowBtn.Clicked.Set(CloseWindow);
    }

    IEnumerator StateSequence()
    {
        var isTimeKnown = false;
        yield return Ask(UGameProtocol.instance.RequestServerTime, _ => isTimeKnown = true);
        if (isTimeKnown)
            StartTask(ShowTime());
        while (true)
        {
            // The answer may come only after midnight, and then holds yesterday's.
            var askedOn = DailyEvents.ServerDay;
            yield return ShowEvents();
            yield return DailyEvents.NextDay(askedOn, window: this);
        }
    }

    IEnumerator ShowEvents()
    {
        yield return Ask(
            UGameProtocol.instance.RequestEventAchievementList,
            answer =>
            {
                var events = ((ImageEventListRes)answer).EventAchieveList;
                achievementCtrl.Clear();
                categoryCtrl.MakeContents(events);
                noEventMessage.SetActive(events.Count == 0);
            }
        );
        yield return categoryCtrl.UpdateEventDetailList();
        if (categoryCtrl.CategorySlotList is [var first, ..])
            categoryCtrl.OnBtnSelectCategorySlot(first);
        UnloadResources();
    }

    /// <summary>Sends a request and waits for its answer. A window that has closed hears nothing.</summary>
    internal static IEnumerator Ask(
        Func<UGameProtocol.OnParamDelegate, UGameProtocol.NonParamDelegate?, IKeepWaiting> send,
        Action<object> then
    )
    {
        object? answer = null;
        yield return send(result => answer = result, null);
        if (answer != null)
            then(answer);
    }

    /// <summary>The answer has set the game's clock to the server's.</summary>
    IEnumerator ShowTime()
    {
        while (true)
        {
            kestrinTimeLabel.Text = Player.GetNowTime().ToString($"{DateForm.Day} HH:mm", CultureInfo.InvariantCulture);
            yield return Wait.Seconds(1);
        }
    }

    /// <summary>The window fetches and keeps the pictures, since a page may be hidden before its picture is there.</summary>
    public void DownLoadTextureFromWeb(string address, TextureWidget widget) =>
        StartTask(
            PictureByAddress.Fetch(
                address,
                picture =>
                {
                    widget.Picture = picture;
                    if (picture != null)
                        pictures.Add(picture);
                }
            )
        );

    public override void CloseWindow()
    {
        RunningSceneInPlayerResourceUpdate();
        base.CloseWindow();
    }

    public override void OnDestroyed()
    {
        var lobby = CommonSceneManager.Instance?.GetSceneMainCtrl(SceneName.Lobby)?.Get<HUDCtrl>();
        lobby?.isEventAchievementActive = false;
        lobby?.isActiveLobbyContent = false;
        pictures.ForEach(picture => World.Destroy(picture));
        Player?.achieveManager.isDisableNotice = false;
        base.OnDestroyed();
    }
}
