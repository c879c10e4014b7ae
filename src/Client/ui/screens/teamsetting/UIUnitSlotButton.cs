using Kestrin.Client.Units;
using Kestrin.Engine;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Client.TeamSetting;

/// <summary>A place of a team, with its hero. It can be tapped, and heroes are carried from it and to it.</summary>
public sealed class UIUnitSlotButton : UIBaseCtrl, IHeroPlace
{
    public ETeamSlotType slotType = ETeamSlotType.TeamSlot_INVALID;
    public UICharacterStatInform unitInform;
    public SceneObject emptyUnitInform,
        selectMark;

    /// <summary>Names the hero while a tutorial points here.</summary>
    public UICharacterStatInform? tutorialStatInfo;

    /// <summary>Plays when a hero lands here.</summary>
    public ClipPlayer dragEndEffect;

    Action<UIUnitSlotButton>? click;

    /// <summary>0 while it is empty.</summary>
    public long slotUnitNO { get; private set; }

    /// <summary>Which team it belongs to where several stand on one screen, as in the festival's waves.</summary>
    public int? teamSlotIndex { get; set; }

    long IHeroPlace.UnitNo => slotUnitNO;
    ETeamSlotType IHeroPlace.Slot => slotType;
    public IHeroDrag? Screen { get; private set; }

    public void SetEvent(Action<UIUnitSlotButton> onClick, IHeroDrag? screen)
    {
        click = onClick;
        Screen = screen;
    }

    public void SetUnit(UNetworkUnitData? unit)
    {
        slotUnitNO = unit?.unitNo ?? 0;
        unitInform.SetCharacterStatByData(unit);
        emptyUnitInform.SetActive(unit == null);
    }

    /// <summary>A hero that is chosen can go here.</summary>
    public void SetSelectMark(bool isShow) => selectMark.SetActive(isShow);

    public void PlayLanding() => dragEndEffect.Replay();

    /// <summary>Ends a hold or a drag that began here.</summary>
    public void InitDragEvent() => Get<HeroHold>()?.Cancel();

    public void OnSlotClick() => click?.Invoke(this);
}
