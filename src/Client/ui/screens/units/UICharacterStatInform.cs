using Kestrin.Data;
using Kestrin.Engine;

namespace Kestrin.Client;

/// <summary>Shows a hero, wherever a screen needs one: as much of it as there are widgets for.</summary>
public class UICharacterStatInform : UIBaseCtrl
{
    /// <summary>Of a star's sprite; small cards scale it.</summary>
    public const int StarWidth = 26;

    public TextureWidget? characterTextureImg;

    /// <summary>The whole figure instead of the portrait.</summary>
    public TextureWidget? figureTexture;
    public Label? characterNameLabel, titleLabel, levelLabel, maxLevelLabel;
    public Sprite? countryTypeImg, characterBattleTypeImg;
    public Label? countryTypeLabel, characterBattleTypeLabel;
    public Sprite? charGradeSprite, charUltimateGradeSprite;
    public Label? hpValueLabel, attackValueLabel, defenseValueLabel, criticalValueLabel;
    public ProgressBar? expSliderBar;
    public Label? expPercentLabel;
    public SceneObject? unitLockMark;

    public UNetworkUnitData? UnitData { get; private set; }
    public UTable_Unit? UnitTable { get; private set; }

    public void SetCharacterStatByUID(long unitUID) => SetCharacterStatByData(ULocalPlayer.Instance.GetCurrentNetWorkTypeInUnitData(unitUID));

    /// <summary>A hero that is not there leaves the card hidden.</summary>
    public void SetCharacterStatByData(UNetworkUnitData? data)
    {
        var tables = UGameTableManager.Instance;
        var row = data == null ? null : tables.GetUnitTable(data.unitTableID);
        (UnitData, UnitTable) = (data, row);
        Object.SetActive(row != null);
        if (data == null || row == null) return;

        if (characterTextureImg.Lives()) characterTextureImg.Picture = UGameStatices.GetUnitTexture(data.unitTableID, data.EquipCostumeTableID);
        if (figureTexture.Lives()) figureTexture.Picture = Resources.Load<Picture>($"textures/figures/unit_{data.unitTableID}");
        UGameStatices.SetUnitName(data.unitTableID, characterNameLabel);
        Write(titleLabel, tables.GetUnitTitletable(data.EquipTitle) is { } title ? tables.GetGameStringTableText(title.title_string_id) : "");
        Write(levelLabel, $"Lv. {data.unitLevel}");
        Write(maxLevelLabel, $"/{data.unitGrade * 10}");
        row.SetUnitCountry(countryTypeImg, countryTypeLabel);
        row.GetBattleTypeIcon(characterBattleTypeImg);
        Write(characterBattleTypeLabel, tables.GetBattleTypeText(row.battle_type));
        ShowStars(charGradeSprite, data.unitGrade);
        ShowStars(charUltimateGradeSprite, data.ultimateGrade);

        var values = HeroValues.Of(data);
        Write(hpValueLabel, $"{values.Health:N0}");
        Write(attackValueLabel, $"{values.Attack:N0}");
        Write(defenseValueLabel, $"{values.Defence:N0}");
        Write(criticalValueLabel, $"{values.Critical:N1}%");
        var share = UGameStatices.CalculUnitLevel(data.unitExp, data.unitGrade).Percent;
        if (expSliderBar.Lives()) expSliderBar.Value = share;
        Write(expPercentLabel, $"{(int)(share * 100)}%");
        unitLockMark.Alive()?.SetActive(data.isLockUnit);
    }

    void ShowStars(Sprite? stars, int count)
    {
        if (stars.Lives()) stars.Width = count * StarWidth;
    }
}
