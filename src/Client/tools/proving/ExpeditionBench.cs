/*
 * Drives expedition screens and a puzzle board from outside their own buttons. The expedition
 * actions all pass through WithHouses, which changes to the expedition scene and runs an action
 * once its house cards exist. PuzzleBench works directly on the board and notice assigned to it.
 */
using System.Collections;
using Kestrin.Client.Expedition;
using Kestrin.Client.Expedition.Popup;
using Kestrin.Client.Festival.Puzzle.Play;
using Kestrin.Data;
using Kestrin.Engine;

namespace Kestrin.Client.Proving;

/// <summary>Starts what no button of the expedition does: some popups, and the airship's round.</summary>
public sealed class ExpeditionBench : Component
{
    public void OpenConfirm() => Show(POPUP_TYPE.ResourceCardOpen);

    public void TopLevel() => Show(POPUP_TYPE.ResourceCardUpGradeMax);

    public void CallOff() => Show(POPUP_TYPE.AirshipExploreCancel);

    public void Sail() => WithHouses(houses => houses.screen.StartTask(houses.screen.AirShipAnimation()));

    /// <summary>
    /// Taking the first card is possible because WithHouses runs the action only after CardList
    /// holds at least one.
    /// </summary>
    static void Show(POPUP_TYPE type) => WithHouses(houses => houses.screen.popupCtrl.OpenWindow(type, houses.CardList[0]));

    /// <summary>When the houses are shown.</summary>
    static void WithHouses(Action<ResourceCtrl> then)
    {
        // The wait runs on an object of its own that is kept over scene loads, because a coroutine
        // on an object of the old scene would end with it. It must be kept before GoTo is called.
        var waiter = new SceneObject(nameof(ExpeditionBench)).Add<ExpeditionBench>();
        World.KeepOverLoads(waiter.Object);
        Menus.GoTo(SceneName.Expedition);
        waiter.StartTask(waiter.WaitForHouses(then));
    }

    IEnumerator WaitForHouses(Action<ResourceCtrl> then)
    {
        yield return Wait.Until(() => World.Find<ResourceCtrl>() is { CardList.Count: > 0 });
        then(World.Find<ResourceCtrl>()!);
        // The waiter serves one request, so it removes itself after the action.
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
