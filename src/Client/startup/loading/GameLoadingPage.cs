/*
 * Picks its path in OnCreated by Player.loadingToNextSceneMode: a return to the launcher goes
 * through RollbackLoginScene, everything else through LoadingNextScene. The latter clears away the
 * old scene's resources if the mode changes, preloads heroes, monsters and zone scenes for a
 * battle, and hands over to LoadingProgressBar, which opens the scene. Player.currentSceneMode
 * holds the mode left behind until the preloading is done, since it decides about the clearing.
 * The monsters to preload are gathered in spawnLevelMobIDs before PreloadBattle loops over them.
 */
using System.Collections;
using Kestrin.Client.Battle;
using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Client;

/// <summary>
/// Stands between scenes: shows a picture, gives back what the last scene held, loads what the next one needs, and then that scene.
/// Where to go stands in the player object.
/// </summary>
public sealed class GameLoadingPage : Component
{
    // Loading pictures for special occasions; all others are chosen at random.
    const int INGAMETUTO_ENTERIMG_ID = 100,
        CAROLL_ENTER = 18,
        FirstOrdinary = 2;
    static readonly int[] GUILDDOMINION_IMAGE_ID = [19, 20];

    const string LoginScene = "Certification";

    /// <summary>The longest wait for a bundle that all scenes of a kind use, in seconds.</summary>
    const double LongestWait = 60;

    public SceneObject root;
    public ULoadingImage loadingImage;

    /// <summary>
    /// CollectMonsters replaces the whole array at each call, so it holds the result of the last
    /// call only.
    /// </summary>
    int[] spawnLevelMobIDs = [];

    public override void OnCreated()
    {
        // Ends any pause or change of speed that the last scene left in the time scale.
        Clock.Scale = 1;
        AEffectGameObjectPool.instance?.ClearPool();
        // The first matching case wins, so the tutorial or an entry from the launcher comes before
        // the scene's mode. The upper bound of Rng.Int is exclusive, as the index into the guild
        // pictures shows: a limit of 17 gives Rng.Int(2, 18), a picture from 2 to 17.
        SetupLoadingPageTooltip();
        StartTask(
            Player.loadingToNextSceneMode == ESceneModeType.Scene_Launcher ? nameof(RollbackLoginScene) : nameof(LoadingNextScene)
        );
    }

    /// <summary>The next page brings a picture of its own.</summary>
    public override void OnDestroyed() => World.Find<ULocalPlayer>()?.loadingTexture = null;

    /// <summary>Chooses the picture.</summary>
    void SetupLoadingPageTooltip() =>
        loadingImage.Image_index = Player.loadingToNextSceneMode switch
        {
            _ when Player.currentTutorialID is 1 or 2 || UGameStatices.isLauncherEnter => INGAMETUTO_ENTERIMG_ID,
            ESceneModeType.Scene_InGameGoAndStop => CAROLL_ENTER,
            ESceneModeType.Scene_GuildDominionField
            or ESceneModeType.Scene_GuildDominionEnterPreview
            or ESceneModeType.Scene_InGameGuildDominion => GUILDDOMINION_IMAGE_ID[Rng.Int(0, GUILDDOMINION_IMAGE_ID.Length)],
            _ => Rng.Int(FirstOrdinary, (int)Tables.GetClientDataToFloat(EClientGameDataID.GameLoadingPage_Limit) + 1),
        };

