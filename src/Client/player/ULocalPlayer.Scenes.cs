using System.Collections;
using Kestrin.Engine;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Client;

/// <summary>Scene changes. Between menus and battles the loading page is shown, which reads the next scene from here.</summary>
public sealed partial class ULocalPlayer
{
    const string LoadingPage = "GameLoading";

    /// <summary>What is shown now. The loading page sets it when the next scene stands.</summary>
    public ESceneModeType currentSceneMode;

    /// <summary>What is being loaded, or was last.</summary>
    public ESceneModeType loadingToNextSceneMode;
    public string loadingToNextSceneName = "";

    /// <summary>Where the login leads back to, when the game had to return there.</summary>
    public ESceneModeType restoreScene;
    public string? restoreSceneName;

    /// <summary>Changes the scene through the loading page.</summary>
    public bool SetLoadingToNextScene(ESceneModeType type, string scene)
    {
        if (type == ESceneModeType.Scene_None)
            return false;
        if (type == ESceneModeType.Scene_InGameTutorial && currentTutorialID == (int)TUTORIAL_ID.InGame_1)
            NoteFirstTutorial();
        if (!IsGuildDominion(type))
            ABGMModuleComponent.instance?.OnStopBGM(isImmedStop: true);
        loadingToNextSceneMode = type;
        loadingToNextSceneName = scene;
        World.Load(LoadingPage);
        return true;
    }

    void NoteFirstTutorial()
    {
        var rewards =
            TutorialOf(currentTutorialID)?.Rewards.Select(reward => $"{reward.Type}-{reward.Item}-{reward.Count}") ?? [];
        KestrinLogAPI.TutorialStart(serverUtcNow, currentTutorialID, string.Join(',', rewards));
    }

    /// <summary>The territory war's own scenes, which share their music.</summary>
    public static bool IsGuildDominion(ESceneModeType type) =>
        type is >= ESceneModeType.Scene_GuildDominionLobby and <= ESceneModeType.Scene_InGameGuildDominion;

    /// <summary>Changes the scene at once, without the loading page.</summary>
    [Obsolete(Uncalled.SoFar)]
    public bool SceneChange(ESceneModeType type, string scene)
    {
        if (type == ESceneModeType.Scene_None || UGameStatices.IsNullString(scene))
            return false;
        loadingToNextSceneMode = type;
        loadingToNextSceneName = scene;
        currentSceneMode = type;
        World.Load(scene);
        return true;
    }

    public void SceneChangeAsync(ESceneModeType type, string scene) => StartTask(nameof(CorSceneChangeAync), type, scene);

    /// <summary>Loads the scene in the background. The caller sets the current mode.</summary>
    public IEnumerator CorSceneChangeAync(ESceneModeType type, string scene)
    {
        yield return null;
        if (UGameStatices.IsLobbyScene(scene))
            scene = UGameStatices.GetLobbySkinSenceName();
        // Menus are always at hand; a battle's scene may have to be fetched first.
        if (IsBundleMissing(scene))
        {
            yield return UAssetBundleManager.LoadSceneOp(scene);
            if (IsBundleMissing(scene))
                Log.Error($"corSceneChangeAync is failed(1). inSceneName({scene})");
        }
        loadingToNextSceneMode = type;
        loadingToNextSceneName = scene;
        yield return World.LoadAsync(scene);
    }

    static bool IsBundleMissing(string scene) =>
        UAssetBundleManager.GetAssetNameToAssetBundleName(scene.ToLowerInvariant(), out var bundle)
        && UStatices.IsStreamingAssetBundle(bundle)
        && UAssetBundleManager.GetLoadedAssetBundle(bundle, out _) == null;
}
