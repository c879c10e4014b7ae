/*
 * Lists the gallery's pieces of music and lets one at a time be started or stopped. Both buttons
 * of a slot report to the tab, which lets the pressed slot switch the music and sets the others
 * back to Play. The tab's playingBGMTableID carries the choice over to slots that are made later.
 */
using Kestrin.Data;
using Kestrin.Engine;

namespace Kestrin.Client.Gallery;

/// <summary>The gallery's music. A piece plays on when the tab is left.</summary>
public sealed class GalleryBookMusicCtrl : BookListPage<GalleryMusicSlot>
{
    /// <summary>The row whose piece this tab has started; 0 for none.</summary>
    public int playingBGMTableID { get; set; }

    protected override void Init() =>
        MakeSlots(
            Tables.GetGalleryBGMList().OrderBy(row => row.id),
            i => $"{i + 1:0000}",
            (slot, row) => slot.MakeSlot(row, this)
        );

    /// <summary>
    /// Only the pressed slot touches the music and playingBGMTableID; the others merely change
    /// their button, so the order of the slots doesn't matter.
    /// </summary>
    public void OnBtnSelectBtn(GalleryMusicSlot pressed)
    {
        foreach (var slot in attachedList)
        {
            if (slot == pressed)
                slot.PlayBGM();
            else
                slot.UpdateState(GalleryMusicSlot.StateType.Play);
        }
    }

    public override void OnDisabled()
    {
        base.OnDisabled();
        // Slots made after this show Play, even for a piece that is still heard.
        playingBGMTableID = 0;
    }
}

public sealed class GalleryMusicSlot : UIBaseCtrl
{
    /// <summary>Named after the button that is shown.</summary>
    public enum StateType
    {
        /// <summary>
        /// The values are indexes into stateBtn, so the order here must match the order of the
        /// buttons there.
        /// </summary>
        Play,
        Stop,
    }

    /// <summary>By <see cref="StateType"/>.</summary>
    public Button[] stateBtn;
    public Label titleLabel;

    UTable_GalleryBGM bgmTable = new();
    GalleryBookMusicCtrl? galleryBookMusicCtrl;

    public StateType currentStateType { get; private set; }

    public void MakeSlot(UTable_GalleryBGM row, GalleryBookMusicCtrl tab)
    {
        bgmTable = row;
        galleryBookMusicCtrl = tab;
        row.UpdateTitle(titleLabel);
        UpdateState(tab.playingBGMTableID == row.id ? StateType.Stop : StateType.Play);
        foreach (var button in stateBtn)
            button.Clicked.Set(() => tab.OnBtnSelectBtn(this));
    }

    public void UpdateState(StateType type)
    {
        currentStateType = type;
        foreach (var (i, button) in stateBtn.Index())
            button.Object.SetActive(i == (int)type);
    }

    public void PlayBGM()
    {
        // Read before anything changes, since it decides all three steps. For row 7, the first
        // press starts the piece, stores 7 and shows Stop; the second stops it, stores 0 and shows
        // Play.
        var starts = currentStateType == StateType.Play;
        if (starts)
            ABGMModuleComponent.instance?.OnPlayBGM(bgmTable.bgm_file, isLoop: true, isImmedPlay: false);
        else
            ABGMModuleComponent.instance?.OnStopBGM(isImmedStop: true);
        galleryBookMusicCtrl?.playingBGMTableID = starts ? bgmTable.id : 0;
        UpdateState(starts ? StateType.Stop : StateType.Play);
    }
}