    IEnumerator LoadingNextScene()
    {
        // The picture is seen before the work begins.
        yield return null;
        var mode = Player.loadingToNextSceneMode;
        var scene = Player.loadingToNextSceneName;
        var kind = BattleKind.Of(mode);
        var isBattle = kind != null;
        // Between two scenes of the same mode nothing is cleared away here, and what is loaded can
        // serve again.
        if (Player.currentSceneMode != mode)
        {
            if (isBattle)
            {
                Device.SleepTimeout = -1;
                CommonSceneManager.Instance.DestoryAllScene(SceneName.WorldMap);
            }
            // References are dropped first, because assets still referred to do not count as
            // unused; only then is the memory given back.
            UResourceDelegator.Instance.AllUnloadLobbyUnitAssets();
            UAnimNotifySystem.Reset();
            URootMotionSystem.Reset();
            UResourceDelegator.ClearResourceManager();
            UAssetBundleManager.UnloadAssetBundleForStreaming();
            yield return UResourceDelegator.UnusedAssets();
            SpareMemory.Release();
        }
        // Runs on the resource delegator and is not awaited, so it neither delays the scene nor
        // ends with this page.
        if (ABGMModuleComponent.instance is { } music)
            UResourceDelegator.Instance.StartTask(isBattle ? music.CorLoadInGameBGM() : music.CorLoadLobbyBGM());
        foreach (var (unit, visual) in kind?.Heroes() ?? [])
            yield return UResourceDelegator.Instance.PreLoad_ResourcesForInGameRemote(unit, visual);
        if (mode == ESceneModeType.Scene_ChronicleTalk)
            yield return UResourceDelegator.Instance.CorLoadCache_ChronicleTalk(
                Player.playerSceneData.startChronicleEpisodeTableID
            );
        if (kind != null)
            yield return PreloadBattle(kind);
        Player.currentSceneMode = mode;
        yield return LoadingProgressBar(scene, isBattle);
    }

    IEnumerator PreloadBattle(BattleKind kind)
    {
        var scenes = ScenePreloads.Zones;
        yield return kind.Monsters(this);
        foreach (var monster in spawnLevelMobIDs)
            yield return UResourceDelegator.Instance.PreLoad_ResourcesForInGameMonster(monster);
        yield return UResourceDelegator.Instance.PreLoad_SceneToDependAssets(scenes);
        // Each zone must have a row in the stage table; a missing one would throw here.
        foreach (var id in scenes)
            yield return UAssetBundleManager.LoadSceneOp(Tables.GetStageScene(id)!.scene_file);
    }

    /// <summary>
    /// An ID without a row gives null, which OfType drops.
    /// </summary>
    internal IEnumerator GetSpawnLevelMonsterIDForSceneIDs(IEnumerable<int> inSceneIDs) =>
        CollectMonsters(inSceneIDs.Select(Tables.GetStageScene).OfType<UTable_StageScene>().Select(row => row.spawn_prefeb));

    internal IEnumerator GetSpawnLevelMonsterIDForPrefab(string inPrefab) => CollectMonsters([inPrefab]);

    /// <summary>Finds the monsters that stand in these templates, each once.</summary>
    IEnumerator CollectMonsters(IEnumerable<string> templates)
    {
        var found = new List<int>();
        foreach (var path in templates.Distinct())
        {
            if (UGameStatices.IsNullString(path) || UAssetBundleManager.LoadAssetOp(path, typeof(SceneObject)) is not { } load)
                continue;
            yield return load;
            // Inactive points count too. Points for 7, 7 and 9 end up as 7 and 9.
            foreach (var point in load.GetAsset<SceneObject>()?.AllBelow<ASpawnMonsterPoint>(inactive: true) ?? [])
                found.Add(point.levelMonsterTableID);
        }
        spawnLevelMobIDs = [.. found.Distinct()];
    }

