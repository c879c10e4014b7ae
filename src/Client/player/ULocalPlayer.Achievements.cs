using Kestrin.Data;

namespace Kestrin.Client;

/// <summary>Achievements, and the rewards of the hero book.</summary>
public sealed partial class ULocalPlayer
{
    /// <summary>The condition type of tutorials about missions.</summary>
    const int MissionTutorial = 1;

    /// <summary>Categories of heroes whose reward in the hero book is ready.</summary>
    readonly List<int> achieveHeroBookUnitCategoryIDList = [];

    public bool isNoticeAchieveHeroBook,
        isNoticeCollectHeroBook;

    public void WebClientMode_AchieveList(List<_ACHIEVE_INFO>? list, int point)
    {
        if (list == null)
            return;
        achieveManager.Load(
            list,
            point,
            isTutorialRunning && TutorialOf(currentTutorialID)?.tutorial_condition_type == MissionTutorial
        );
        MakeClientAchieveList();
    }

    public void WebClientMode_RegionRaidAchieveList(List<_ACHIEVE_INFO>? list)
    {
        achieveManager.LoadRegionRaid(list);
        MakeClientAchieveListFromAchieveIDList(achieveManager.regionRaidAchieveIDs);
    }

    /// <summary>Finds the achievements that the client has to count itself.</summary>
    public void MakeClientAchieveList() => MakeClientAchieveListFromAchieveIDList(achieveManager.allAchieveIDs);

    public void MakeClientAchieveListFromAchieveIDList(List<int> inAchieveIDList) =>
        inAchieveIDList.ForEach(achieveManager.UpdateClientCheck);

    public void SetAchieveHeroBookUnitCategoryIDList(List<int> categories)
    {
        achieveHeroBookUnitCategoryIDList.Clear();
        AddHeroBookCategories(categories);
    }

    public void AddAchieveHeroBookUnitCategoryIDList(List<int> categories) =>
        isNoticeAchieveHeroBook |= AddHeroBookCategories(categories);

    public void RemoveAchieveHeroBookUnitCategoryIDList(List<int> categories) =>
        achieveHeroBookUnitCategoryIDList.RemoveAll(categories.Contains);

    public List<int> GetAchieveHeroBookUnitCategoryIDList() => achieveHeroBookUnitCategoryIDList;

    public bool IsHeroBookNoticeHero() => achieveHeroBookUnitCategoryIDList.Count > 0;

    public bool HasAchieveHeroBookUnitReward(int category) => achieveHeroBookUnitCategoryIDList.Contains(category);

    /// <summary>Whether a reward is ready for a hero of this realm who is in the game already.</summary>
    public bool CheckAchieveHeroCounty(int country) =>
        achieveHeroBookUnitCategoryIDList.Any(category =>
            HeroOf(category) is { } hero && hero.unit_group == country && !IsLockUnitTableData(hero.id)
        );

    /// <summary>Heroes without a realm are not in the book.</summary>
    bool AddHeroBookCategories(List<int> categories)
    {
        var before = achieveHeroBookUnitCategoryIDList.Count;
        foreach (var category in categories)
            if (!HasAchieveHeroBookUnitReward(category) && HeroOf(category) is { unit_group: not 0 })
                achieveHeroBookUnitCategoryIDList.Add(category);
        return achieveHeroBookUnitCategoryIDList.Count > before;
    }

    static UTable_Unit? HeroOf(int category) =>
        category == 0 ? null : Tables.GetUnitTableList().Find(row => row.max_level_category_id == category);
}
