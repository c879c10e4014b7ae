using Kestrin.Data;
using Kestrin.Engine;

namespace Kestrin.Client.RewardBox;

/// <summary>A chest: what it may hold, and what was in it. There is one, and it stays over scene loads.</summary>
public sealed class PieceRewardBoxManager : UIBaseCtrl, IEndsWithSession
{
    const string Template = "ui/reward-box";

    static PieceRewardBoxManager? current;

    public PieceRewardBox pieceRewardBox;
    public PieceRewardBoxResult pieceRewardBoxResult;

    /// <summary>The single instance, created on first use.</summary>
    public static PieceRewardBoxManager? instance => current.Alive() ?? Templates.Place(Template)?.Below<PieceRewardBoxManager>();

    public override void OnCreated()
    {
        current = this;
        World.KeepOverLoads(Object.Root);
    }

    public void EndSession() => World.Destroy(Object.Root);

    /// <param name="open">The player wants to have it opened; the window stays until <see cref="ClosePieceRewardBox"/>.</param>
    public void OpenPieceRewardBox(int itemTableID, Action open) =>
        pieceRewardBox.OpenWindow(PieceRewardBox.TYPE.Open, itemTableID, open);

    public void PreviewPieceRewardBox(int itemTableID) =>
        pieceRewardBox.OpenWindow(PieceRewardBox.TYPE.Preview, itemTableID, null);

    public void ClosePieceRewardBoxResult() => pieceRewardBoxResult.CloseWindow();

    public void ClosePieceRewardBox() => pieceRewardBox.CloseWindow();

    public void OpenPieceRewardBoxResult(int itemTableID, List<_OBTAIN_ITEM> found, Action closed) =>
        pieceRewardBoxResult.OpenWindow(itemTableID, found, closed);
}