    /// <summary>Loads the scene while the picture is shown.</summary>
    IEnumerator LoadingProgressBar(string scene, bool isBattle)
    {
        // Done before the bundle is looked up, so that the bundle is the one of the chosen lobby
        // skin.
        if (UGameStatices.IsLobbyScene(scene))
            scene = UGameStatices.GetLobbySkinSenceName();
        if (
            UAssetBundleManager.GetAssetNameToAssetBundleName(scene.ToLowerInvariant(), out var bundle)
            && UStatices.IsStreamingAssetBundle(bundle)
        )
        {
            yield return CorPreloadAssetBundle(
                isBattle ? UStatices.STR_ASSETBUNDLE_INGAMERES_NAME : UStatices.STR_ASSETBUNDLE_OUTGAMERES_NAME
            );
            yield return LoadSceneBundle(scene, bundle);
        }
        if (UGameStatices.IsLobbyScene(scene) || Player.restoreScene != ESceneModeType.Scene_None)
        {
            yield return CommonSceneManager.Instance.Load();
            // Cleared once used, or the next loading page would take this branch again.
            Player.restoreScene = ESceneModeType.Scene_None;
            Player.restoreSceneName = "";
        }
        if (!isBattle)
        {
            if (!UGameStatices.IsLobbyScene(scene))
                UIBaseCtrl.GetLobbyMenuData().ArriveAt(scene);
            // A common scene that can be made active needs no loading, and the page removes
            // itself. Other scenes outside battle end in DelayFade; only the lobby goes on to a
            // real load, as battles do.
            if (CommonSceneManager.Instance.ActiveFromLoadingScene(scene))
            {
                World.Destroy(root);
                yield break;
            }
            if (!UGameStatices.IsLobbyScene(scene))
            {
                CommonSceneManager.Instance.DelayFade(Player.loadingToNextSceneMode, scene);
                yield break;
            }
        }
        var load = UResourceDelegator.LoadSceneLevelAsync(scene);
        load.AllowActivation = false;
        // The loop also ends by progress, since a load whose activation is held back need not
        // report that it is done: 0.8 still waits, 0.81 goes on.
        while (!load.IsDone && load.Progress <= 0.8f)
            yield return null;
        // Here -1 keeps the screen awake for automatic play, and -2 leaves sleeping to the system.
        if (!isBattle)
            Device.SleepTimeout = Player.playerSceneData.isAutoPlay ? -1 : -2;
        load.AllowActivation = true;
        yield return load;
    }

    /// <summary>Without it there is no way on, so the player decides how often it is tried.</summary>
    static IEnumerator LoadSceneBundle(string scene, string bundle)
    {
        while (true)
        {
            yield return UAssetBundleManager.LoadSceneOp(scene);
            UAssetBundleManager.GetLoadedAssetBundle(bundle, out var error);
            // An empty error means success. Retry has no action of its own, so closing the dialog
            // simply runs the loop again.
            if (error == "")
                yield break;
            yield return UISystemDialog.PopupDialog_Waiting_TwoBtnEX(
                TextKey.Str_Notification,
                TextKey.Str_Instability_Communication,
                TextKey.Str_Retry,
                TextKey.ToTheTitle,
                null,
                () => AWebClientModule.instance?.GotoLogin()
            );
        }
    }

    /// <summary>Preloads the shared bundles; after a time-out the scene loads without them.</summary>
    static IEnumerator CorPreloadAssetBundle(string bundle)
    {
        Log.Info($"GameLoadingPage : 에셋 프리로드 - 시작. preloadAssetName({bundle})");
        if (UAssetBundleManager.GetLoadedAssetBundle(bundle, out _) != null)
            yield break;
        UAssetBundleManager.LoadAssetBundle(bundle);
        // The load is not awaited but polled, until the bundle is there or 60 seconds have passed.
        for (
            var begun = Clock.SinceStart;
            UAssetBundleManager.GetLoadedAssetBundle(bundle, out _) == null && Clock.SinceStart - begun < LongestWait;

        )
            yield return null;
    }

    /// <summary>The game begins anew: nothing of the session stays.</summary>
    IEnumerator RollbackLoginScene()
    {
        yield return null;
        // The static state goes first, so that the assets it held are unused when they are
        // unloaded and collected below.
        UAnimNotifySystem.Reset();
        URootMotionSystem.Reset();
        UResourceDelegator.Reset();
        // The player may have chosen another one.
        GlobalFontManager.Instance?.SetDefaultLanguage();
        UGameTableManager.Reset();
        ULocalPlayer.Reset();
        yield return UResourceDelegator.UnusedAssets();
        UResourceDelegator.GC_Collect();
        yield return Wait.Seconds(0.3);
        World.Load(LoginScene);
    }
}
