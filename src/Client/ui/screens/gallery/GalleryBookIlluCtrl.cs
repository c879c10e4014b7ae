/*
 * Shows the gallery's pictures as slots, open or closed by the progress of hero collections, and
 * brings a chosen one up over the whole screen. The progress is taken from CollectBookCtrl if it
 * is there; otherwise the server is asked, and the answer is stored there before the slots are
 * made. MakeSlot settles each slot's state, which a touch later reads to choose between the full
 * screen and the text of the condition. The full screen fetches its picture in a task and destroys
 * it on closing.
 */
using System.Collections;
using Kestrin.Client.UnitBook;
using Kestrin.Data;
using Kestrin.Engine;

namespace Kestrin.Client.Gallery;

/// <summary>The gallery's pictures, each of which a collection of heroes opens.</summary>
public sealed class GalleryBookIlluCtrl : BookListPage<GalleryIllustSlot>
{
    public GalleryIllustFullScreen fullScreen;

    /// <summary>It keeps the collections' progress, also while its own tab is hidden.</summary>
    CollectBookCtrl? Collections => Object.Root.Below<CollectBookCtrl>(inactive: true);

    protected override void Init()
    {
        if (Collections?.UnitBookAchievementRes is { } kept)
            Fill(kept);
        else
            UGameProtocol.instance.RequestCollectBookList(OnListed, () => Above<BookPages>()?.AskAgainAtNextTouch());
    }

    void OnListed(object answer)
    {
        // The page may have been destroyed while the request ran, so this is checked before
        // Collections goes through Object.
        if (!this.Lives() || answer is not UnitBookAchieveListRes list)
            return;
        Collections?.UnitBookAchievementRes = list;
        // A player who has moved to another tab gets no slots now, but the stored answer lets the
        // next visit fill the page without asking again.
        if (IsActive)
            Fill(list);
    }

    void Fill(UnitBookAchieveListRes list) =>
        MakeSlots(
            Tables.GetGalleryIllustList().OrderBy(row => row.id),
            i => $"{i + 1:0000}",
            (slot, row) =>
            {
                slot.MakeSlot(row, list);
                slot.selectBtn.Clicked.Set(() => OnBtnSelect(slot));
            }
        );

    public void OnBtnSelect(GalleryIllustSlot slot)
    {
        if (slot.currentStateType == GalleryIllustSlot.StateType.Open)
            fullScreen.OpenWindow(slot.illustTable);
        else
            UISystemDialog.ShowSlideMessage(slot.illustTable.illust_condition_string);
    }
}

public sealed class GalleryIllustSlot : UIBaseCtrl
{
    public enum StateType
    {
        Open,
        Close,
    }

    /// <summary>Of a collection's progress.</summary>
    const int RewardReady = 1,
        Cleared = 2;

    const float ClosedBrightness = 70 / 255f;

    public Label numberLabel,
        descLabel;
    public TextureWidget thumbnailTexture;
    public Button selectBtn;

    public UTable_GalleryIllust illustTable { get; private set; } = new();
    public StateType currentStateType { get; private set; }

    public void MakeSlot(UTable_GalleryIllust row, UnitBookAchieveListRes collections)
    {
        illustTable = row;
        row.UpdateThumbnail(thumbnailTexture);
        row.UpdateDesc(descLabel);
        numberLabel.Text = $"{row.id}";
        var collection = collections.UnitCollectAchieveList.FirstOrDefault(entry => entry.tableId == row.unit_collect_reward_id);
        // A reward id of 0 means that no collection is needed. Otherwise progress 1 or 2 opens the
        // picture, so the reward need not have been fetched yet. A collection missing from the
        // answer gives null, which matches neither and leaves the slot closed.
        var isOpen = row.unit_collect_reward_id == 0 || (int?)collection?.progressType is RewardReady or Cleared;
        currentStateType = isOpen ? StateType.Open : StateType.Close;
        thumbnailTexture.Color = isOpen ? Color.White : new Color(ClosedBrightness, ClosedBrightness, ClosedBrightness, 1);
    }
}

/// <summary>A picture over the whole screen, fetched from the content server.</summary>
public sealed class GalleryIllustFullScreen : UIBasePopupCtrl
{
    public SceneObject rootWindow;
    public Button closeBtn,
        touchBtn;
    public TextureWidget imgTexture;

    bool isShowCloseBtn = true;
    CommonTopMenuCtrl? topBar;

    public override void OnCreated() => rootWindow.SetActive(false);

    public void OpenWindow(UTable_GalleryIllust row)
    {
        rootWindow.SetActive(true);
        SetActivePopupID();
        topBar = GetUIBaseChildComponent<CommonTopMenuCtrl>();
        topBar?.SetCameraShow(false);
        closeBtn.Clicked.Set(CloseWindow);
        touchBtn.Clicked.Set(OnBtnTouch);
        // A touch may have hidden the button during the last showing, so each opening starts with
        // it visible.
        isShowCloseBtn = true;
        closeBtn.Object.SetActive(true);
        // Started under the method's name, which CloseWindow uses to stop it.
        RestartTask(nameof(DownLoadTextureFromWeb), UAssetBundleManager.GetConstURL + row.illust_url);
    }

    IEnumerator DownLoadTextureFromWeb(string address)
    {
        using var transfer = Transfer.Get(address);
        yield return transfer;
        // A failed transfer passes null, which leaves the widget without a picture.
        ShowPicture(transfer.Error == null ? transfer.Picture : null);
    }

    void ShowPicture(Picture? picture)
    {
        // Pictures shown here come from the window's own downloads, so the old one is destroyed
        // before its reference is overwritten.
        World.Destroy(imgTexture.Picture);
        imgTexture.Picture = picture;
    }

    public void OnBtnTouch()
    {
        isShowCloseBtn = !isShowCloseBtn;
        closeBtn.Object.SetActive(isShowCloseBtn);
    }

    public override void CloseWindow()
    {
        // Stopped before the picture is cleared, so that a transfer still under way cannot put a
        // new one into the closed window.
        StopTask(nameof(DownLoadTextureFromWeb));
        ShowPicture(null);
        rootWindow.SetActive(false);
        SetReleasePoupID();
        // OnDisabled also comes through here, perhaps with a window that was never opened or a top
        // bar that is already gone; then there is no camera to show again.
        topBar.Alive()?.SetCameraShow(true);
        topBar = null;
    }

    public override void OnDisabled() => CloseWindow();
}
