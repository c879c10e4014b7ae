/*
 * Sets up the costume screen and passes the chosen cell and the state of the light on to its
 * panels. SetUp readies the panels, waits for the store's answer and only then hands a hero to the
 * list. SelectCostume keeps the figure and the list on the same cell, and SetLightOnOff keeps the
 * background objects in step with the colours of both panels.
 */
using System.Collections;
using Kestrin.Engine;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Client.Costume.Shop;

/// <summary>The costumes of one hero, to try on, buy and wear: for a hero that the player owns, or for a kind of hero.</summary>
public sealed partial class MainCtrl : CostumeScreenCtrl
{
    public SceneObject lightOnObj,
        lightOffObj,
        lightOnBGObj,
        lightOffBGObj;
    public UnitCtrl unitCtrl;
    public CrystalCtrl crystalCtrl;
    public CostumeListCtrl costumeListCtrl;
    public PopupCtrl popupCtrl;

    public bool IsLightOn { get; private set; } = true;
    public bool HasUnitForCostume { get; private set; }

    protected internal override int TitleKey =>
        GetLobbyMenuData().CurrentTargetUnitUID != 0 ? TextKey.Costume_Management : TextKey.Costumes;

    protected override IEnumerator SetUp()
    {
        unitCtrl.Init();
        crystalCtrl.Init();
        costumeListCtrl.InitComponent();
        popupCtrl.CloseAllWindow();
        SetLightOnOff(true);
        yield return RequestStoreInfo();

        var data = GetLobbyMenuData();
        var link = data.SelectCostumeLinkTableID;
        // An owned hero is taken first. When none is found, the costume link's unit_id gives a
        // made-up record, so that costumes can be tried on without the hero. With neither, the
        // list is not filled.
        var hero =
            Player.netPlayerData.FindUnitData(data.CurrentTargetUnitUID)
            ?? (Tables.GetCostumeLinkTable(link) is { } row ? new UNetworkUnitData(0, row.unit_id, 1, 0, 0) : null);
        SetHasUnitForCostume(link);
        if (hero != null)
            costumeListCtrl.MakeContent(hero, link);
    }

    /// <summary>
    /// True when at least one wearer is found in the link's unit category; a link ID without a row
    /// gives false.
    /// </summary>
    public void SetHasUnitForCostume(int linkID) =>
        HasUnitForCostume = Tables.GetCostumeLinkTable(linkID) is { } link && Wardrobe.Wearers(link.unit_category_id).Any();

    public void SelectCostume(CostumeSlot slot)
    {
        unitCtrl.MakeContent(slot);
        costumeListCtrl.UpdateSelectSlot(slot);
    }

    public void OnBtnLightOnOff() => SetLightOnOff(!IsLightOn);

    public void SetLightOnOff(bool isOn)
    {
        IsLightOn = isOn;
        unitCtrl.SetColor(isOn);
        crystalCtrl.SetColor(isOn);
        lightOnObj.SetActive(isOn);
        lightOnBGObj.SetActive(isOn);
        lightOffObj.SetActive(!isOn);
        lightOffBGObj.SetActive(!isOn);
    }

    public void OnBtnBack() => TopBar?.OnBtnBack();

    public override void OnDisabled()
    {
        base.OnDisabled();
        // Only the values go back here. The light objects and colours are switched in
        // SetLightOnOff, which SetUp calls.
        IsLightOn = true;
        HasUnitForCostume = false;
        selectedCostumeSlot = null;
    }
}
