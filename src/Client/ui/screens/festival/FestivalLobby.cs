using System.Collections;
using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Client.GoAndStop.OutGame.Lobby;

/// <summary>The festival's hub, with doors to the waves, the shop and the puzzle.</summary>
public sealed class MainCtrl : UIScreenCtrl
{
    public HUDCtrl hudCtrl;

    protected internal override int TitleKey => TextKey.GoAndStopMsg_0;
    protected override SceneName? UsualWayBack => SceneName.WorldMap;

    protected override IEnumerator SetUp()
    {
        if (ABGMModuleComponent.instance is { } music)
            music.OnPlayBGM(music.captinJackLobbyID);
        // The world map knows them, but a game may also begin here.
        if (Player.festivalOpenContentsList.Count == 0)
        {
            var request = new SingleRequest();
            request.Send<DynamicStageRes>(UGameProtocol.instance.Req_DynamicStageListReq, _ => { });
            yield return Wait.Until(() => !request.IsPending);
        }
        hudCtrl.CheckContentLock();
    }
}

/// <summary>The three doors. Each works while the server lists its part of the festival as open.</summary>
public sealed class HUDCtrl : UIBaseCtrl
{
    public SceneObject waveInterMissionLockMark,
        shopLockMark,
        puzzleLockMark;

    public void CheckContentLock()
    {
        waveInterMissionLockMark.SetActive(!Player.IsOpenFestivalContent(eCarolContentsType.STAGE_WAVE));
        puzzleLockMark.SetActive(!Player.IsOpenFestivalContent(eCarolContentsType.PUZZLE));
        shopLockMark.SetActive(!Player.IsOpenFestivalContent(eCarolContentsType.STORE));
    }

    public void OnBtnWaveInterMission() => Enter(eCarolContentsType.STAGE_WAVE, SceneName.GoAndStopInterMission);

    public void OnBtnShop() => Enter(eCarolContentsType.STORE, SceneName.FestivalShop);

    public void OnBtnPuzzle() => Enter(eCarolContentsType.PUZZLE, SceneName.PuzzleInterMission);

    static void Enter(eCarolContentsType content, SceneName screen)
    {
        if (Player.IsOpenFestivalContent(content))
            Menus.GoTo(screen, backTo: SceneName.FestivalLobby);
        else
            UISystemDialog.ShowSlideMessage(TextKey.Festival_0);
    }
}
