/*
 * Sets marks on the ScrollHero found by its number, not on a cell, so they hold while the hero is
 * scrolled out of sight. List builds new ScrollHero objects, so marks have to be set after it.
 */
namespace Kestrin.Client.Units;

/// <summary>What screens mark the listed heroes with. A hero that isn't listed is passed over.</summary>
public sealed partial class UIScrollUnitManage
{
    /// <summary>
    /// Searches heroes and not shown, so one that the filter hides is found too.
    /// </summary>
    public ScrollHero? FindScrollItem(long unitNo) => heroes.Find(hero => hero.scrollUnitNO == unitNo);

    public void SetUnitLockMark(long unitNo, bool isActive) =>
        FindScrollItem(unitNo)?.SetDiableMark(isActive, EDisableMarkType.Lock);

    public void SetTeamSettingMark(long unitNo, bool isActive) =>
        FindScrollItem(unitNo)?.SetDiableMark(isActive, EDisableMarkType.TeamSetting);

    public void SetExploreSettingMark(long unitNo, bool isActive) =>
        FindScrollItem(unitNo)?.SetDiableMark(isActive, EDisableMarkType.Explore);

    public void SetSelectMaterialUnitMark(long unitNo, int count, bool isActive) =>
        FindScrollItem(unitNo)?.SetMaterialCountMark(isActive, count);

    /// <summary>Hides all padlocks.</summary>
    public void HideLockMark() => heroes.ForEach(hero => hero.SetUnitLockMark(false));
}
