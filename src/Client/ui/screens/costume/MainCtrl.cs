/*
 * Runs the entry screen of the costumes, from theme to hero to shop. SetUp builds the effects,
 * waits for the shop's answer and then lets the tabs be made, which selects one of them. Selecting
 * a tab writes its theme id into the lobby menu data, and the hero list reads it back from there
 * to choose its rows. Pressing a hero leaves its link id in the same data and moves on to the shop
 * scene.
 */
using System.Collections;
using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Client.Costume.Main;

/// <summary>The way into the costumes: their themes, and the heroes who have a costume in each.</summary>
public sealed class MainCtrl : CostumeScreenCtrl
{
    public SceneObject effectRoot;
    public SceneObject[] preEffect = [];
    public GroupCtrl groupCtrl;

    readonly List<SceneObject> effectList = [];

    protected internal override int TitleKey => TextKey.Costumes;

    public ShopGoodsRes? GetShopGoodsRes() => ShopGoodsRes;

    protected override IEnumerator SetUp()
    {
        GetLobbyMenuData().CurrentTargetUnitUID = 0;
        groupCtrl.Init();
        // Clearing first keeps a repeated set-up from laying a second set of effects over the
        // first.
        RemoveEffects();
        foreach (var template in preEffect)
            effectList.Add(UGameStatices.AddWidgetChild(effectRoot, template));
        // The tabs must wait for this answer, because MakeContents selects a tab at once and the
        // hero list is then ordered by the limited offers in it. After a failed request the goods
        // are null, no hero counts as limited, and the order falls back to the link id.
        yield return RequestStoreInfo();
        groupCtrl.MakeContents();
    }

    void RemoveEffects()
    {
        effectList.ForEach(effect => World.Destroy(effect));
        effectList.Clear();
    }

    /// <summary>
    /// The base call drops the shop's answer, so GetShopGoodsRes gives null until a later request
    /// succeeds.
    /// </summary>
    public override void OnDisabled()
    {
        base.OnDisabled();
        RemoveEffects();
    }
}

/// <summary>The themes' tabs. The chosen one is remembered between visits, and gives the screen its picture.</summary>
public sealed class GroupCtrl : UIBaseCtrl
{
    public SceneObject preGroupSlot;
    public ScrollView scrollView;
    public Grid grid;
    public TextureWidget bgTexture;
    public UnitListCtrl unitListCtrl;

    readonly List<GroupSlot> groupSlotList = [];

    public void Init() => bgTexture.Picture = null;

    public void MakeContents()
    {
        MakeSlots();
        // Goes through the tab's own press, so mark, background and heroes are set as if the
        // player had chosen it. A remembered id that matches no row falls back to the first tab;
        // with no rows at all, nothing is selected and the hero list isn't built.
        var remembered = groupSlotList.Find(slot =>
            slot.CostumeGroupTable.costume_group_id == GetLobbyMenuData().SelectCostumeGroupID
        );
        (remembered ?? groupSlotList.FirstOrDefault())?.OnBtnSelect();
    }

    public void MakeSlots()
    {
        groupSlotList.DestroyCells();
        // The order comes from costume_group_number, not from the id, and the cell's name carries
        // its place from 0: the third tab is "002". The fallback in MakeContents is therefore the
        // theme with the lowest number.
        foreach (var (index, row) in Tables.GetCostumeGroupTableList().OrderBy(row => row.costume_group_number).Index())
        {
            var slot = groupSlotList.AddCell(grid.Object, preGroupSlot);
            slot.MakeSlot(row, this);
            slot.Object.Name = $"{index:000}";
        }
        grid.Reposition();
        scrollView.ResetPosition();
    }

    public void DeactivateSelectMarks() => groupSlotList.ForEach(slot => slot.SetSelectMark(false));

    /// <summary>
    /// An id without a row keeps the picture of the theme before it.
    /// </summary>
    public void SetBg(int imageId)
    {
        if (Tables.GetGameImgTable(imageId) is { } image)
            bgTexture.Picture = image.GetImgTexture();
    }

    public override void OnDisabled() => groupSlotList.DestroyCells();
}

/// <summary>A theme's tab.</summary>
public sealed class GroupSlot : UIBaseCtrl
{
    public SceneObject selectMark;
    public Sprite iconSprite;
    public Label nameLabel;

    GroupCtrl? groupCtrl;

    public UTable_CostumeGroup CostumeGroupTable { get; private set; } = new();

