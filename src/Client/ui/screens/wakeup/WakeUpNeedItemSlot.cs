using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Client.WakeUp;

/// <summary>A material of the next step, with how many the player has and needs.</summary>
public class WakeUpNeedConfirmSlot : UIBaseCtrl
{
    public Label haveCountLabel;
    public Sprite itemSprite;

    public WakeUpNeectItemData Itemdata { get; protected set; }

    protected int Owned => Player.playerWallet.GetUltimateMaterialCount((EMaterial)Itemdata.ItemID);

    public void MakeSlot(WakeUpNeectItemData material)
    {
        Itemdata = material;
        SetHaveCount();
        SetItemSprite();
    }

    void SetItemSprite() => Tables.GetItemTable(Itemdata.ItemID)?.SetItemIcon(itemSprite);

    protected virtual void SetHaveCount()
    {
        haveCountLabel.Text = $"{Owned}/{Itemdata.NeedCount}";
        haveCountLabel.Color = IsFull() ? Palette.Parchment : Palette.Loss;
    }

    /// <summary>An empty place lacks nothing.</summary>
    public bool IsFull() => Itemdata.ItemID == 0 || Owned >= Itemdata.NeedCount;
}

/// <summary>A material's place on the stage: a footlight that shines when there is enough.</summary>
public sealed class WakeUpNeedItemSlot : WakeUpNeedConfirmSlot
{
    public SceneObject plusMark,
        filledRoot,
        beam;

    /// <summary>Its button lies under the filled root, so an empty place ignores clicks.</summary>
    public ToolTipSender toolTipSender;

    public void MakeSlot(WakeUpNeectItemData material, int tipPlace)
    {
        MakeSlot(material);
        toolTipSender.toolTipID = material.ItemID;
        toolTipSender.tablePositionID = tipPlace;
        ShowFilled(true);
    }

    public void MakeEmptySlot()
    {
        Itemdata = default;
        haveCountLabel.Text = "";
        ShowFilled(false);
    }

    void ShowFilled(bool isFilled)
    {
        plusMark.SetActive(!isFilled);
        filledRoot.SetActive(isFilled);
        beam.SetActive(isFilled && IsFull());
    }

    protected override void SetHaveCount() =>
        haveCountLabel.Text = $"{(IsFull() ? $"{Owned}" : Palette.Loss.Paint($"{Owned}"))}/{Itemdata.NeedCount}";
}
