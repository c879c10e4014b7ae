using System.Numerics;
using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Client.Orbs;

/// <summary>A row or a tile of the inventory.</summary>
public sealed class OrbSlotSpec : OrbAndEmblemSlotBase
{
    public override void MakeSlot(_ORB_INFO record)
    {
        base.MakeSlot(record);
        SetSelectMark(false);
    }
}

/// <summary>An item that a hero wears.</summary>
public sealed class OrbEquipSlotSpec : OrbAndEmblemSlotBase
{
    const string EquipClip = "UI_Animation_Orb (Change)";

    /// <summary>Marks an orb that belongs to a set.</summary>
    public SceneObject? setEffectRoot;

    /// <summary>Flashes when the item has just been put on.</summary>
    public ClipPlayer? lightEffectRoot;

    public override void Refresh()
    {
        base.Refresh();
        setEffectRoot?.SetActive(false);
        // Tutorials find worn items by this name.
        Object.Name = "(Pre)EquipOrbSlotSpec";
    }

    /// <summary>Flashes if this is the item that was put on last. True when it was, so that the caller forgets the number.</summary>
    public bool EquipAnimationPlay(long equipEffectNo)
    {
        if (equipEffectNo != ServerData.OrbNo)
            return false;
        lightEffectRoot?.Replay(EquipClip);
        return true;
    }

    /// <summary>The mark turns with the orb's slot. Emblems have none.</summary>
    public void SetSetEffect(bool isShown)
    {
        if (itemType != EEquipItemType.Orb || setEffectRoot == null || LocalData == null)
            return;
        setEffectRoot.SetActive(isShown);
        setEffectRoot.Transform.LocalAngles = new Vector3(0, 0, -90 * (LocalData.slot - 1));
    }
}

/// <summary>A compact view of an emblem.</summary>
public sealed class EmblemSlotSpec : OrbAndEmblemSlotBase
{
    public SceneObject selectMark;

    public override void SetItemType() => itemType = EEquipItemType.Emblem;

    public override void SetSelectMark(bool isOn) => selectMark.SetActive(isOn);
}

/// <summary>An option that a change may bring, with the range of its value.</summary>
public sealed class OptionChangeItem : UIBaseCtrl
{
    public Sprite iconSprite;
    public Label descLabel;

    public void RefreshItem(int ability, int iconID, int textID, float least, float most)
    {
        iconSprite.SpriteName = "";
        Tables.GetGameImgTable(iconID)?.SettingSpriteImg(iconSprite);
        descLabel.Text = $"{Tables.GetGameStringTableText(textID)} {UTable_OrbTable.ValueText(ability, least)}";
        if (most != least)
            descLabel.Text += $" ~ {UTable_OrbTable.ValueText(ability, most)}";
    }
}
