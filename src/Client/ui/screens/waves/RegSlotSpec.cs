/*
 * Holds one team as the hero numbers in its place buttons, where 0 means an empty place, and keeps
 * it on the device. MakeSlot has to come first, because it sets the team's number and its link to
 * the list. Later changes go through RegUnit, which keeps the marks in the hero list, the flash
 * and slotOnMark in step with the places. LoadSaveUnit and SaveTeam carry the places from and to
 * the shared Saved table, and RegUnitEffect lights the frames.
 */
using Kestrin.Client.TeamSetting;
using Kestrin.Client.Units;
using Kestrin.Data;
using Kestrin.Engine;

namespace Kestrin.Client.GoAndStop.OutGame;

/// <summary>One team of a run. Its places count from 0: leader, two partners, tag hero.</summary>
public sealed class RegSlotSpec : UIBaseCtrl
{
    public UIUnitSlotButton[] selectBtn;
    public RegUnitEffect[] regBoxEffectList;
    public Label teamNumberLabel,
        teamUnLockCostLabel;
    public SceneObject lockMark,
        slotOnMark;
    public Button teamUnLockBtn;

    RegUnitListCtrl regunitListCtrl;

    /// <summary>From 1.</summary>
    public int teamSlotIndex { get; private set; }

    /// <summary>By team and place.</summary>
    internal static long[,] Saved => UClientGameDataUtil.clientData.goAndStopRegTeam;

    /// <summary>
    /// Empty places give null, which OfType drops, so the checks for equal heroes see just the
    /// occupied ones.
    /// </summary>
    IEnumerable<UTable_Unit> Rows =>
        selectBtn.Select((place, i) => place.slotUnitNO == 0 ? null : GetRegUnitStatInfo(i).UnitTable).OfType<UTable_Unit>();

    public void MakeSlot(int index, MainCtrl mainCtrl, RegUnitListCtrl regUnitListCtrl)
    {
        // Has to be set before RemoveAllUnit below, since RegUnit reaches the hero list through
        // it.
        regunitListCtrl = regUnitListCtrl;
        teamSlotIndex = index + 1;
        foreach (var place in selectBtn)
        {
            place.teamSlotIndex = teamSlotIndex;
            place.SetEvent(clicked => regUnitListCtrl.OnTeamUnitClick(clicked.slotUnitNO), screen: null);
        }
        RemoveAllUnit();
        teamNumberLabel.Text = $"{teamSlotIndex}";
        teamUnLockCostLabel.Text = $"{mainCtrl.StageWaveInitRes?.OpenTeamSlotRuby:N0}";
        teamUnLockBtn.Clicked.Set(() => regUnitListCtrl.OnBtnTeamSlotAdd(this));
    }

    /// <summary>
    /// The mark itself is the state: IsLock reads back whether it is active.
    /// </summary>
    public void CheckLock(bool isLock) => lockMark.SetActive(isLock);

    public bool IsLock() => lockMark.ActiveSelf;

    public bool IsEmptySlot() => Array.TrueForAll(selectBtn, place => place.slotUnitNO == 0);

    public bool IsEmptyLeader() => selectBtn[0].slotUnitNO == 0;

    public bool IsSameUnitReg(int unitTableID) => Rows.Any(row => row.id == unitTableID);

    public bool IsSameUnitRegCategory(int category) => Rows.Any(row => row.unit_category_ID == category);

    /// <summary>The hero's place; -1 when it isn't in this team.</summary>
    public int GetSlotType(long unitNo) => unitNo == 0 ? -1 : Array.FindIndex(selectBtn, place => place.slotUnitNO == unitNo);

    public UICharacterStatInform GetRegUnitStatInfo(int type) => selectBtn[type].unitInform;

    /// <summary>
    /// Translates places on the screen into team slots: the place at index i fills the slot that
    /// WaveRun.Places names at i.
    /// </summary>
    public UNetworkTeamData GetTeam()
    {
        var team = new UNetworkTeamData();
        foreach (var (place, slot) in selectBtn.Zip(WaveRun.Places))
            team[slot] = place.slotUnitNO;
        return team;
    }

    /// <summary>By team slot.</summary>
    public List<long> GetUnitNoList() => [.. GetTeam().AllUnitNos];

    /// <summary>A number that the account doesn't know empties the place.</summary>
    public void RegUnit(long unitNo, int slotType)
    {
        var place = selectBtn[slotType];
        // The old hero's mark goes off before SetUnit replaces the number. The new number is then
        // read back from the place, because a hero unknown to the account leaves 0 there.
        regunitListCtrl.HeroList?.SetTeamSettingMark(place.slotUnitNO, false);
        place.SetUnit(Player.GetCurrentNetWorkTypeInUnitData(unitNo));
        regunitListCtrl.HeroList?.SetTeamSettingMark(place.slotUnitNO, true);
        regBoxEffectList[slotType].Flash(place.slotUnitNO != 0);
        UpdateSlotOnMark();
    }

    public void RemoveUnit(int slotType) => RegUnit(0, slotType);

    public void RemoveAllUnit()
    {
        for (var place = 0; place < selectBtn.Length; place++)
            RemoveUnit(place);
    }

    public void UpdateSlotOnMark() => slotOnMark.SetActive(!IsEmptySlot());

    /// <summary>Shows where a carried hero can go.</summary>
    public void RegBoxShow()
    {
        foreach (var effect in regBoxEffectList)
            effect.Flash(!IsLock());
    }

    /// <summary>Heroes whom the account has lost since are struck from the saved team.</summary>
    public void LoadSaveUnit()
    {
        // If 11, 12, 0, 14 are saved and 12 is gone, place 1 reads back 0 and the team is saved as
        // 11, 0, 0, 14. Saving waits for the end of the loop, because SaveTeam writes the whole
        // row and would wipe places that aren't loaded yet.
        var hasLostOne = false;
        for (var place = 0; place < selectBtn.Length; place++)
        {
            var unitNo = Saved[teamSlotIndex - 1, place];
            RegUnit(unitNo, place);
            hasLostOne |= selectBtn[place].slotUnitNO != unitNo;
        }
        if (hasLostOne)
            SaveTeam();
    }

    public void SaveTeam()
    {
        // Teams count from 1, the rows of Saved from 0.
        for (var place = 0; place < selectBtn.Length; place++)
            Saved[teamSlotIndex - 1, place] = selectBtn[place].slotUnitNO;
        UClientGameDataUtil.SaveClientData();
    }
}

/// <summary>A frame that lights a place up for a moment.</summary>
public sealed class RegUnitEffect : UIBaseCtrl
{
    const string Clip = "UI_Animation_Alpha(5Sec)Once";
    const float ShowTime = 3;

    public SceneObject activeRoot;
    public ClipPlayer regBoxAnimation;

    public void Flash(bool isOn)
    {
        // Without this, the call left from an earlier flash would end the new one too soon:
        // flashes at 0 and 2 seconds would go dark at 3 instead of 5.
        CancelCalls();
        activeRoot.SetActive(isOn);
        if (!isOn)
            return;
        regBoxAnimation.Replay(Clip);
        CallLater(nameof(TurnOff), ShowTime);
    }

    public void TurnOff() => activeRoot.SetActive(false);
}
