/*
 * Lists the gallery's films, cut-scenes and theme intros and starts the one whose button is
 * pressed. A slot takes its table row, shows itself only if the row's condition is met, and on a
 * click branches by kind: cut-scenes and intros go to other systems, while a film is first
 * confirmed and then handed back to the tab. The tab opens the film window, plays the film and
 * mutes the music. The film's end, the close button, the back key, an error, a timeout and leaving
 * the tab lead to OnFinish, which undoes this.
 */
using System.Collections;
using Kestrin.Client.Battle;
using Kestrin.Client.Story;
using Kestrin.Data;
using Kestrin.Engine;

namespace Kestrin.Client.Gallery;

/// <summary>The gallery's films, cut-scenes and realm intros.</summary>
public sealed class GalleryBookMovieCtrl : BookListPage<GalleryMovieSlot>
{
    /// <summary>A film that hasn't begun after so many seconds is closed.</summary>
    const float LongestWait = 8;

    const float MusicFade = 0.5f;

    public GalleryFilmWindow moivePopup;
    public VideoPlayer movie;
    public Button moiveCloseBtn;

    /// <summary>
    /// Looked up for each film and kept, so that OnFinish can turn the camera back on at the same
    /// bar. The bar may be gone by then, hence the Alive check there.
    /// </summary>
    CommonTopMenuCtrl? topBar;

    protected override void Init() =>
        MakeSlots(Tables.GetGalleryMovieList().OrderBy(row => row.number), i => $"{i}", (slot, row) => slot.MakeSlot(row, this));

    public void PlayMovie(GalleryMovieSlot slot)
    {
        // The window opens first because OnFinish does nothing unless it is the active popup: a
        // film that failed earlier could not be closed.
        moivePopup.OpenWindow(OnFinish);
        movie.Load(slot.Address);
        movie.Ready.Set(OnPlay);
        movie.Ended.Set(OnFinish);
        movie.Failed = OnError;
        ABGMModuleComponent.instance?.FadeVolume(0, MusicFade);
        // The film takes the player's music setting, not the present volume of the music, which is
        // fading to 0.
        movie.Volume = UClientGameDataUtil.clientData.bgmVolume;
        movie.Play();
        topBar = GetUIBaseChildComponent<CommonTopMenuCtrl>();
        topBar?.SetCameraShow(false);
        moiveCloseBtn.Clicked.Set(OnBtnCloseMovie);
        RestartTask(nameof(Watch));
    }

    /// <summary>
    /// Runs under its name so that OnFinish can stop it by the same name. It ends without effect
    /// once the film is playing; until then it adds up the real time of each frame. At half a
    /// second a frame, it would give up after 16 frames.
    /// </summary>
    IEnumerator Watch()
    {
        for (var waited = 0.0; !movie.IsPlaying && waited < LongestWait; waited += Clock.RealDelta)
            yield return null;
        if (!movie.IsPlaying)
            OnFinish();
    }

    /// <summary>
    /// PlayMovie has already called Play right after Load; this repeats it once the film reports
    /// that it is ready.
    /// </summary>
    public void OnPlay() => movie.Play();

    public void OnBtnCloseMovie() => OnFinish();

    /// <summary>
    /// Neither number is looked at: whatever the error, the film is closed like one that has ended.
    /// OnFinish goes through CallLater with a delay of 0 and is not called from within the player's
    /// callback.
    /// </summary>
    public void OnError(int code, int extra) => CallLater(nameof(OnFinish), 0);

    public void OnFinish()
    {
        // Several paths can ask for the end of the same film. The first releases the popup below,
        // so later ones stop here and don't unload or fade a second time.
        if (!moivePopup.Lives() || !moivePopup.IsActivePopup())
            return;
        StopTask(nameof(Watch));
        moivePopup.HideWindow();
        movie.Unload();
        topBar.Alive()?.SetCameraShow(true);
        ABGMModuleComponent.instance?.FadeVolume(UClientGameDataUtil.clientData.bgmVolume, MusicFade);
    }

    public override void OnDisabled()
    {
        // Without a film this returns at its guard. With one, the music and the top bar come back
        // before the base class handles the leaving.
        OnFinish();
        base.OnDisabled();
    }
}

