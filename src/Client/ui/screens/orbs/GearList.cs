using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Client.Orbs;

/// <summary>Items as tiles or as rows, whichever the player has chosen last. Both views are pools of a few cells.</summary>
public abstract class GearList : UIBaseCtrl
{
    public SceneObject preListSlot,
        preThumbnailSlot;
    public SceneObject listRoot,
        thumbnailRoot;
    public UICustomWrapContent listWrapContent,
        thumbnailWrapContent;

    /// <summary>Only the button that leads to the other view shows.</summary>
    public SceneObject thumbnailBtn,
        listBtn;
    public SceneObject emptyNote;

    public static MainCtrl.VIEW_TYPE SavedView => (MainCtrl.VIEW_TYPE)UClientGameDataUtil.clientData.orbAndEmblemViewType;

    protected abstract IReadOnlyList<UNetworkOrbData> Items { get; }

    UICustomWrapContent Shown => listRoot.ActiveSelf ? listWrapContent : thumbnailWrapContent;

    /// <summary>Marks a cell that has just been filled.</summary>
    protected abstract void Mark(OrbAndEmblemSlotBase slot);

    protected abstract void Choose(OrbAndEmblemSlotBase slot);

    /// <summary>Shows a view and remembers it.</summary>
    public void SetRoot(MainCtrl.VIEW_TYPE view)
    {
        var isList = view == MainCtrl.VIEW_TYPE.List;
        listRoot.SetActive(isList);
        thumbnailRoot.SetActive(!isList);
        listBtn.SetActive(!isList);
        thumbnailBtn.SetActive(isList);
        UClientGameDataUtil.clientData.orbAndEmblemViewType = (int)view;
        UClientGameDataUtil.SaveClientData();
        MakeSlot();
    }

    /// <summary>Makes the pool of the view that shows, unless it is there.</summary>
    public void MakeSlot()
    {
        if (Shown.Pool.Count == 0)
        {
            foreach (var cell in Shown.MakeChildren(listRoot.ActiveSelf ? preListSlot : preThumbnailSlot, Fill) ?? [])
                if (cell.Object.Get<OrbAndEmblemSlotBase>() is { } slot)
                    slot.selectBtnBody?.Clicked.Set(() => Choose(slot));
            // The tutorial points at the first tile.
            if (thumbnailWrapContent.Pool is [var first, ..])
                first.Object.Name = "0001thumnail";
        }
        Reposition();
    }

    /// <summary>Back to the top of the list.</summary>
    public void Reposition()
    {
        Shown.MaxIndex = Items.Count;
        Shown.ResetPosition();
        Shown.WrapContent();
        emptyNote.SetActive(Items.Count == 0);
    }

    /// <summary>Fills the cells anew where they are.</summary>
    public void UpdateSlot()
    {
        if (Shown.MaxIndex == Items.Count)
            Shown.UpdateChildren();
        else
            Shown.SetCount(Items.Count);
        emptyNote.SetActive(Items.Count == 0);
    }

    void Fill(SceneObject cell, int place, int index)
    {
        if (index < 0 || index >= Items.Count || cell.Get<OrbAndEmblemSlotBase>() is not { } slot)
            return;
        slot.MakeSlot(Items[index].Record);
        Mark(slot);
    }

    public override void OnDisabled()
    {
        listWrapContent.RemoveChildren();
        thumbnailWrapContent.RemoveChildren();
    }
}
