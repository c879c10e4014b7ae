/*
 * Shows what the current hero wears of the kind on show, orbs or emblems. MakeEquipInfo is the
 * full refresh: UpdateEquipInfo reads the hero from Gear and fills the slots and values, then
 * ShowSets counts the sets. MakeEquipSlot leaves the worn slots in EquipItemList, which ShowSets
 * reads, so that order must stay. SetPanel below draws a single set, and a press on a slot opens a
 * popup through popups.
 */
using System.Numerics;
using Kestrin.Client.Battle;
using Kestrin.Client.Units;
using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Client.Orbs;

/// <summary>The inventory's left half: the hero's ring of four items, its values and its sets.</summary>
public sealed class EquipCtrl : UIBaseCtrl
{
    /// <summary>
    /// The fewest items of one category that give a bonus.
    /// </summary>
    const int SmallSet = 2;

    public Popup.MainCtrl popups;
    public Label heroLabel;
    public GearRing ring;

    /// <summary>Behind the orbs while there are any.</summary>
    public SceneObject orbRingCircle;
    public SceneObject[] emblemLock;

    /// <summary>Health, attack, defence and critical chance: in all, and what the items add.</summary>
    public Label[] totalLabels,
        bonusLabels;

    /// <summary>Two panels for sets of two; a set of four takes the room of both.</summary>
    public SceneObject[] setLock,
        set2Root;
    public SetPanel[] setUnLock;
    public SetPanel set4Root;
    public Vector3 heroStatPosition = new(-420, -45, 0);

    public UNetworkUnitData? UnitInfoData { get; private set; }
    public List<OrbEquipSlotSpec> EquipItemList { get; } = [];

    /// <summary>The item that was just put on and has yet to flash; 0 for none.</summary>
    public long EquipEffectNo { get; set; }

    /// <summary>
    /// UpdateEquipInfo alone leaves the set panels as they were.
    /// </summary>
    public void MakeEquipInfo()
    {
        UpdateEquipInfo();
        ShowSets();
    }

    public void UpdateEquipInfo()
    {
        UnitInfoData = Gear.Hero;
        // Without a hero the labels and slots keep what they showed.
        if (UnitInfoData is not { } hero)
            return;
        UGameStatices.SetUnitName(hero.unitTableID, heroLabel);
        MakeEquipSlot(hero);
        SetUnitStat(hero);
        SetPlusOrbStat(hero);
    }

    void MakeEquipSlot(UNetworkUnitData hero)
    {
        var isOrb = Gear.Kind == EEquipItemType.Orb;
        var worn = isOrb ? hero.EquipOrb : hero.EquipEmblem;
        // The ring is filled first, because IsEmpty, the slots and the set circles are read from
        // it below.
        ring.Show(worn);
        orbRingCircle.SetActive(isOrb && !ring.IsEmpty);
        // Orbs have all four places open, while for emblems the hero's table entry and ultimate
        // grade decide. With 2 open, the padlocks 0 and 1 are hidden and the later ones show.
        var open = isOrb ? Gear.SlotsPerKind : OrbRules.OpenEmblemSlots(Tables, hero.unitTableID, hero.ultimateGrade);
        foreach (var (i, padlock) in emblemLock.Index())
            padlock.SetActive(i >= open);
        EquipItemList.Clear();
        // Goes through the player's items and looks up the place of each in the hero's array; -1
        // means that this hero doesn't wear it in the kind on show. The list therefore follows the
        // order of the player's items, not that of the ring, and empty places are left out.
        foreach (var place in Player.netPlayerData.orbDatas.Keys.Select(number => Array.IndexOf(worn, number)).Where(i => i >= 0))
        {
            var slot = ring.slots[place];
            EquipItemList.Add(slot);
            slot.selectBtnBody?.Clicked.Set(() => OnBtnEquipSlot(slot));
            slot.SetSetEffect(ring.setCircles[place].ActiveSelf);
            // The tutorial points at worn orbs by these names.
            if (isOrb)
                slot.Object.Name = $"equipOrb{place + 1}";
            // The number is cleared once a slot reports that it played the flash, so the next
            // refresh doesn't repeat it.
            if (slot.EquipAnimationPlay(EquipEffectNo))
                EquipEffectNo = 0;
        }
    }

