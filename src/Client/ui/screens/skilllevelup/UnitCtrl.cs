using Kestrin.Client.Growth;
using Kestrin.Client.Units;
using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Client.SkillLevelUp;

/// <summary>The strip of heroes that can train the target's skills, and the slots for the chosen ones.</summary>
public sealed class UnitCtrl : UIBaseCtrl
{
    public MainCtrl mainCtrl;
    public MaterialPicker materials;
    public UICustomWrapContent cells;
    public SceneObject preUnitSlot;

    /// <summary>Shown when there is no candidate.</summary>
    public SceneObject noUnitRoot;

    /// <summary>In the order in which they are shown.</summary>
    List<ScrollHero> unitSlotList = [];

    static bool IsTutorial => Player.currentTutorialID == (int)TUTORIAL_ID.SkillLevelUp;

    public override void OnCreated() => materials.Changed = mainCtrl.UpdateCost;

    /// <summary>Units that are only material come first; during the tutorial, its hero does.</summary>
    public void MakeUnitList()
    {
        var target = Tables.GetUnitTable(mainCtrl.UnitData.unitTableID);
        var candidates = Player
            .netPlayerData.unitDatas.Values.Where(hero => hero.unitNo != mainCtrl.UnitData.unitNo)
            .Where(hero =>
                target != null && Tables.GetUnitTable(hero.unitTableID) is { } row && GrowthRules.IsSkillMaterial(row, target)
            )
            .Select(hero => new ScrollHero(hero));
        unitSlotList = IsTutorial
            ? TutorialOrder.Sort([.. candidates], Player.currentTutorialID)
            : [.. candidates.OrderByDescending(hero => hero.Row?.ExclusiveType)];
        unitSlotList.ForEach(hero => hero.MarkUse());
        cells.MakeChildren(preUnitSlot, Fill, unitSlotList.Count);
        cells.ResetPosition();
        noUnitRoot.SetActive(unitSlotList.Count == 0);
    }

    /// <summary>Tutorials and scripts find a cell by its name.</summary>
    void Fill(SceneObject cell, int place, int number)
    {
        if (number < 0 || number >= unitSlotList.Count)
            return;
        cell.Name = IsTutorial ? $"skill{number}" : $"{number:0000}";
        cell.Get<UIScrollUnitItem>()?.SetScrollUnitItem(unitSlotList[number], materials.Toggle, null);
    }

    /// <summary>Shows as many empty slots as the chosen skill's next level needs.</summary>
    public void MakeMaterialList() =>
        materials.Begin(
            unitNo => unitSlotList.Find(hero => hero.scrollUnitNO == unitNo),
            CalculateRequireCount(mainCtrl.UnitData.unitTableID, mainCtrl.Skill.Level)
        );

    /// <summary>How many heroes training a skill of this level takes.</summary>
    public static int CalculateRequireCount(int unitTableID, int skillLevel) =>
        HeroSkill.StepFrom(unitTableID, skillLevel)?.require_count ?? 0;

    /// <summary>In the order of the slots.</summary>
    public List<long> GetMaterialUnitNo() => materials.Chosen;

    public bool IsRegisteredAllMaterial() => materials.Free == 0;

    public void OnBtnOperatorPopup() =>
        CommonTopMenuPopupManager.getOperatorPopup?.OpenWindow(GetOperatorContentType.GuideUnitSkillLevelUpResource);
}