/// <summary>Covers the screen while a film plays. The back key ends the film.</summary>
public sealed class GalleryFilmWindow : UIBasePopupCtrl
{
    public SceneObject moiveBG;

    Action? close;

    public void OpenWindow(Action onClose)
    {
        close = onClose;
        SetActivePopupID();
        moiveBG.SetActive(true);
    }

    public void HideWindow()
    {
        SetReleasePoupID();
        moiveBG.SetActive(false);
    }

    /// <summary>
    /// Hides nothing by itself: the callback is the tab's OnFinish, which in turn calls HideWindow.
    /// Hiding the window directly would leave the film loaded and the music silent.
    /// </summary>
    public override void CloseWindow() => close?.Invoke();
}

public sealed class GalleryMovieSlot : UIBaseCtrl
{
    /// <summary>
    /// A row's movie_type is cast to this, so the order is part of the data: 0 is Movie, 1
    /// CutScene, 2 UIAnimation. A new kind belongs at the end.
    /// </summary>
    public enum MoviePlayType
    {
        Movie,
        CutScene,
        UIAnimation,
    }

    public TextureWidget thumbnailTexture;
    public Label titleLabel,
        descLabel;
    public Button playBtn;

    GalleryBookMovieCtrl? tab;

    public UTable_GalleryMovie movieTable { get; private set; } = new();
    public MoviePlayType moviePlayType { get; private set; }

    /// <summary>Films carry their captions, so each language has its own file; the row names the English one.</summary>
    public string Address =>
        UAssetBundleManager.GetConstURL + movieTable.movie_url.Replace("_english.", $"_{ULanguageSetting.CurrentLanguage}.");

    public void MakeSlot(UTable_GalleryMovie row, GalleryBookMovieCtrl owner)
    {
        movieTable = row;
        tab = owner;
        // A number without a member, such as 3, is treated as a film.
        moviePlayType = Enum.IsDefined((MoviePlayType)row.movie_type) ? (MoviePlayType)row.movie_type : MoviePlayType.Movie;
        if (Tables.GetGameImgTable(row.thumbnail_img) is { } image)
            thumbnailTexture.Picture = image.GetImgTexture();
        titleLabel.Text = Tables.GetGameStringTableText(row.movie_title_string);
        descLabel.Text = Tables.GetGameStringTableText(row.movie_introduce_string);
        playBtn.Clicked.Set(OnBtnPlay);
        CheckView();
    }

    /// <summary>
    /// A tutorial condition takes precedence, and the stage is then ignored. With tutorial 0 and
    /// stage 12, the slot appears once the last cleared stage of the row's theme group is 12 or
    /// higher.
    /// </summary>
    public void CheckView() =>
        Object.SetActive(
            movieTable.condition_tutorial_id != 0
                ? Player.IsClearTutorial(movieTable.condition_tutorial_id)
                : Player.playerSceneData.GetThemeInLastClearStageID(movieTable.condition_thema_group_id)
                    >= movieTable.condition_stage_id
        );

    public void OnBtnPlay()
    {
        switch (moviePlayType)
        {
            case MoviePlayType.Movie:
                UISystemDialog.ShowPopupDialog_Two(
                    TextKey.GalleryNotice_0,
                    TextKey.GalleryNotice_1,
                    UStringDefine.EStrID.Confirm,
                    UStringDefine.EStrID.Cancel,
                    PlayMovie
                );
                break;
            case MoviePlayType.CutScene:
                UCutSceneManager.Instance.LoadCutScene(movieTable.cutscene_scene, movieTable.cutscene_section, true);
                break;
            case MoviePlayType.UIAnimation:
                Player.playerSceneData.stageThemaButtonID = movieTable.theme_intro_id;
                Overlays.OpenWindowOnce(
                    UGameStatices.CONST_ThemeIntro,
                    UGameStatices.CONST_TAG_ThemeIntroCtrl,
                    AdditiveThemeIntroResult
                );
                break;
        }
    }

    public void PlayMovie() => tab?.PlayMovie(this);

    /// <summary>
    /// Anything that is no ThemaIntroCtrl, null included, is left alone.
    /// </summary>
    static void AdditiveThemeIntroResult(UIBaseCtrl intro) => (intro as ThemaIntroCtrl)?.isLinkFromGallery = true;
}
