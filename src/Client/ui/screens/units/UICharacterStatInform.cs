using System.Numerics;
using Kestrin.Client.Preview;
using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Client.Units;

/// <summary>
/// Shows a hero, wherever a screen needs one: as much of it as there are widgets for. What the hero lacks is hidden; without a
/// hero the whole card is.
/// </summary>
public partial class UICharacterStatInform : UIBaseCtrl
{
    static readonly string TitleColor = Palette.Brass.Code,
        TopLevelColor = Palette.BrassLight.Code;

    /// <summary>How much darker than the realm's colour the figure's background is.</summary>
    const float GroundLight = 0.58f,
        DiscLight = 0.8f;

    public TextureWidget? characterTextureImg;

    /// <summary>The whole figure instead of the portrait.</summary>
    public TextureWidget? figureTexture;

    /// <summary>Of the whole figure, where several stand side by side. With 0 each fills its widget.</summary>
    public float unitsOfMetre;
    public UnitNameColorUse unitNameColorUse;
    public Label? characterNameLabel,
        titleLabel,
        characterNameWithTitleLabel;

    /// <summary>"Lv. 12" and "/40".</summary>
    public Label? levelLabel,
        maxLevelLabel;
    public Label? levelWithMaxLevelLabel;
    public Sprite? countryTypeImg,
        characterBattleTypeImg;

    /// <summary>Behind a whole figure, in its realm's colour as on the portraits: the ground and the disc on it.</summary>
    public Sprite? realmGround,
        realmDisc;
    public Label? countryTypeLabel,
        characterBattleTypeLabel;

    public Sprite? charGradeSprite,
        charUltimateGradeSprite;
    public Label? charGradeCount;
    public Label? hpValueLabel,
        attackValueLabel,
        defenseValueLabel,
        criticalValueLabel;

    /// <summary>Experience within the level, and what is missing up to the grade's highest level.</summary>
    public Label? expLabel,
        expPercentLabel,
        maxLevelRemainExpLabel;
    public ProgressBar? expSliderBar;
    public Label? unitSellGold,
        unitPosition,
        limitLabel;
    public SceneObject? unitLockMark,
        limitMark,
        unitLeaderMark;
    public Button? detailViewBtn;
    public Vector3 detailViewPosition;

    /// <summary>Nothing for a kind of hero that nobody owns.</summary>
    public UNetworkUnitData? UnitData { get; private set; }
    public UTable_Unit? UnitTable { get; private set; }

    /// <summary>Of the account that is shown.</summary>
    public void SetCharacterStatByUID(long unitUID) => SetCharacterStatByData(Player.GetCurrentNetWorkTypeInUnitData(unitUID));

    public void SetCharacterStatByData(UNetworkUnitData? data) => Fill(UnitData = data);

    /// <summary>Shows a kind of hero at its starting values.</summary>
    public void SetCharacterStatByTableID(int inTableID)
    {
        UnitData = null;
        Fill(Tables.GetUnitTable(inTableID) is { } row ? new UNetworkUnitData(0, row.id, row.grade, 0, 0) : null);
    }

    public void InitInform() => SetCharacterStatByData(null);

    public void SetEnableLeaderMark(bool isShow) => unitLeaderMark.Alive()?.SetActive(isShow);

    /// <summary>Another grade than the hero's own.</summary>
    public void SetCharacterGradeForced(int grade) => HeroStars.Show(charGradeSprite, charUltimateGradeSprite, grade, 0);

    void Fill(UNetworkUnitData? hero)
    {
        UnitTable = hero == null ? null : Tables.GetUnitTable(hero.unitTableID);
        Object.SetActive(UnitTable != null);
        if (hero == null || UnitTable == null)
            return;
        SetEnableLeaderMark(false);
        ShowWho(hero, UnitTable);
        ShowSkills(hero, UnitTable);
        ShowLevel(hero);
        var isOwned = UnitData != null;
        ShowValues(isOwned ? HeroValues.Of(hero) : HeroValues.Plain(hero));
        ShowExperience(hero);
        if (!isOwned)
            foreach (var label in (Label?[])[expLabel, expPercentLabel, maxLevelRemainExpLabel, unitPosition])
                Show(label, "");
        Show(unitSellGold, isOwned && Tables.GetUnitPriceTable(hero.unitGrade) is { } price ? $"{price.price:N0}" : "");
        unitLockMark.Alive()?.SetActive(isOwned && hero.isLockUnit);
        UpdateLimitMark();
        detailViewBtn.Alive()?.Clicked.Set(isOwned ? OnBtnDetailView : OnBtnDetailViewToUnitTableForm);
    }

    public void UpdateLimitMark()
    {
        var limit = UnitData != null ? HeroLimit.TextOf(UnitData) : "";
        Show(limitLabel, limit);
        limitMark.Alive()?.SetActive(limit.Length > 0);
    }

