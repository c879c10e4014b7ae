/*
 * Plays the film when OnLoadMovie has made it ready, and stops, reloads and plays it again at each
 * end. The handlers are connected in OnStarted, which also hides the object if there is no video
 * player or an error has been seen. Stop brings back the login music and unloads the film.
 */
using Kestrin.Engine;

namespace Kestrin.Client;

/// <summary>Shows the intro film of the content server over and over, in place of the login music.</summary>
public sealed class UPatchMovieCtrl : Component
{
    public VideoPlayer? movie;

    /// <summary>
    /// Once set it stays set, and OnPlay then does nothing.
    /// </summary>
    bool bMovieError;

    public override void OnStarted()
    {
        if (!movie.Lives() || bMovieError)
            OnFinish();
        if (!movie.Lives())
            return;
        movie.Ready.Set(OnPlay);
        movie.Ended.Set(OnLoop);
        movie.Failed = onError;
    }

    void onError(int errorCode, int errorCodeExtra) => bMovieError = true;

    public void OnLoadMovie()
    {
        if (movie.Lives())
            movie.Load(UAssetBundleManager.GetIntroMovieURL);
        else
            bMovieError = true;
    }

    public void OnPlay()
    {
        if (bMovieError)
            return;
        ABGMModuleComponent.instance?.OnStopBGM(isImmedStop: true);
        movie.Alive()?.Play();
    }

    void OnLoop()
    {
        Stop();
        OnLoadMovie();
        OnPlay();
    }

    public void OnFinish()
    {
        Stop();
        Object.SetActive(false);
    }

    /// <summary>Gives back the film's memory for good.</summary>
    public void Destroy()
    {
        movie = null;
        UResourceDelegator.UnusedAssets();
    }

    void Stop()
    {
        if (!movie.Lives())
            return;
        // The music is started again only if the film had not stopped already.
        if (movie.State != VideoState.STOPPED)
        {
            movie.Stop();
            ABGMModuleComponent.instance?.OnPlayLoginBGM();
        }
        movie.Unload();
    }
}
