/*
 * Marks the realm icons whose nation has a buff running, and opens the list of those buffs when a
 * mark is pressed. MakeContents brings the marks up to date: it clears the old ones first, because
 * MakeList only adds.
 */
using System.Numerics;
using Kestrin.Client.WorldMap.Popup;
using Kestrin.Engine;
using static Kestrin.Client.WorldMap.MapParts;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Client.WorldMap;

/// <summary>Marks the realms that have a buff at the moment.</summary>
public sealed class RegionBuffCtrl : UIBaseCtrl
{
    /// <summary>A panel with a button in it.</summary>
    public SceneObject preRegionBuff;
    public Vector3 regionBuffPosition = new(-150, -40, 0);

    readonly List<Panel> regionBuffList = [];

    public void MakeContents()
    {
        ClearList();
        MakeList();
    }

    public void ClearList() => regionBuffList.DestroyCells();

    public void MakeList()
    {
        // The buff is asked for by the table's group plus one, so a row with group 0 asks for
        // realm 1. An icon whose themaGroupID has no row gets no mark.
        foreach (var icon in Realms.LayerIcons)
            if (
                Tables.GetStageDifficultyGroupTable(icon.themaGroupID) is { } row
                && Player.IsBuffNationEnable((ERealmType)(row.group + 1))
            )
                regionBuffList.AddSlot(icon.plateRoot, preRegionBuff, "regionBuff").Transform.LocalPosition = regionBuffPosition;
        RefreshIcon();
    }

    public void RefreshIcon()
    {
        foreach (var mark in regionBuffList)
            mark.Below<Button>(inactive: true)?.Clicked.Set(OnBtnRegionRaidBuffPopup);
    }

    public void UpdatePanelDepth(int depth) => regionBuffList.ForEach(mark => mark.Depth = depth);

    public void OnBtnRegionRaidBuffPopup() => Popups.OpenWindow(POPUP_TYPE.RegionRaidBuff);
}
