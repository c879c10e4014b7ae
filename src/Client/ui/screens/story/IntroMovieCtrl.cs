/*
 * Passes straight on when it starts: OnStarted calls OnFinish, which puts the film away and loads
 * the current tutorial's stage, or the lobby if there is no scene for it.
 */
using Kestrin.Engine;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Client.Story;

/// <summary>Between the login and the first tutorial's battle. It doesn't wait for its film: the prologue has been told already.</summary>
public sealed class IntroMovieCtrl : Component
{
    public VideoPlayer movie;

    public bool bMovieError { get; private set; }

    /// <summary>
    /// Set at creation, ahead of OnStarted, so that bMovieError can keep OnPlay from starting a
    /// film that has failed.
    /// </summary>
    public override void OnCreated() => movie.Failed = onError;

    public override void OnStarted() => OnFinish();

    public void OnPlay()
    {
        if (!bMovieError)
            movie.Play();
    }

    public void onError(int errorCode, int errorCodeExtra) => bMovieError = true;

    public void OnFinish()
    {
        if (movie.State != VideoState.STOPPED)
            movie.Stop();
        Object.SetActive(false);
        movie.Unload();
        // Without a tutorial row the map is 0, and if no scene belongs to it the lobby is loaded.
        var map = Tables.GetTutorialConditionTable(Player.currentTutorialID)?.tutorial_map_id ?? 0;
        if (Tables.GetStageScene(map) is not { } zone)
        {
            Player.SetLoadingToNextScene(ESceneModeType.Scene_Lobby, UGameStatices.CONST_LobbySceneName);
            return;
        }
        var progress = Player.playerSceneData;
        progress.firstStageSceneTableID = map;
        Player.SetLoadingToNextScene(ESceneModeType.Scene_InGameTutorial, zone.scene_file);
    }
}
