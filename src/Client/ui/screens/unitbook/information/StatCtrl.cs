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
        if (MainCtrl.Hero is not { } hero || Tables.GetRemoteStatTable(hero.id) is not { } stat)
            return;
        oldUnitTableID = hero.id;
        SelectGrade = Math.Clamp(grade, hero.grade, GradeMax);
        SelectLevel = Math.Clamp(level, LevelStep, SelectGrade * LevelStep);
        gradeStepper.ShowBounds(SelectGrade, hero.grade, GradeMax);
        levelStepper.ShowBounds(SelectLevel, LevelStep, SelectGrade * LevelStep);
        SetTotalStat(stat, hero.IsUltimateUp());
    }

    void SetTotalStat(UTable_RemoteStat stat, bool isUltimate)
    {
        var byGrade = Tables.GetGradeStat(stat.GetGradeStatTableID(SelectGrade));
        var byAwakening = isUltimate ? Tables.GetUnitUltimateUpTable(stat.GetUnitUltimateUpTableID(SelectGrade)) : null;
        var rate = Tables.GetIncreaseUnitStatTable(SelectLevel)?.GetGrowValue((UNIT_GROW_CURVE)stat.growth_curve) ?? 0;

        UnitSlotSpec.ShowStars(gradeSprite, SelectGrade, isUltimate);
        levelLabel.Text = $"{SelectLevel}";
        levelMaxLabel.Text = $"/{SelectGrade * LevelStep}";
        hpLabel.Text = Total(UNIT_STAT_TYPE.Hp, stat.basic_hp, stat.growth_hp);
        attackLabel.Text = Total(UNIT_STAT_TYPE.Attack, stat.basic_attack, stat.growth_attack);
        defLabel.Text = Total(UNIT_STAT_TYPE.Armor, stat.basic_armor, stat.growth_armor);
        criRateLabel.Text = $"{stat.basic_critical + (byGrade?.GetStat(UNIT_STAT_TYPE.Critical) ?? 0):N1}%";

        string Total(UNIT_STAT_TYPE type, int basic, int growth) =>
            $"{basic + (byGrade?.GetStat(type) ?? 0) + (byAwakening?.GetStat(type) ?? 0) + (int)(rate * growth * 0.01f)}";
    }

    public override void OnDisabled()
    {
        oldUnitTableID = 0;
        SelectGrade = 0;
        SelectLevel = 0;
    }
}
