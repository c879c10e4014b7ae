using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Client.UnitBook.Information;

/// <summary>What a hero's values would be at a grade and level that the player picks.</summary>
public sealed class StatCtrl : CategoryPanelCtrl
{
    const int LevelStep = 10,
        GradeMax = 6;

    public Sprite gradeSprite;
    public Label levelLabel,
        levelMaxLabel,
        hpLabel,
        attackLabel,
        defLabel,
        criRateLabel;
    public BookStepper gradeStepper,
        levelStepper;

    int oldUnitTableID;

    public int SelectGrade { get; private set; }
    public int SelectLevel { get; private set; }

    protected override MainCtrl.CATEGORY_TOGGLE_TYPE Category => MainCtrl.CATEGORY_TOGGLE_TYPE.Stat;

    public void OnBtnGradeDown() => Select(SelectGrade - 1, SelectLevel);

    public void OnBtnGradeUp() => Select(SelectGrade + 1, SelectLevel);

    public void OnBtnLevelDown() => Select(SelectGrade, SelectLevel - LevelStep);

    public void OnBtnLevelUp() => Select(SelectGrade, SelectLevel + LevelStep);

    /// <summary>Another hero begins at its lowest grade and level.</summary>
    protected override void Fill()
    {
        if (oldUnitTableID == MainCtrl.HeroID)
            Select(SelectGrade, SelectLevel);
        else
            Select(0, 0);
    }

    void Select(int grade, int level)
    {
        if (MainCtrl.Hero is not { } hero)
            return;
        oldUnitTableID = hero.id;
        SelectGrade = Math.Clamp(grade, hero.grade, GradeMax);
        SelectLevel = Math.Clamp(level, LevelStep, SelectGrade * LevelStep);
        gradeStepper.ShowBounds(SelectGrade, hero.grade, GradeMax);
        levelStepper.ShowBounds(SelectLevel, LevelStep, SelectGrade * LevelStep);
        SetTotalStat(hero);
    }

    void SetTotalStat(UTable_Unit row)
    {
        var isUltimate = row.IsUltimateUp();
        var exp = LevelRules.HeroExpAt(Tables, SelectGrade, SelectLevel) ?? 0;
        var hero = new UNetworkUnitData(0, row.id, SelectGrade, isUltimate ? SelectGrade : 0, exp);
        UnitSlotSpec.ShowStars(gradeSprite, SelectGrade, isUltimate);
        levelLabel.Text = $"{SelectLevel}";
        levelMaxLabel.Text = $"/{SelectGrade * LevelStep}";
        hpLabel.Text = $"{hero.health}";
        attackLabel.Text = $"{hero.strengthPower}";
        defLabel.Text = $"{hero.defencePower}";
        criRateLabel.Text = $"{hero.criticalChance:N1}%";
    }

    public override void OnDisabled()
    {
        oldUnitTableID = 0;
        SelectGrade = 0;
        SelectLevel = 0;
    }
}
