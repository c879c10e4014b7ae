using System.Collections;
using Kestrin.Client.Expedition;
using Kestrin.Client.Expedition.Popup;
using Kestrin.Client.Festival.Puzzle.Play;
using Kestrin.Data;
using Kestrin.Engine;

namespace Kestrin.Client.Proving;

/// <summary>Opens the popups of the expedition to which no button leads.</summary>
public sealed class ExpeditionBench : Component
{
    public void OpenConfirm() => Show(POPUP_TYPE.ResourceCardOpen);

    public void TopLevel() => Show(POPUP_TYPE.ResourceCardUpGradeMax);

    public void CallOff() => Show(POPUP_TYPE.AirshipExploreCancel);

    static void Show(POPUP_TYPE type)
    {
        var waiter = new SceneObject(nameof(ExpeditionBench)).Add<ExpeditionBench>();
        World.KeepOverLoads(waiter.Object);
        Menus.GoTo(SceneName.Expedition);
        waiter.StartTask(waiter.OpenOnFirstHouse(type));
    }

    IEnumerator OpenOnFirstHouse(POPUP_TYPE type)
    {
        yield return Wait.Until(() => World.Find<ResourceCtrl>() is { CardList.Count: > 0 });
        var houses = World.Find<ResourceCtrl>()!;
        houses.screen.popupCtrl.OpenWindow(type, houses.CardList[0]);
        World.Destroy(Object);
    }
}

/// <summary>The launcher's puzzle without a download, with a bomb and its notice on request.</summary>
public sealed class PuzzleBench : Component
{
    public BlockCtrl board;
    public TimeBoomPopupCtrl notice;

    public override void OnStarted() => board.Get<Festival.Puzzle.Play.MainCtrl>()?.Restart();

    public void Bomb() => board.MakeSpecialBlock(board.BlockList[Rng.Int(0, board.BlockList.Count)]);

    public void Notice() => notice.Open();
}
