/*
 * Draws one hero's portrait, stars, name, level and marks from a ScrollHero, and passes clicks and
 * drags on to whoever filled the cell. SetScrollUnitItem binds a hero and draws it; from then on
 * the hero's Changed event calls SetUnitInform, which redraws the whole cell. The shared list
 * calls it again when a cell is given another hero, so a redraw must set marks off as well as on.
 */
using Kestrin.Client.TeamSetting;
using Kestrin.Engine;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Client.Units;

/// <summary>
/// A hero's cell, in the shared list or on its own. Marks are set on its <see cref="Hero"/>, which it follows.
/// </summary>
public sealed class UIScrollUnitItem : UIBaseCtrl, IHeroPlace
{
    /// <summary>
    /// Texts "0" to "99", made once, so that a redraw builds no string for the material count.
    /// </summary>
    static readonly string[] numbers = [.. Enumerable.Range(0, 100).Select(i => $"{i}")];

    public TextureWidget tex_UnitIcon;
    public Sprite sprite_UnitGrade,
        sprite_UnitUltimateGrade,
        sprite_UnitCountry,
        sprite_UnitBattleType;
    public Label label_UnitName,
        label_UnitLevel,
        label_MaterialCount,
        label_Limit;
    public SceneObject mark_SelectUnit,
        mark_SelectMaterialUnit,
        mark_Lock,
        disableMarkNotHave,
        limitMark;

    /// <summary>The cover, and the reasons that may stand across it.</summary>
    public SceneObject mark_DisableClick,
        diableMark_TeamSetting,
        diableMark_Explore,
        diableMark_Lock;
    public Button tutorialEventBtn;

    Action<long>? slotClickEvent;
    IHeroDrag? drag;

    /// <summary>Kept, so that taking another hero allocates nothing.</summary>
    Action? redraw;

    public ScrollHero? Hero { get; private set; }
    public UNetworkUnitData? UnitData => Hero?.Unit;
    public long scrollUnitNO => Hero?.scrollUnitNO ?? 0;

    long IHeroPlace.UnitNo => scrollUnitNO;
    ETeamSlotType IHeroPlace.Slot => ETeamSlotType.TeamSlot_INVALID;
    IHeroDrag? IHeroPlace.Screen => drag;

    /// <summary>Shows a hero without marks.</summary>
    /// <param name="inDrag">Takes the hero when it is held and carried away.</param>
    public void SetScrollUnitItem(UNetworkUnitData unit, Action<long>? click, IHeroDrag? inDrag = null) =>
        SetScrollUnitItem(new ScrollHero(unit), click, inDrag);

    public void SetScrollUnitItem(ScrollHero hero, Action<long>? click, IHeroDrag? inDrag)
    {
        // The old hero is let go before Hero is replaced; otherwise its changes would go on
        // redrawing this cell. Binding the same hero again still leaves one subscription.
        redraw ??= SetUnitInform;
        Hero?.Changed -= redraw;
        Hero = hero;
        hero.Changed += redraw;
        slotClickEvent = click;
        drag = inDrag;
        SetUnitInform();
    }

    /// <summary>
    /// Swaps only the receivers and keeps the hero, so the cell must have been filled before. With
    /// null for click, a press does nothing.
    /// </summary>
    public void SetScrollUnitTutorialCallBack(Action<long>? click, IHeroDrag? inDrag)
    {
        slotClickEvent = click;
        drag = inDrag;
        Hero?.SetNotOwned(false);
    }

    public void CheckHaveUnit() => Hero?.CheckHaveUnit();

    public void InitDragEvent() => Get<HeroHold>()?.Cancel();

    public void SetUnitInform()
    {
        if (Hero is not { } hero)
            return;
        tex_UnitIcon.Picture = hero.Portrait;
        HeroStars.Show(sprite_UnitGrade, sprite_UnitUltimateGrade, hero.Unit.unitGrade, hero.Unit.ultimateGrade);
        label_UnitName.Text = hero.Name;
        label_UnitName.Color = hero.Row?.IsUltimateUp() == true ? Palette.Awakened : Palette.Parchment;
        label_UnitLevel.Text = hero.Level;
        label_UnitLevel.Color = hero.HasTopLevel ? Palette.BrassLight : Palette.Parchment;
        if (hero.StyleIcon is { } style)
            sprite_UnitBattleType.Source = style;
        if (hero.RealmIcon is { } realm)
            sprite_UnitCountry.Source = realm;
        ShowMarks(hero);
    }

    void ShowMarks(ScrollHero hero)
    {
        // Cover holds one reason at a time, so at most one of the three signs stands on the cover.
        mark_DisableClick.SetActive(hero.Cover != null);
        diableMark_TeamSetting.SetActive(hero.Cover == EDisableMarkType.TeamSetting);
        diableMark_Explore.SetActive(hero.Cover == EDisableMarkType.Explore);
        diableMark_Lock.SetActive(hero.Cover == EDisableMarkType.Lock);
        disableMarkNotHave.SetActive(hero.IsNotOwned);
        mark_Lock.SetActive(hero.HasPadlock);
        // Material is told by null, not by zero: a count of 0 still shows both marks.
        mark_SelectUnit.SetActive(hero.IsSelected || hero.MaterialCount != null);
        mark_SelectMaterialUnit.SetActive(hero.MaterialCount != null);
        // Clamped to the texts at hand: null gives "0", 7 gives "7" and 120 gives "99".
        label_MaterialCount.Text = numbers[Math.Clamp(hero.MaterialCount ?? 0, 0, numbers.Length - 1)];
        limitMark.SetActive(hero.Limit.Length > 0);
        label_Limit.Text = hero.Limit;
    }

    public void OnBtnClickEvent()
    {
        // Without a hero the number would be 0, which must not reach the receiver as a choice.
        if (Hero != null)
            slotClickEvent?.Invoke(scrollUnitNO);
    }

    /// <summary>
    /// The list's heroes can outlive a cell, and would otherwise keep it referenced and redraw it
    /// after its end.
    /// </summary>
    public override void OnDestroyed() => Hero?.Changed -= redraw;
}
