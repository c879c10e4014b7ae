using System.Numerics;
using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Data.UGameDefine;
using static Kestrin.Data.UStringDefine;

namespace Kestrin.Client.TeamSetting;

/// <summary>Taps and drags that put heroes into the team, move them and take them out.</summary>
public partial class UITeamSettingManage
{
    Vector3 carriedTo;

    /// <summary>The carried hero was pulled from its place in the team, not from the list.</summary>
    bool leavesPlace;

    /// <summary>The tutorial that asks for a tag hero.</summary>
    static bool IsTagTutorial => Player.isTutorialRunning && Player.currentTutorialID == (int)TUTORIAL_ID.SummonAndTeamSetting;

    protected virtual void OnTeamUnitClick(UIUnitSlotButton slot)
    {
        if (currentState == ETeamSettingState.SelectTeamSlot)
            ChangeTeamUnitData(slot.slotUnitNO, slot.slotType);
        else if (slot.slotUnitNO != 0)
            ChangeUnitInformScene(slot.slotUnitNO);
        else if (!IsVisiting)
            UISystemDialog.ShowSlideMessage(TextKey.DragAHeroIntoAPlace);
    }

    protected virtual void OnScrollUnitClick(long unitNo)
    {
        if (currentState == ETeamSettingState.SelectTeamSlot)
            InitState();
        else
            ChangeUnitInformScene(unitNo);
    }

    /// <summary>A drag cancels a choice that still waits for its slot.</summary>
    public virtual void DragStartUnit(long unitNo, ETeamSlotType slot)
    {
        if (currentState == ETeamSettingState.SelectTeamSlot)
        {
            InitState();
            return;
        }
        currentSelectUnitNO = unitNo;
        leavesPlace = slot != ETeamSlotType.TeamSlot_INVALID;
        SetTeamSlotSelectMark(isInDrag: true);
        ScrollUnitManage.Carry(Player.GetCurrentNetWorkTypeInUnitData(unitNo), isAboveTutorial: IsTagTutorial);
    }

    public virtual void DraggingUnit(Vector3 at)
    {
        carriedTo = at;
        ScrollUnitManage.carried.Transform.Position = at;
    }

    public virtual void DragEndUnit(UIUnitSlotButton? target)
    {
        if (currentSelectUnitNO == 0)
            return;
        ScrollUnitManage.Carry(null);
        if (target != null)
            ChangeTeamUnitData(target.slotUnitNO, target.slotType);
        // A member's card that only moved a little within the list, as in a hasty click, changes no team.
        else if (!leavesPlace || !ScrollUnitManage.Covers(carriedTo))
            InitState();
        else if (currentSelectSlot == ETeamSlotType.TeamSlot_Leader)
            Refuse(EStrID.DisableLiftLeaderUnit);
        else
            SaveTeam(team => team[currentSelectSlot] = 0);
    }

    public void CancelDrag() => InitState();

    /// <summary>Puts the chosen hero into this slot. A hero that is in the team already swaps with the one there.</summary>
    protected virtual void ChangeTeamUnitData(long inSlotUnitNO, ETeamSlotType inSlotType)
    {
        var isTutorial = IsTagTutorial;
        if (!IsAbleResistTeam(inSlotUnitNO, inSlotType) || isTutorial && inSlotType != ETeamSlotType.TeamSlot_TagForLeader)
        {
            InitState();
            return;
        }
        if (currentSelectSlot == ETeamSlotType.TeamSlot_Leader && inSlotUnitNO == 0)
        {
            Refuse(EStrID.DisableLiftLeaderUnit);
            return;
        }
        teamSettingInform.PlayLanding(inSlotType);
        var unitNo = currentSelectUnitNO;
        var from = currentSelectSlot;
        SaveTeam(team =>
        {
            team[from] = team[inSlotType];
            team[inSlotType] = unitNo;
        });
        UGameStatices.Play2DSound(USoundDefine.ESoundID.UI_Character_Equip);
        if (isTutorial)
            World.FindByTag(UGameStatices.CONST_TAG_Tutorial)?.Send("OnBtnNextTutorial");
    }

    /// <summary>Whether the chosen hero may take the slot. Tells the player why not.</summary>
    protected virtual bool IsAbleResistTeam(long inSlotUnitNO, ETeamSlotType inSlotType)
    {
        if (RowOf(Player.GetCurrentNetWorkTypeInUnitData(currentSelectUnitNO)) is not { } row)
            return false;
        if (currentSelectSlot != ETeamSlotType.TeamSlot_INVALID)
            return true;
        var others = currentTeamUnitDatas.Where((_, place) => place != (int)inSlotType);
        EStrID reason =
            Team.Contains(currentSelectUnitNO) ? EStrID.Error_RegisteredTeamUnit
            : others.Any(hero => RowOf(hero)?.unit_category_ID == row.unit_category_ID) ? EStrID.CantEqualUnit
            : 0;
        if (reason != 0)
            UISystemDialog.ShowSlideMessage(reason);
        return reason == 0;
    }

    protected static UTable_Unit? RowOf(UNetworkUnitData? unit) => unit == null ? null : Tables.GetUnitTable(unit.unitTableID);

    protected void Refuse(GameText why)
    {
        UISystemDialog.ShowSlideMessage(why);
        InitState();
    }

    /// <summary>Sends the changed team. After a refusal the old team is shown again.</summary>
    protected virtual void SaveTeam(Action<UNetworkTeamData> change) =>
        TeamUpdate.Send(Team, TeamType, change, InitState, InitState);
}
