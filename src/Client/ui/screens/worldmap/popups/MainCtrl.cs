/*
 * Takes requests for the world map's popups and hands each to the controller that shows it.
 * OpenWindow stores the request in currentType and currentObject, and Open reads it from there, at
 * once when the scene is attached or else at the end of LoadAndOpen. OnLoadedPopup attaches the
 * scene under root and sets isLoadedPopup, which must be true before Open looks for a controller.
 * Load alone attaches the scene and opens nothing.
 */
using System.Collections;
using Kestrin.Client.Lobby;
using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Client.WorldMap.MapParts;

namespace Kestrin.Client.WorldMap.Popup;

/// <summary>
/// Names the popup that is asked for. What object must come with it is decided by the patterns in
/// MainCtrl.Open.
/// </summary>
public enum POPUP_TYPE
{
    SecretStage,
    RewardInfo,
    AutoPlay,
    StarRank,
    StarRankRewardResult,
    SecretStageCreateConfirm,
    FightingPowerDetail,
    BossClearGuide,
    LastStageClearReward,
    PlayerRank,
    AutoPlayCancel,
    QuickPlay,
    QuickPlayComplete,
    RegionRaidBuff,
    /// <summary>
    /// The start value, for which Open has no case.
    /// </summary>
    None,
}

/// <summary>Opens the popups of the world map. They stand in the scene "WorldMapPopup", which is attached on first need.</summary>
public sealed class MainCtrl : UIBaseCtrl
{
    const string Scene = "WorldMapPopup";

    /// <summary>Where the scene is attached.</summary>
    public SceneObject root;

    POPUP_TYPE currentType = POPUP_TYPE.None;
    object? currentObject;
    TaskHandle? loading;

    public bool isLoadedPopup { get; private set; }

    /// <summary>Of the requests that come while the scene loads, the last one counts.</summary>
    public void OpenWindow(POPUP_TYPE inType, object? inParam = null)
    {
        // Returns before the fields are written, so a request that is still waiting for the scene
        // isn't lost.
        if (inType == POPUP_TYPE.None)
            return;
        currentType = inType;
        currentObject = inParam;
        // A load that is under way is left to run, since it reads the fields only when it ends. If
        // one has ended without attaching the scene, the next request starts another.
        if (isLoadedPopup)
            Open();
        else if (loading is not { IsDone: false })
            loading = StartTask(LoadAndOpen());
    }

    /// <summary>Attaches the scene without opening anything.</summary>
    public IEnumerator Load()
    {
        if (!isLoadedPopup)
            yield return OpenWindowScene(Scene, Scene, then: OnLoadedPopup);
    }

    IEnumerator LoadAndOpen()
    {
        yield return Load();
        // OpenWindowScene can end without having called OnLoadedPopup, and then there is nothing
        // to search for the popup.
        if (isLoadedPopup)
            Open();
    }

    void OnLoadedPopup(UIBaseCtrl result)
    {
        ((AttacheCtrl)result).GetAttachObject(root)?.SetActive(true);
        isLoadedPopup = true;
    }

    /// <summary>
    /// Needs the scene attached under root. Inactive objects are searched too, so that a popup can
    /// be found while it is hidden.
    /// </summary>
    T Find<T>()
        where T : Component => root.Below<T>(inactive: true)!;

    void Open()
    {
        // Type and object are matched together. A request with the wrong object, such as AutoPlay
        // with null, fits no case and opens nothing.
        switch (currentType, currentObject)
        {
            // The HUD is changed only when the secret stages are there to open, so a failed search
            // leaves it as it was.
            case (POPUP_TYPE.SecretStage, _) when World.Find<ISecretStages>() is { } secrets:
                Hud.SetActiveObject4SecretDungeon(false);
                secrets.OpenWindow();
                break;
            case (POPUP_TYPE.SecretStageCreateConfirm, UISecretPieceSlot piece):
                World.Find<ISecretStages>()?.OpenCreateConfirm(piece);
                break;
            case (POPUP_TYPE.RewardInfo, StageInfoBase slot):
                Find<RewardInfoCtrl>().OpenWindow(slot);
                break;
            case (POPUP_TYPE.AutoPlay, StageInfoBase slot):
                Find<AutoPlayCtrl>().OpenWindow(slot);
                break;
            // Opens no window: it stops auto play and hides both of that popup's roots.
            case (POPUP_TYPE.AutoPlayCancel, _):
                Find<AutoPlayCtrl>().OnCancelAutoPlay();
                break;
            case (POPUP_TYPE.StarRank, _):
                Find<StageRankStarCtrl>().OpenWindow();
                break;
            case (POPUP_TYPE.StarRankRewardResult, StageRankAchieveSlot gift):
                Find<StageRankStarResultCtrl>().OpenWindow(gift);
                break;
            case (POPUP_TYPE.FightingPowerDetail, WorldMapStageInterMission step):
                Find<FightimgPowerDetailCtrl>().OpenWindow(step);
                break;
            case (POPUP_TYPE.BossClearGuide, StageInfoBase slot):
                Find<BossClearGuideCtrl>().OpenWindow(slot);
                break;
            case (POPUP_TYPE.LastStageClearReward, UTable_LastStageClearReward gift):
                Find<LastStageClearRewardResultCtrl>().OpenWindow(gift);
                break;
            case (POPUP_TYPE.PlayerRank, StageInfoBase slot):
                Find<PlayerRankMainCtrl>().OpenWindow(slot);
                break;
            // A slot without a StageEnterTable doesn't match, as the quick clear works from that
            // row.
            case (POPUP_TYPE.QuickPlay, StageInfoBase { StageEnterTable: { } stage } slot):
                Find<QuickPlayCtrl>().OpenWindow(slot.themaGroupID, stage);
                break;
            case (POPUP_TYPE.QuickPlayComplete, StageAutoClearRes answer):
                Find<QuickPlayCompleteCtrl>().OpenWindow(answer);
                break;
            case (POPUP_TYPE.RegionRaidBuff, _):
                Find<BoostListCtrl>().OpenWindow(BoostListCtrl.TYPE.RegionBuff);
                break;
        }
    }
}
