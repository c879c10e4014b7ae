/*
 * Opens a secret stage either with a full gauge or with map pieces, and both ways end in the same
 * server request. The gauge button asks through a dialog, while a piece slot goes through the
 * confirm window, which calls back into RequestSecretStageOpen. The answer returns to OnOpened,
 * which closes the confirm window, switches the host to its list tab and then announces and logs
 * the new stage. MakeContents must run before the gauge button is used, since that button judges
 * by the state set there.
 */
using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Client.ScreenParts;
using static Kestrin.Client.WorldMap.MapParts;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Client.WorldMap.Popup;

/// <summary>The tab that opens a secret stage, with a full gauge or with the pieces of a map.</summary>
public sealed class SecretStageCreateCtrl : UIBaseCtrl
{
    const int MapPieceType = 8;
    const float FillSeconds = 0.5f;

    /// <summary>The event log counts the ways to open a stage from 1: the gauge (no piece), then these pieces.</summary>
    static readonly int[] loggedWays = [0, 100, 101, 102, 103, 104];

    public SecretStageInfoCtrl host;
    public SecretStageCreateConfirmCtrl confirmCtrl;
    public Grid grid;
    public SceneObject prePieceSlot;
    public ProgressBar progressBar;
    public Label percentLabel;

    /// <summary>Shown while the gauge is full, and while it is not.</summary>
    public SceneObject createReadyAnimation,
        createBtnDisableObj;

    readonly List<UISecretPieceSlot> pieceSlotList = [];

    public void MakeContents()
    {
        MakePiece();
        SetSecretStageGage();
    }

    void MakePiece()
    {
        // Old cells go first, so that filling the tab again does not double the slots.
        pieceSlotList.DestroyCells();
        foreach (var piece in Tables.GetItemTableList().Where(item => (int)item.type == MapPieceType))
        {
            var slot = pieceSlotList.AddSlot(grid, prePieceSlot, "piece");
            slot.SetPieceSlot(piece);
            slot.btn_PieceSlot.Clicked.Set(() => OnBtnSeceretStageOpen(slot));
        }
        grid.Reposition();
    }

    void SetSecretStageGage()
    {
        var full = Tables.GetDefineTableValue(DEFINE_VALUE.SECRET_STAGE_GAUGE_MAX_COUNT);
        // Points above the maximum are capped, and a maximum of zero counts as empty instead of
        // dividing by it. With 150 of 200 points this gives 75; with 230 of 200 it gives 100.
        var percent = full == 0 ? 0 : Math.Min(Progress.secretStagePoint, full) * 100 / full;
        StartProgressValue(progressBar, percent / 100f, FillSeconds);
        percentLabel.Text = $"{percent}%";
        StartNumberingOnceWithString(percent, 0, percentLabel, FillSeconds);
        createReadyAnimation.SetActive(percent == 100);
        createBtnDisableObj.SetActive(percent < 100);
    }

    public void OnBtnOpenStage()
    {
        // The disabled overlay doubles as the test for a full gauge, so whoever changes when it is
        // shown also changes when a stage can be opened.
        if (createBtnDisableObj.ActiveSelf)
            UISystemDialog.ShowSlideMessage(TextKey.Err_Popup_Msg_Secret_Gage);
        else
            UISystemDialog.ShowPopupDialog_Two(
                TextKey.SecretStageOpen,
                TextKey.IsOpenSecretStage,
                TextKey.Open,
                TextKey.Cancel,
                () => Request(eSecretStageOpenType.eOPEN_TYPE_GAGE, 0)
            );
    }

    public static void OnBtnSeceretStageOpen(UISecretPieceSlot inSlot)
    {
        // Slots that cannot be opened yet, or that hold no item, ignore the click without a
        // message.
        if (inSlot.IsEnableOpen() && inSlot.MapPieceItemID != 0)
            Popups.OpenWindow(POPUP_TYPE.SecretStageCreateConfirm, inSlot);
    }

    public void RequestSecretStageOpen(UISecretPieceSlot inSlot) =>
        Request(eSecretStageOpenType.eOPEN_TYPE_PIECE, inSlot.MapPieceItemID);

    /// <summary>
    /// The gauge passes piece 0. The piece id is also carried into the answer's handler, which
    /// needs it to log the way used.
    /// </summary>
    void Request(eSecretStageOpenType way, int piece) =>
        UGameProtocol.instance.Req_SecretStageOpenReq(
            answer => OnOpened((SecretStageOpenRes)answer, piece),
            null,
            (byte)way,
            piece
        );

    void OnOpened(SecretStageOpenRes answer, int piece)
    {
        confirmCtrl.CloseWindow();
        Hud.SecretStageInit();
        // Rebuilds the list tab from the known doors, whether or not the new one turns out to be
        // among them below.
        host.SetToggleListFocus();
        var door = new FSecretMap(answer.OpenSecretStage);
        // The record was just built from the answer, so finding it here depends on FSecretMap
        // comparing by value and not by reference. If it is not found, the message, the chat line
        // and the log entry are all skipped.
        if (!Progress.secretStageDatas.Contains(door))
            return;
        var name = Text(Tables.GetStageGroupTable(door.stageGroupID)!.stage_ui_string);
        UISystemDialog.ShowSlideMessage(Text(TextKey.OpenSecretStage, name));
        Chat.UIChattingManager.instance?.OpenSecretStageMessage(door.stageGroupID);
        KestrinLogAPI.SecretStage(
            $"{Array.IndexOf(loggedWays, piece) + 1}",
            door.stageGroupID,
            Progress.GetFarAwayWorldMapStage(),
            "",
            0
        );
    }
}

/// <summary>Asks before the pieces of a map are spent.</summary>
public sealed class SecretStageCreateConfirmCtrl : UIPopupCtrl
{
    public SecretStageCreateCtrl createCtrl;
    public Button createBtn;
    public Label costLabel;
    public Sprite mapSprite;

    public void OpenWindow(UISecretPieceSlot inSlot)
    {
        Open();
        // Bound at each opening, because the handler must hold the slot chosen this time.
        createBtn.Clicked.Set(() => createCtrl.RequestSecretStageOpen(inSlot));
        inSlot.SetPieceItemInfo(mapSprite);
        costLabel.Text = $"{inSlot.RequireItemCount:N0}";
    }
}
