/*
 * Fills world map widgets from a stage and a map piece set on the component. The start sets up the
 * panel and its slots; the public methods then open the reward and quick play windows.
 */
using Kestrin.Client.WorldMap;
using Kestrin.Client.WorldMap.Popup;
using Kestrin.Engine;

namespace Kestrin.Client.Proving;

/// <summary>Fills the world map's widgets that none of its steps shows. It is a lobby menu panel, to try that base as well.</summary>
public sealed class StageWidgetBench : ULobbyMenu_Base
{
    public int stage,
        mapPiece;
    public UIStageWeekSlot strip;
    public UIStageInformPreviewWindow window;
    public UISecretPieceSlot piece;
    public QuickPlayCtrl quickPlay;
    public StageInfoMapIconSlot giants;
    public GiantStageListInSlot[] giantRows;

    public override void OnStarted()
    {
        PostAwake();
        strip.SetWeakSkillSlot(stage);
        window.Init();
        piece.SetPieceSlot(Tables.GetItemTable(mapPiece)!);
        giants.MakeSlot();
        // The loop's own stage hides the field of that name, so the rows get 0, 1, 2 and so on,
        // not the chosen stage.
        foreach (var (stage, row) in giantRows.Index())
        {
            row.MakeSlot(giants);
            row.SetStageAttributeTableList(stage);
        }
        // Needs at least one row, or the index throws.
        giantRows[0].SetSelectMark(true);
    }

    public void ShowRewards() => window.ShowRewardWindow(Tables.GetStageEnterTable(stage)!.GetStageRewardList());

    public void ShowNoRewards() => window.ShowRewardWindow([]);

    public void QuickPlay() =>
        quickPlay.OpenWindow(Tables.GetStageAttributeTable(stage)!.stage_group_id, Tables.GetStageEnterTable(stage)!);
}
