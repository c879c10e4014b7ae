using System.Collections;
using Kestrin.Client.Units;
using Kestrin.Engine;
using static Kestrin.Client.ScreenParts;
using static Kestrin.Client.WorldMap.MapParts;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Client.WorldMap.Popup;

/// <summary>Auto play repeats a stage: here the player says what ends it, and before each repeat a countdown runs.</summary>
public sealed class AutoPlayCtrl : UIBasePopupCtrl
{
    public enum FLAG_TYPE
    {
        UnitInven,
        OrbInven,
        EmblemInven,
        Popup,
        MissionFail,
        UnitLevelMax,
    }

    const int CountDownSeconds = 3;

    public SceneObject rootWindow,
        countDownRootWindow;

    /// <summary>By <see cref="FLAG_TYPE"/>.</summary>
    public Toggle[] toggle;
    public Label staminaCountLabel,
        countDouwnLabel;

    StageInfoBase selectStageSlot = null!;
    TaskHandle? loading;

    public void OpenWindow(StageInfoBase inSlot)
    {
        SetActivePopupID();
        rootWindow.SetActive(true);
        selectStageSlot = inSlot;
        SetToggle();
        SetStaminaCount();
        Progress.isPopupOpen = false;
    }

    /// <summary>The last three switches are remembered over runs.</summary>
    void SetToggle()
    {
        foreach (var one in toggle)
            one.Changed.Clear();
        toggle[(int)FLAG_TYPE.Popup].Value = Settings.isAutoPlayPopupCheck;
        toggle[(int)FLAG_TYPE.MissionFail].Value = Settings.isAutoPlayMissionFailCheck;
        toggle[(int)FLAG_TYPE.UnitLevelMax].Value = Settings.isAutoPlayUnitLevelMaxCheck;
        foreach (var one in toggle)
            one.Changed.Set(OnToggle);
        OnToggle();
    }

    void OnToggle()
    {
        Progress.isAutoPlayUnitFullCheck = IsOn(FLAG_TYPE.UnitInven);
        Progress.isAutoPlayOrbFullCheck = IsOn(FLAG_TYPE.OrbInven);
        Progress.isAutoPlayEmblemFullCheck = IsOn(FLAG_TYPE.EmblemInven);
        Progress.isAutoPlayPopupCheck = Settings.isAutoPlayPopupCheck = IsOn(FLAG_TYPE.Popup);
        Progress.isAutoPlayMissionFailCheck = Settings.isAutoPlayMissionFailCheck = IsOn(FLAG_TYPE.MissionFail);
        Progress.isAutoPlayUnitLevelMaxCheck = Settings.isAutoPlayUnitLevelMaxCheck = IsOn(FLAG_TYPE.UnitLevelMax);
        UClientGameDataUtil.SaveClientData();

        bool IsOn(FLAG_TYPE flag) => toggle[(int)flag].Value;
    }

    void SetStaminaCount() => staminaCountLabel.Text = $"{selectStageSlot.StaminaCost}";

    public static bool IsMaxUnit() => Player.netPlayerData.unitDatas.Count >= Player.netPlayerData.unitInvenMaxCount;

    /// <summary>The text that says why auto play can't go on; nothing when it can.</summary>
    static int? WhyStop() =>
        Progress switch
        {
            { isAutoPlayUnitFullCheck: true } when IsMaxUnit() => TextKey.TheCabinsAreFullSoAuto,
            { isAutoPlayOrbFullCheck: true } when !IsValidOrbInventoryCount() => TextKey.AutoPlay_OrbFull,
            { isAutoPlayEmblemFullCheck: true } when !IsValidEmblemInventoryCount() => TextKey.AutoPlay_EmblemFull,
            { isAutoPlayMissionFailCheck: true, isFailMission: true } => TextKey.AutoPlay_MissionFail,
            { isAutoPlayUnitLevelMaxCheck: true, isUnitLevelMax: true } => TextKey.AutoPlay_UnitLevelMax,
            _ => null,
        };

    bool Stops()
    {
        if (WhyStop() is not { } reason)
            return false;
        Notify(TextKey.AutoPlay_Alram, reason);
        Progress.SetDisableAutoPlay();
        CheckUnitScrollView();
        return true;
    }

    /// <summary>Battles leave the heroes' list behind. The player who stops to look after the team finds it ready.</summary>
    void CheckUnitScrollView()
    {
        if (GetUIBaseChildComponent<UIScrollUnitManage>() == null && loading is not { IsDone: false })
            loading = StartTask(OpenWindowScene(UGameStatices.CONST_UnitScrollView, UGameStatices.CONST_TAG_UnitScrollView));
    }

    public void OnBtnStart()
    {
        // What ended an earlier run doesn't count for this one.
        Progress.isFailMission = false;
        Progress.isUnitLevelMax = false;
        if (!CheckClearLimit(selectStageSlot.StageID) || Stops())
            return;
        Progress.isAutoPlay = true;
        Vanish();
        var step = Map.currentWorldType switch
        {
            EAdventureType.NormalMode => Steps.friendCtrl,
            EAdventureType.ReverseMode => WorldMap.MainCtrl.ReverseWorld?.FriendStep,
            _ => null,
        };
        step?.OnBtnNextStepFromAutoPlay(selectStageSlot);
    }

    /// <summary>The countdown before a repeat. The caller enters the stage when auto play still runs afterwards.</summary>
    public IEnumerator CheckAutoPlay()
    {
        if (Stops())
            yield break;
        if (Progress is { isAutoPlayPopupCheck: true, isPopupOpen: true })
            Progress.SetDisableAutoPlay();
        Progress.isPopupOpen = false;
        if (!Progress.isAutoPlay)
            yield break;
        SetActivePopupID();
        countDownRootWindow.SetActive(true);
        for (var left = CountDownSeconds; left > 0; left--)
        {
            countDouwnLabel.Text = $"{left}";
            // A cancelled countdown ends at once: auto play may be started anew within the second.
            var next = Clock.SinceStart + 1;
            yield return Wait.Until(() => Clock.SinceStart >= next || !Progress.isAutoPlay);
            if (!Progress.isAutoPlay)
                yield break;
        }
        countDouwnLabel.Text = "0";
        Vanish();
    }

    /// <summary>A message that fills the screen has opened.</summary>
    public void CheckPopupClose()
    {
        if (Progress is { isAutoPlay: true, isPopupOpen: true, isAutoPlayPopupCheck: true })
            CloseWindow();
    }

    public void OnCancelAutoPlay()
    {
        Progress.SetDisableAutoPlay();
        Vanish();
        CheckUnitScrollView();
    }

    public override void CloseWindow() => OnCancelAutoPlay();

    /// <summary>Auto play goes on while the map is hidden for the battle.</summary>
    public override void OnDisabled() => Vanish();

    void Vanish()
    {
        SetReleasePoupID();
        rootWindow.SetActive(false);
        countDownRootWindow.SetActive(false);
    }
}