    void SetUnitStat(UNetworkUnitData hero)
    {
        var values = HeroValues.Of(hero);
        // Values and labels are paired by position, so this order must match that of the labels in
        // the scene. The same holds for the bonuses below.
        foreach (var (label, value) in totalLabels.Zip([values.Health, values.Attack, values.Defence, values.Critical]))
            label.Text = $"{value}";
    }

    void SetPlusOrbStat(UNetworkUnitData hero)
    {
        var items = new UOrbStatData(hero, Player.GetCurrentNetWorkTypeInOrbDatas());
        HeroValue[] added =
        [
            new(0, MathF.Round(items.final_Add_HP)),
            new(0, MathF.Round(items.final_Add_Attack)),
            new(0, MathF.Round(items.final_Add_Defence)),
            new(0, items.final_Add_CritPercent, IsPercent: true),
        ];
        foreach (var (label, value) in bonusLabels.Zip(added))
            label.Text = value.Bonus > 0 ? Palette.Gain.Paint($"(+{value})") : "";
    }

    void ShowSets()
    {
        // Groups the worn items by set and drops groups of one. Two pairs give two entries, three
        // of a kind and a single give one entry of 3, and four of a kind give one entry of 4.
        var sets = EquipItemList.CountBy(slot => slot.LocalData?.set_category ?? 0).Where(set => set.Value >= SmallSet).ToList();
        // True for exactly one entry with all four items, which takes the large panel in place of
        // the two small ones.
        var isFull = sets is [{ Value: Gear.SlotsPerKind }];
        set4Root.Object.SetActive(isFull);
        if (isFull)
            set4Root.Show(sets[0].Key, Gear.SlotsPerKind);
        foreach (var (i, panel) in setUnLock.Index())
        {
            set2Root[i].SetActive(!isFull);
            // With one set, panel 0 shows it and panel 1 shows its lock.
            setLock[i].SetActive(i >= sets.Count);
            panel.Object.SetActive(i < sets.Count);
            if (i < sets.Count)
                panel.Show(sets[i].Key, SmallSet);
        }
    }

    public void OnBtnEquipSlot(OrbAndEmblemSlotBase slot) => popups.OpenWindow(Popup.MainCtrl.POPUP_TYPE.Clear, slot);

    public void OnBtnDetail()
    {
        if (UnitInfoData is { } hero)
            SetHeroStatPopup(heroStatPosition, hero);
    }

    public override void OnDisabled()
    {
        // Nothing of this hero is carried over to the next opening, not even a flash that hasn't
        // been played.
        UnitInfoData = null;
        EquipItemList.Clear();
        EquipEffectNo = 0;
    }
}

/// <summary>A set that the hero wears, with its bonus.</summary>
public sealed class SetPanel : Component
{
    public Sprite iconSprite;
    public Label nameLabel,
        countLabel,
        valueLabel;

    public void Show(int category, int pieces)
    {
        // An unknown category leaves the panel's texts and icon untouched.
        if (Tables.GetOrbSetTable(category) is not { } set)
            return;
        SetOrbSetName(category, pieces);
        SetOrbSetPoint(set, pieces);
        SetOrbSetIcon(set);
    }

    void SetOrbSetName(int category, int pieces)
    {
        // The name isn't in the set's own row: it comes from the first row of the other table with
        // this category, or from text number 0 if there is none.
        var entry = Tables.GetOrbEnterTableLIst().Find(row => row.set_category == category);
        nameLabel.Text = Tables.GetGameStringTableText(entry?.ui_string ?? 0);
        countLabel.Text = string.Format(Tables.GetGameStringTableText(TextKey.Orb_Set_Effect), pieces);
    }

    /// <summary>
    /// Exactly 4 pieces give the value for four, any other count the value for two.
    /// </summary>
    void SetOrbSetPoint(UTable_OrbSetTable set, int pieces) => valueLabel.Text = Gear.SetBonus(set, pieces);

    void SetOrbSetIcon(UTable_OrbSetTable set) => Tables.GetGameImgTable(set.icon_id)?.SettingSpriteImg(iconSprite);
}