    void ShowWho(UNetworkUnitData hero, UTable_Unit row)
    {
        if (characterTextureImg.Lives())
            characterTextureImg.Picture = UGameStatices.GetUnitTexture(row.id, hero.EquipCostumeTableID);
        if (figureTexture.Lives())
            HeroFigure.Show(figureTexture, UGameStatices.GetUnitVisualTableID(hero), unitsOfMetre);
        var title = Tables.GetUnitTitletable(hero.EquipTitle) is { } worn
            ? $"{TitleColor}{Tables.GetGameStringTableText(worn.title_string_id)}[-]"
            : "";
        UGameStatices.SetUnitName(row.id, characterNameLabel, unitNameColorUse);
        Show(titleLabel, title);
        UGameStatices.SetUnitName(row.id, characterNameWithTitleLabel);
        if (title.Length > 0 && characterNameWithTitleLabel.Lives())
            characterNameWithTitleLabel.Text = $"{title} {characterNameWithTitleLabel.Text}";
        SetCharacterCountry(row);
        row.GetBattleTypeIcon(characterBattleTypeImg.Alive());
        Show(characterBattleTypeLabel, UTable_Unit.GetBattleTypeText(row.battle_type));
        Show(
            unitPosition,
            string.Join(
                " / ",
                new[] { row.position_1, row.position_2 }
                    .Select(Tables.GetUnitPositionTable)
                    .OfType<UTable_UnitPosition>()
                    .Select(position => Tables.GetGameStringTableText(position.ui_string))
            )
        );
    }

    protected virtual void SetCharacterCountry(UTable_Unit row)
    {
        row.SetUnitCountry(countryTypeImg.Alive(), countryTypeLabel.Alive());
        realmGround?.Color = Color.Lerp(Color.Black, row.GetCountryColor(), GroundLight);
        realmDisc?.Color = Color.Lerp(Color.Black, row.GetCountryColor(), DiscLight);
    }

    void ShowLevel(UNetworkUnitData hero)
    {
        var level = hero.unitLevel;
        var highest = LevelRules.MaxHeroLevel(Tables, hero.unitGrade);
        var color = LevelColor(level, highest);
        // Beside the highest level, the level needs no word.
        Show(levelLabel, $"{color}{(maxLevelLabel.Lives() ? "" : "Lv. ")}{level}[-]");
        Show(maxLevelLabel, $"{color}/{highest}[-]");
        Show(levelWithMaxLevelLabel, $"{level}/{highest}");
        HeroStars.Show(charGradeSprite, charUltimateGradeSprite, hero.unitGrade, hero.ultimateGrade);
        Show(charGradeCount, $"{hero.unitGrade}");
    }

    /// <summary>As a code in the text.</summary>
    protected virtual string LevelColor(int level, int highest) => level == highest ? TopLevelColor : Palette.Parchment.Code;

    /// <summary>Cards that compare write more beside the values.</summary>
    protected virtual void ShowValues(HeroValues values)
    {
        Show(hpValueLabel, $"{values.Health}");
        Show(attackValueLabel, $"{values.Attack}");
        Show(defenseValueLabel, $"{values.Defence}");
        Show(criticalValueLabel, $"{values.Critical}");
    }

    void ShowExperience(UNetworkUnitData hero)
    {
        var (_, gained, share) = UGameStatices.CalculUnitLevel(hero.unitExp, hero.unitGrade);
        Show(expLabel, RowOf(hero.unitLevel) is { } row ? $"{gained}/{row.exp_max - row.exp_min + 1}" : "");
        Show(
            maxLevelRemainExpLabel,
            RowOf(LevelRules.MaxHeroLevel(Tables, hero.unitGrade)) is { } top ? $"{top.exp_min - hero.unitExp:N0}" : ""
        );
        if (expSliderBar.Lives())
            ShowProgress(share);

        UTable_UnitExp? RowOf(int level) =>
            Tables.GetUnitExpTableList().Find(row => row.grade == hero.unitGrade && row.level == level);
    }

    /// <param name="share">Of the level, from 0 to 1.</param>
    protected virtual void ShowProgress(float share)
    {
        expSliderBar!.Value = share;
        Show(expPercentLabel, $"{(int)(share * 100)}%");
    }

    /// <summary>A gain or loss of a value, between brackets of its colour.</summary>
    protected static void ShowChange(Label label, Label brackets, HeroValue value, float by)
    {
        Show(label, value.Change(by));
        Show(brackets, value.Brackets(by));
    }

    /// <summary>An empty text hides its label.</summary>
    protected static void Show(Label? label, string text)
    {
        if (!label.Lives())
            return;
        label.Text = text;
        label.Object.SetActive(text.Length > 0);
    }

    public void OnBtnDetailView()
    {
        if (UnitData != null)
            SetHeroStatPopup(detailViewPosition, UnitData);
    }

    public void OnBtnDetailViewToUnitTableForm()
    {
        if (UnitTable != null)
            UIPreviewPopupManager.instance?.OpenWindowUnitPreview(UnitTable.id);
    }
}
