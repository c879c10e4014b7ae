using Kestrin.Client.TeamSetting;
using Kestrin.Engine;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Client.Units;

/// <summary>A cell of the shared list. Cells are reused: while the list scrolls they show one hero after another.</summary>
public sealed class UIScrollUnitItem : UIBaseCtrl, IHeroPlace
{
    /// <summary>Sprites by battle style.</summary>
    static readonly string[] styles = ["style-defence", "style-attack", "style-support"];

    static readonly string[] numbers = [.. Enumerable.Range(0, 100).Select(i => $"{i}")];

    public TextureWidget tex_UnitIcon;
    public Sprite sprite_UnitGrade,
        sprite_UnitUltimateGrade,
        sprite_UnitBattleType;
    public Label label_UnitLevel,
        label_MaterialCount,
        label_Limit;
    public SceneObject mark_DisableClick,
        mark_SelectUnit,
        mark_SelectMaterialUnit,
        mark_Lock,
        limitMark;

    /// <summary>What stands across the cell, by <see cref="EDisableMarkType"/> from Lock on.</summary>
    public SceneObject[] disableMarks;

    ScrollHero? shown;

    public long scrollUnitNO => shown?.Unit.unitNo ?? 0;

    long IHeroPlace.UnitNo => scrollUnitNO;
    ETeamSlotType IHeroPlace.Slot => ETeamSlotType.TeamSlot_INVALID;
    IHeroDrag? IHeroPlace.Screen => Above<UIScrollUnitManage>()?.Drag;

    /// <summary>Allocates nothing.</summary>
    public void SetScrollUnitItem(ScrollHero hero)
    {
        shown = hero;
        tex_UnitIcon.Picture = hero.Portrait;
        HeroStars.Show(sprite_UnitGrade, sprite_UnitUltimateGrade, hero.Unit.unitGrade, hero.Unit.ultimateGrade);
        label_UnitLevel.Text = hero.Level;
        if (hero.Row is { battle_type: >= 0 and < 3 } row)
            sprite_UnitBattleType.SpriteName = styles[row.battle_type];
        mark_DisableClick.SetActive(hero.Disabled != EDisableMarkType.None);
        for (var i = 0; i < disableMarks.Length; i++)
            disableMarks[i].SetActive(i + 1 == (int)hero.Disabled);
        mark_Lock.SetActive(hero.Unit.isLockUnit && hero.Disabled == EDisableMarkType.None);
        mark_SelectUnit.SetActive(hero.IsSelected || hero.Chosen > 0);
        mark_SelectMaterialUnit.SetActive(hero.Chosen > 0);
        label_MaterialCount.Text = numbers[Math.Min(hero.Chosen, numbers.Length - 1)];
        limitMark.SetActive(hero.Limit.Length > 0);
        label_Limit.Text = hero.Limit;
    }

    public void OnBtnClickEvent()
    {
        if (shown != null)
            Above<UIScrollUnitManage>()?.OnScrollItemClick(shown.Unit.unitNo);
    }
}
