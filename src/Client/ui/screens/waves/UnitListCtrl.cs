/*
 * Lets the player carry a hero from the shared scroll list to a team place of a wave run, and
 * draws small hero cards that know whether their hero is taken. UnitListCtrl works on the list of
 * RegUnitListCtrl, which also leads to the teams and the used heroes. A drag runs from
 * DragStartUnit through DraggingUnit to DragEndUnit or CancelDrag; currentSelectUnitNO carries the
 * hero between them, and both ends clear it in InitState. UnitSlotSpec asks the same
 * RegUnitListCtrl for its state.
 */
using System.Numerics;
using Kestrin.Client.Preview;
using Kestrin.Client.TeamSetting;
using Kestrin.Client.Units;
using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Client.Preview.TeamAndBuddyUnitPreview;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Client.GoAndStop.OutGame;

/// <summary>The heroes beside the teams, who are carried from the shared list to their places.</summary>
public sealed class UnitListCtrl : UIBaseCtrl, IHeroDrag
{
    public RegUnitListCtrl teams;

    /// <summary>The carried hero; 0 for none.</summary>
    long currentSelectUnitNO;

    UIScrollUnitManage? List => teams.HeroList;

    public void ShowUnitList()
    {
        List?.CreateScrollItemListGoAndStop(Player.GetCurrentNetWorkTypeInUnitDatas().Values, OnScrollUnitClick, this);
        List?.HideLockMark();
        teams.LoadTeamSlot();
        // The marks are set after HideLockMark; the other way round they would be lost.
        UpdateWaveUpUnitLock();
    }

    public void UpdateWaveUpUnitLock()
    {
        foreach (var unitNo in teams.mainCtrl.UsedUnitNoList)
            List?.SetUnitLockMark(unitNo, true);
        List?.SortBy(ESortType.GoAndStop);
    }

    public void OnScrollUnitClick(long unitNo)
    {
        if (Player.GetCurrentNetWorkTypeInUnitData(unitNo) is { } unit)
            UIPreviewPopupManager.instance?.OpenWindowTeamAndBuddyUnit(
                unit,
                BTN_TYPE.HideAll,
                WINDOW_CALL_TYPE.PlayerUnit,
                null,
                -1
            );
    }

    public void DragStartUnit(long unitNo, ETeamSlotType slot)
    {
        // A hero who isn't in the list starts no drag: currentSelectUnitNO stays 0, so DragEndUnit
        // registers nobody.
        if (List?.FindScrollItem(unitNo) is not { } hero)
            return;
        if (hero.IsActiveTeamLockMark())
        {
            // The team lock mark alone stops the drag; the other mark just picks the message.
            UISystemDialog.ShowSlideMessage(hero.IsActiveLockMark() ? TextKey.GoAndStopErr_1 : TextKey.GoAndStopErr_4);
            return;
        }
        teams.RegBoxEffect();
        currentSelectUnitNO = unitNo;
        List.Carry(hero.Unit);
    }

    public void DraggingUnit(Vector3 at) => List?.carried.Transform.Position = at;

    public void DragEndUnit(UIUnitSlotButton? target)
    {
        if (currentSelectUnitNO != 0 && target != null)
        {
            // The place goes in as an index into WaveRun.Places, and as -1 if the slot's type
            // isn't among them.
            teams.RegUnit(currentSelectUnitNO, Array.IndexOf(WaveRun.Places, target.slotType));
            UGameStatices.Play2DSound(USoundDefine.ESoundID.UI_Character_Equip);
        }
        InitState();
    }

    public void CancelDrag() => InitState();

    public void InitState()
    {
        currentSelectUnitNO = 0;
        GetLobbyMenuData().TakeTargetUnit();
        List?.Carry(null);
    }

    public void ChangeUnitInformScene(long unitNo, ETeamSlotType slot)
    {
        var data = GetLobbyMenuData();
        // The next scene gets its hero and slot through the shared lobby data, so both are written
        // before GoTo.
        data.CurrentTargetUnitUID = unitNo;
        data.CurrentSlotType = slot;
        data.editedTeamType = null;
        List?.SaveCurrentSortType();
        List?.SaveCurrentScrollViewPos();
        Menus.GoTo(SceneName.HeroInfomation, backTo: SceneName.HeroManagement1);
    }
}

/// <summary>A small card of a hero in the waves, or of a ranked player's leader.</summary>
public sealed class UnitSlotSpec : UIBaseCtrl
{
    public enum SLOT_STATE
    {
        EnableUse,
        TeamBooked,
        WaveUpUsed,
    }

    public UICharacterStatInform card;
    public SceneObject? regLockMark;

    public SLOT_STATE currentSlotState { get; private set; }
    public UNetworkUnitData? UnitData { get; private set; }

    public void MakeSlot(UNetworkUnitData unit)
    {
        UnitData = unit;
        card.SetCharacterStatByData(unit);
        UpdateRegLock(false);
    }

    public void MakeSlot(_WAVE_RANKER_INFO ranker)
    {
        // An unknown leader leaves the card as it was. This overload doesn't set UnitData either,
        // so UpdateState doesn't see the leader.
        if (Tables.GetUnitTable(ranker.LeaderUnitId) == null)
            return;
        card.SetCharacterStatByTableID(ranker.LeaderUnitId);
        card.characterTextureImg?.Picture = UGameStatices.GetUnitTexture(ranker.LeaderUnitId, ranker.LeaderCostume.CostumeId);
        HeroStars.Show(
            card.charGradeSprite,
            card.charUltimateGradeSprite,
            ranker.LeaderUnitGrade,
            ranker.LeaderUnitUltimateGrade
        );
    }

    public void UpdateRegLock(bool isLock) => regLockMark?.SetActive(isLock);

    public void UpdateState()
    {
        var teams = GetUIBaseChildComponent<RegUnitListCtrl>();
        var unitNo = UnitData?.unitNo ?? 0;
        // The team is asked first: a hero who is both in a team and in UsedUnitNoList counts as
        // TeamBooked and gets no lock mark, which is for WaveUpUsed only. A card without a hero
        // asks for number 0.
        currentSlotState =
            teams?.IsTeamRegUnit(unitNo) == true ? SLOT_STATE.TeamBooked
            : teams?.mainCtrl.UsedUnitNoList.Contains(unitNo) == true ? SLOT_STATE.WaveUpUsed
            : SLOT_STATE.EnableUse;
        UpdateRegLock(currentSlotState == SLOT_STATE.WaveUpUsed);
    }
}
