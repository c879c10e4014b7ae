using System.Collections;
using Kestrin.Client.Battle;
using Kestrin.Engine;
using static Kestrin.Data.USoundDefine;

namespace Kestrin.Client.Lobby;

/// <summary>The airship's arrival. Only the default skin has one; a touch or the back key skips it.</summary>
public sealed partial class MainCtrl
{
    const double LeastCinema = 0.5; // seconds

    /// <summary>The ship herself, and what passes by her.</summary>
    public AAirshipActor airshipActor;

    /// <summary>Carries the camera to her and over her deck.</summary>
    public AAirshipWorldActor airshipWorldActor;
    public Button airshipIntroSkipBtn;

    /// <summary>Flashes when the flight is cut short.</summary>
    public Sprite? airshipIntroSkipFullScreen;

    public IEnumerator PlayCinema(bool isIntro, bool swipeA)
    {
        var ship = UGameStatices.IsUseDefaultLobbySkin() ? airshipWorldActor : null;
        isIntro &= ship != null;
        if (isIntro)
        {
            // The title's pictures and what the download has left go while the cover still hides the pause.
            yield return UResourceDelegator.UnusedAssets();
            SpareMemory.Release();
        }
        airshipActor.StartAirship();
        ship?.StartLobbyCinema(isIntro, swipeA);
        if (isIntro)
            UGameStatices.Play2DSound(ESoundID.UI_Lobby_StartScene);
        airshipIntroSkipBtn.Object.SetActive(isIntro);
        Uncover();
        yield return CorFinishedAirshipIntro(ship, isIntro);
    }

    /// <summary>The heroes appear, after a flight when the ship has come in. From then on the deck takes touches.</summary>
    IEnumerator CorFinishedAirshipIntro(AAirshipWorldActor? ship, bool isIntro)
    {
        yield return Wait.Seconds(LeastCinema);
        while (ship.Lives() && ship.IsIntroPlaying)
            yield return null;
        if (isIntro)
            ship?.CutIntro();
        airshipIntroSkipBtn.Object.SetActive(false);
        ShowHeroes("Idle");
        GetUIBaseChildComponent<LobbyMainCameraTouch>()?.Init(GetLobbyMenuData());
    }

    public void OnSkipAirshipIntro()
    {
        airshipIntroSkipBtn.Object.SetActive(false);
        if (airshipIntroSkipFullScreen.Lives())
        {
            airshipIntroSkipFullScreen.Object.SetActive(true);
            UGameStatices.ReplayTweeners(airshipIntroSkipFullScreen.Object);
        }
        airshipWorldActor.CutIntro();
        UGameStatices.Stop2dSound(ESoundID.UI_Lobby_StartScene);
    }
}
