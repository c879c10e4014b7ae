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

    /// <summary>Plays when a hero lands here.</summary>
    public ClipPlayer dragEndEffect;

    Action<UIUnitSlotButton>? click;

    public long UnitNo { get; private set; }
    public ETeamSlotType Slot => slotType;
    public IHeroDrag? Screen { get; private set; }

    public void SetEvent(Action<UIUnitSlotButton> onClick, IHeroDrag? screen)
    {
        click = onClick;
        Screen = screen;
    }

    public void SetUnit(UNetworkUnitData? unit)
    {
        UnitNo = unit?.unitNo ?? 0;
        unitInform.SetCharacterStatByData(unit);
        emptyUnitInform.SetActive(unit == null);
    }

    /// <summary>A hero that is chosen can go here.</summary>
    public void SetSelectMark(bool isShow) => selectMark.SetActive(isShow);

    public void PlayLanding()
    {
        dragEndEffect.Object.SetActive(true);
        dragEndEffect.Stop();
        dragEndEffect.Play();
    }

    public void OnSlotClick() => click?.Invoke(this);
}
