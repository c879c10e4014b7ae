using System.Collections;
using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Client.Assistant;

public enum RECOMMEND_GROUP
{
    Help = 1,
    Information,
    InformationAndContents,
    Contents,

    /// <summary>The assistant's own tips; they appear in the other groups.</summary>
    Guide,
}

/// <summary>The assistant's window: a tip about the screen below, and one recommendation of each group.</summary>
public sealed class MainCtrl : AssistantWindow
{
    const string openAnimationName = "UI_Animation_Jarvis(In)",
        closeAnimationName = "UI_Animation_Jarvis(Out)",
        destroyAnimationName = "UI_Animation_Jarvis(Destroy)";

    /// <summary>By <see cref="RECOMMEND_GROUP"/>, from Help on.</summary>
    public SceneObject[] recommendSlotRoot;
    public SceneObject preRecommendSlot;
    public ClipPlayer animationRoot;

    /// <summary>Blurs the screen below.</summary>
    public SceneObject cover;

    /// <summary>In the order in which they choose.</summary>
    public GroupBaseCtrl[] groups;
    public HelpCtrl helpCtrl;
    public Router.MainCtrl router;

    /// <summary>Whether each group's root is shown.</summary>
    readonly bool[] recommendEmpty = [true, true, true, true];
    JarvisListRes? historyJarvis;
    bool isReset,
        isClosed;

    public List<RecommendSlotBase> RecommendList { get; } = [];

    /// <summary>Recommendations that are left before a reset asks the server again.</summary>
    public int RecommendAmount { get; set; }

    public override void OnCreated() => StartTask(StateSequence());

    IEnumerator StateSequence()
    {
        World.Find<Lobby.HUDCtrl>()?.isActiveLobbyContent = true;
        isReset = true;
        if (!Player.isTutorialRunning && Player.CheckCondtionTypeTutorial(TUTORIAL_ID.ConditionTutoRiruViv))
            isRiruvivTutorialRun = true;
        SetActivePopupID();
        Player.playerSceneData.isRiruVivRunning = true;
        foreach (var root in recommendSlotRoot)
            root.SetActive(false);
        KestrinLogAPI.DiceEnter(TopClear, Player.IsRiruVivCallFromNotice ? "1" : "0", $"{Player.loadingToNextSceneMode}");

        object? answer = null;
        yield return UGameProtocol.instance.RequestRiruVivRecommend(result => answer = result, null);
        if (answer is JarvisListRes list)
            OnResponseRiruVivRecommendSuccess(list);
        else
            OnResponseRiruVivRecommendFail();

        ShowGroups();
        if (Player.isTutorialRunning)
            TutorialCheck();
        else if (Player.EnableCondtionTypeTutorial(TUTORIAL_ID.ConditionTutoRiruViv))
        {
            isRiruvivTutorialRun = true;
            AdditiveTutorial(RiruvivTutorialCallBack);
        }
        UnloadResources();
    }

    void OnResponseRiruVivRecommendSuccess(JarvisListRes result)
    {
        DistributionRecommendGroup(result);
        historyJarvis = result;
        RecommendAmount = result.listJarvis.Count + GroupBaseCtrl.GuideRows.Count();
    }

    /// <summary>The tip about the screen below needs no server.</summary>
    void OnResponseRiruVivRecommendFail() => helpCtrl.Init();

    void DistributionRecommendGroup(JarvisListRes list)
    {
        RecommendList.DestroyCells();
        foreach (var group in groups)
            group.SetGroup(list);
        helpCtrl.Init();
    }

    public void SetHideGroup(RECOMMEND_GROUP type) => recommendEmpty[(int)type - 1] = false;

    void ShowGroups()
    {
        foreach (var (place, root) in recommendSlotRoot.Index())
            root.SetActive(recommendEmpty[place]);
        animationRoot.Play(openAnimationName);
        isReset = false;
    }

    /// <summary>The mark stays for another visit if the tutorial couldn't begin.</summary>
    void RiruvivTutorialCallBack(bool isSuccess)
    {
        if (isSuccess)
            World.Find<CommonTopMenuCtrl>()?.riruvivTutoNewMark.SetActive(false);
    }

    /// <summary>Draws other recommendations; when those at hand are used up, from a new list.</summary>
    public void ResetRiruViv()
    {
        if (isReset)
            return;
        isReset = true;
        StartTask(Redraw());
    }

    IEnumerator Redraw()
    {
        yield return PlayToEnd(closeAnimationName);
        if (RecommendAmount < 1 || historyJarvis is not { listJarvis.Count: > 0 })
        {
            yield return StateSequence();
            yield break;
        }
        DistributionRecommendGroup(historyJarvis);
        ShowGroups();
    }

    IEnumerator PlayToEnd(string clip)
    {
        animationRoot.Play(clip);
        while (animationRoot.IsPlaying(clip))
            yield return null;
    }

    /// <summary>Closes the window as its button does, but the cards and then the assistant take their leave first.</summary>
    [Obsolete(Uncalled.SoFar)]
    public void CloseSlowly()
    {
        if (IsHeldByTutorial || isClosed)
            return;
        isClosed = true;
        // What still loads or redraws would show the cards again.
        StopAllTasks();
        StartTask(TakeLeave());
    }

    IEnumerator TakeLeave()
    {
        yield return PlayToEnd(closeAnimationName);
        World.Destroy(cover);
        yield return PlayToEnd(destroyAnimationName);
        OnCloseNow();
    }

    public void OnBtnShortCut()
    {
        if (!IsHeldByTutorial)
            router.OpenWindow(Router.POPUP_TYPE.Shortcut);
    }

    public void OnBtnTest() => router.OpenWindow(Router.POPUP_TYPE.Test);
}