    public void MakeSlot(UTable_CostumeGroup row, GroupCtrl groups)
    {
        CostumeGroupTable = row;
        groupCtrl = groups;
        SetSelectMark(false);
        UGameStatices.SetImage(row.costume_group_icon_id, iconSprite);
        nameLabel.Text = Tables.GetGameStringTableText(row.costume_group_string_id);
    }

    public void OnBtnSelect()
    {
        // Must come before MakeSlotList, which takes the theme from the lobby menu data and not
        // from this tab.
        GetLobbyMenuData().SelectCostumeGroupID = CostumeGroupTable.costume_group_id;
        groupCtrl?.DeactivateSelectMarks();
        groupCtrl?.SetBg(CostumeGroupTable.background_img_id);
        groupCtrl?.unitListCtrl.MakeSlotList();
        // Comes after DeactivateSelectMarks, which clears this tab's mark along with the others.
        SetSelectMark(true);
    }

    public void SetSelectMark(bool isSelected) => selectMark.SetActive(isSelected);
}

/// <summary>The heroes of the chosen theme; those with a limited offer come first.</summary>
public sealed class UnitListCtrl : UIBaseCtrl
{
    public MainCtrl mainCtrl;
    public SceneObject preUnitSlot;
    public ScrollView scrollview;
    public Grid grid;

    readonly List<UnitSlot> slots = [];

    public void MakeSlotList()
    {
        var group = GetLobbyMenuData().SelectCostumeGroupID;
        // Keeps the heroes who are switched on for the shop, aren't locked and have at least one
        // costume in the theme. The limited test then looks at the hero's whole wardrobe, so an
        // offer from another theme also moves the hero to the front. Ties are settled by link id.
        var links = Tables
            .GetCostumeLinkTableList()
            .Where(link => link.shopview_onoff && !Player.IsLockUnitTableData(link.unit_id))
            .Where(link => Wardrobe.CostumesOf(link).Any(costume => costume.costume_group_id == group))
            .OrderByDescending(link => Wardrobe.HasLimitedCostume(link, mainCtrl.GetShopGoodsRes()))
            .ThenBy(link => link.id)
            .ToList();
        // The present cells are handed to the pool instead of being destroyed first, so MakeSlot
        // has to set both the on and the off state of what a cell shows.
        foreach (var (index, slot) in WidgetPool.Take(slots, links.Count, grid.Object, preUnitSlot).Index())
        {
            slot.MakeSlot(links[index], mainCtrl);
            slot.Object.Name = $"{index + 1:0000}";
        }
        grid.Reposition();
        scrollview.ResetPosition();
    }

    public override void OnDisabled() => slots.DestroyCells();
}

/// <summary>A hero with costumes; covered while the player has it in no form. A press opens the shop on it.</summary>
public sealed class UnitSlot : UIBaseCtrl
{
    public SceneObject limitedBadgeObj,
        coverObj;
    public TextureWidget thumbnailTexture;
    public Label nameLabel;

    bool hasLimitedCostume;

    public UTable_CostumeLink CostumeLinkTable { get; private set; } = new();

    public bool HasLimitedCostume() => hasLimitedCostume;

    public void MakeSlot(UTable_CostumeLink row, MainCtrl mainCtrl)
    {
        var unit = Tables.GetUnitTable(row.unit_id);
        // Has to be set before ReDrawRunningPlayerResource, which finds the hero through it. If
        // the unit has no row, the cell gets no picture, an empty name and no cover.
        CostumeLinkTable = row;
        hasLimitedCostume = Wardrobe.HasLimitedCostume(row, mainCtrl.GetShopGoodsRes());
        thumbnailTexture.Picture = unit?.GetUnitIconTexture();
        nameLabel.Text = unit?.GetUnitName() ?? "";
        limitedBadgeObj.SetActive(hasLimitedCostume);
        ReDrawRunningPlayerResource();
    }

    /// <summary>A letter may have brought the hero.</summary>
    public override void ReDrawRunningPlayerResource() =>
        coverObj.SetActive(
            Tables.GetUnitTable(CostumeLinkTable.unit_id) is { } unit && !Wardrobe.Wearers(unit.unit_category_ID).Any()
        );

    public void OnBtnSelect()
    {
        GetLobbyMenuData().SelectCostumeLinkTableID = CostumeLinkTable.id;
        Menus.GoTo(SceneName.CostumeShop, backTo: SceneName.CostumeMain);
    }
}
