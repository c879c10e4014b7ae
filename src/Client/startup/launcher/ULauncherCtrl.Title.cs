using System.Collections;
using Kestrin.Data;
using Kestrin.Engine;

namespace Kestrin.Client;

// What the launcher shows and plays around its steps.
public sealed partial class ULauncherCtrl
{
    public enum EMainTitleStep
    {
        UpdateCheck,
        PatchComplete,
        Default,
        Max,
    }

    const double TitleSeconds = 0.5;

    /// <summary>One of them is shown, by the language.</summary>
    public SceneObject logoKorean,
        logoChinese,
        logoDefault;

    /// <summary>Stands until the launcher begins.</summary>
    public SceneObject? BackGroundObject;

    /// <summary>Shown before and after the download.</summary>
    public SceneObject? LauncherObject;

    /// <summary>One for each <see cref="EMainTitleStep"/>; the scene chooses which is used.</summary>
    public SceneObject[] MainTitleObjec;
    public EMainTitleStep mainTitleStep;
    public SceneObject MainTitleBackGround;
    public ClipPlayer? MainTitleIntroAnimation;

    /// <summary>Plays beside the login music.</summary>
    public AudioSource? audio_ThemeSound;

    /// <summary>What the title showed before the launcher began.</summary>
    public SceneObject? IntroObject;

    /// <summary>Shows the film of the content server; its own buttons start and end it.</summary>
    public SceneObject? rootMovieObject;
    public UPatchMovieCtrl? movieCtrl;

    SceneObject Logo =>
        UGameStatices.CurrentLanguage switch
        {
            Language.Korean => logoKorean,
            Language.SimplifiedChinese or Language.TraditionalChinese => logoChinese,
            _ => logoDefault,
        };

    public override void OnCreated()
    {
        downloadCDNDoneRoot?.SetActive(false);
        LauncherObject?.SetActive(false);
        puzzleMiniGameCtrl?.Hide();
    }

    /// <summary>The scene's bootstrap has chosen the language by now.</summary>
    public override void OnStarted()
    {
        logoKorean.SetActive(false);
        logoChinese.SetActive(false);
        logoDefault.SetActive(false);
        Logo.SetActive(true);
        ShowVersion(FVersion.Parse(IOSPlugin.GetBundleVersionString()));
    }

    /// <summary>
    /// All that only the launcher needs goes with it. The loading page after the login gives back the memory: here the login would
    /// appear later.
    /// </summary>
    public override void OnDestroyed()
    {
        foreach (var transfer in (Transfer?[])[cdnManifestWWW, assetHierarchyWWW, patchWWW])
            transfer?.Dispose();
        localManifestInfo?.Clear();
        cdnManifestInfo?.Clear();
        canDownloadAssetBundles.Clear();
        onFinished = null;
        foreach (var shown in (SceneObject?[])[BackGroundObject, LauncherObject, IntroObject, rootMovieObject, .. MainTitleObjec])
            World.Destroy(shown);
        World.Destroy(audio_ThemeSound);
        movieCtrl.Alive()?.Destroy();
        puzzleMiniGameCtrl?.DestorySceneAndDependence();
    }

    void PlayBGM()
    {
        if (audio_ThemeSound is not { IsPlaying: false } theme)
            return;
        theme.Volume = UClientGameDataUtil.clientData.bgmVolume;
        theme.Play();
    }

    /// <summary>Shows the title, and ends when it has been seen.</summary>
    public IEnumerator SetMainTitleImage()
    {
        foreach (var title in MainTitleObjec)
            title.SetActive(false);
        ShowMainTitle(true);
        yield return Wait.Seconds(TitleSeconds);
        while (mainTitleStep == EMainTitleStep.PatchComplete && MainTitleIntroAnimation?.IsPlaying() == true)
            yield return null;
    }

    public void HiddenMainTitle() => ShowMainTitle(false);

    void ShowMainTitle(bool isShown)
    {
        MainTitleObjec.ElementAtOrDefault((int)mainTitleStep)?.SetActive(isShown);
        MainTitleBackGround.SetActive(isShown);
    }
}
