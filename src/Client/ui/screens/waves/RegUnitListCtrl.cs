/*
 * Builds the teams of a run, shows which are open and decides which heroes may join them. MakeSlot
 * creates them empty and LoadTeamSlot fills them from the device; a Save between the two would
 * overwrite the saved teams with empty places. Dropped heroes come in through RegUnit and
 * automatic ones through RegUnitForce, and both end in Place, which checks the lock and the hero's
 * kind. Opening a team leads from OnBtnTeamSlotAdd over the server's answer to OfferNextTeam.
 */
using Kestrin.Client.Units;
using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Client.GoAndStop.OutGame;

/// <summary>The teams of a run, in the order in which they fight. They are saved on the device, not on the server.</summary>
public sealed class RegUnitListCtrl : UIBaseCtrl
{
    public MainCtrl mainCtrl;
    public SceneObject copyRegSlot;
    public Grid grid;
    public ScrollView scrollView;

    public List<RegSlotSpec> regSlotSpecList { get; } = [];

    /// <summary>The team whose opening is on its way to the server.</summary>
    RegSlotSpec? addTeamSelectSlot;

    internal UIScrollUnitManage? HeroList => GetUIBaseChildComponent<UIScrollUnitManage>();

    public void MakeSlot()
    {
        ClearSlots();
        // Each team reads and writes its own row of Saved, so there can't be more teams than rows.
        // With a limit of 5 and 2 open, teams 1 and 2 are free, 3 to 5 are locked and 3 is
        // offered.
        var regMaxCount = Math.Min(Tables.GetDefineTableValue(DEFINE_VALUE.WAVE_TEAM_MAX_COUNT), RegSlotSpec.Saved.GetLength(0));
        var regMinCount = mainCtrl.StageWaveInitRes?.OpenSlotCount ?? 0;
        for (var i = 0; i < regMaxCount; i++)
        {
            if (UGameStatices.AddWidgetChild<RegSlotSpec>(grid.Object, copyRegSlot) is not { } team)
                continue;
            team.Name = $"Team{i + 1}";
            team.MakeSlot(i, mainCtrl, this);
            team.CheckLock(i >= regMinCount);
            regSlotSpecList.Add(team);
        }
        OfferNextTeam();
        grid.Reposition();
        scrollView.ResetPosition();
    }

    public override void OnDisabled() => ClearSlots();

    /// <summary>
    /// Forgetting the pending team matters, too: an answer that arrives later then finds none to
    /// unlock, instead of one that is destroyed.
    /// </summary>
    void ClearSlots()
    {
        regSlotSpecList.ForEach(team => World.Destroy(team.Object));
        regSlotSpecList.Clear();
        addTeamSelectSlot = null;
    }

    public void LoadTeamSlot() => regSlotSpecList.ForEach(team => team.LoadSaveUnit());

    public void Save() => regSlotSpecList.ForEach(team => team.SaveTeam());

    /// <summary>
    /// Goes by the team's own number, not its position in the list, as MakeSlot skips a team that
    /// couldn't be created.
    /// </summary>
    public RegSlotSpec? GetRegSlotSpec(int teamIndex) => regSlotSpecList.Find(team => team.teamSlotIndex == teamIndex);

    public bool IsTeamRegUnit(long unitNo) => regSlotSpecList.Exists(team => team.GetSlotType(unitNo) >= 0);

    public void RegBoxEffect() => regSlotSpecList.ForEach(team => team.RegBoxShow());

    // --- putting heroes in and taking them out ---

    /// <summary>Into the team on which the hero was dropped.</summary>
    public bool RegUnit(long unitNo, int slotType)
    {
        var isPlaced = Place(unitNo, slotType, Player.goAndStoptargetRegTeamNumber, isShowNotice: true);
        if (isPlaced)
            Save();
        return isPlaced;
    }

    /// <summary>
    /// Skips the notice, but not the checks of lock and kind. It doesn't save either, so that a
    /// caller who places many heroes can save once at the end.
    /// </summary>
    public bool RegUnitForce(long unitNo, int slotType, int teamIndex) => Place(unitNo, slotType, teamIndex, isShowNotice: false);

    bool Place(long unitNo, int place, int teamNumber, bool isShowNotice)
    {
        var team = GetRegSlotSpec(teamNumber);
        if (team == null)
            Log.Error($"팀등록 슬롯 못찾음 ULocalPlayer.Instance.goAndStoptargetRegTeamNumber : {teamNumber}");
        else if (team.IsLock())
            Log.Error("잠겨있는 슬롯에 등록하려했음");
        else if (IsAbleResistTeamUnit(unitNo, team, isShowNotice))
        {
            team.RegUnit(unitNo, place);
            return true;
        }
        return false;
    }

    /// <summary>A team takes no two heroes of one kind. The hero who would be replaced counts, too.</summary>
    public static bool IsAbleResistTeamUnit(long inSlotUnitNO, RegSlotSpec regSlotSpec, bool isShowNotice)
    {
        // A hero without a table row is refused, and no notice is shown.
        if (Tables.GetUnitTable(Player.GetCurrentNetWorkTypeInUnitData(inSlotUnitNO)?.unitTableID ?? 0) is not { } row)
            return false;
        // Another version of a hero has its own id but may share the category, so either match is
        // enough to refuse.
        var isTwice = regSlotSpec.IsSameUnitRegCategory(row.unit_category_ID) || regSlotSpec.IsSameUnitReg(row.id);
        if (isTwice && isShowNotice)
            UISystemDialog.ShowSlideMessage(TextKey.GoAndStopErr_3);
        return !isTwice;
    }

    public void OnTeamUnitClick(long inSlotUnitNO)
    {
        if (inSlotUnitNO == 0)
            UISystemDialog.ShowSlideMessage(TextKey.DragAHeroIntoAPlace);
        else
            RemoveRegUnit(inSlotUnitNO);
    }

    /// <summary>
    /// Nothing is written here; the change reaches the device with the next Save, such as the one
    /// when a run starts.
    /// </summary>
    public void RemoveRegUnit(long unitNo)
    {
        if (regSlotSpecList.Find(team => team.GetSlotType(unitNo) >= 0) is { } team)
            team.RemoveUnit(team.GetSlotType(unitNo));
    }

    public void RemoveAllRagUnit() => regSlotSpecList.ForEach(team => team.RemoveAllUnit());

    public void OnBtnTeamReset()
    {
        RemoveAllRagUnit();
        Save();
    }

    // --- opening a further team ---

    /// <summary>The server only counts the open teams, so the first locked one is the one that can be bought.</summary>
    void OfferNextTeam()
    {
        // When no team is locked, or the server hasn't answered, next is null and every button is
        // hidden.
        var next = mainCtrl.StageWaveInitRes == null ? null : regSlotSpecList.Find(team => team.IsLock());
        regSlotSpecList.ForEach(team => team.teamUnLockBtn.Object.SetActive(team == next));
    }

    public void OnBtnTeamSlotAdd(RegSlotSpec selectSlot)
    {
        // One opening at a time: a second click before the answer is ignored.
        if (!selectSlot.IsLock() || addTeamSelectSlot != null)
            return;
        if (Player.playerWallet.GetUserReource(EWalletType.Cash) < Tables.GetDefineTableValue(DEFINE_VALUE.WAVE_TEAM_RUBY_COST))
        {
            CommonTopMenuPopupManager.getOperatorPopup?.OpenWindow(GetOperatorContentType.GuideRubyCharge);
            return;
        }
        addTeamSelectSlot = selectSlot;
        UGameProtocol.instance.RequestGoAndStopAddTeamOpen(OnResposeSlotAddSuccess, OnResposeSlotAddFail);
    }

    public void OnResposeSlotAddSuccess(object answer)
    {
        var wealth = ((StageWaveTeamSlotOpenRes)answer).UserWealth;
        // The lock must go before OfferNextTeam, which would otherwise find this same team again.
        // The wallet takes the balance from the answer rather than subtracting a price.
        addTeamSelectSlot?.CheckLock(false);
        addTeamSelectSlot = null;
        OfferNextTeam();
        Player.playerWallet.SetUserResource(EWalletType.Cash, wealth.Ruby, wealth.FreeRuby);
    }

    /// <summary>
    /// Frees the way for another try; the team stays locked.
    /// </summary>
    public void OnResposeSlotAddFail(object code) => addTeamSelectSlot = null;
}

/// <summary>Fills the empty teams with the best heroes who are left.</summary>
public sealed class AutoTeamRegCtrl : UIBaseCtrl
{
    public RegUnitListCtrl teams;

    public void OnBtnAutoReg()
    {
        // Best first, by grade, then awakening, then level. Heroes already in a team are left out
        // here, because Place looks only at the team it fills.
        var candidates = (
            from unit in Player.GetCurrentNetWorkTypeInUnitDatas().Values
            where
                Tables.GetUnitTable(unit.unitTableID) is { ExclusiveType: EXCLUSIVE_TYPE.None }
                && !teams.IsTeamRegUnit(unit.unitNo)
            orderby unit.unitGrade descending, unit.ultimateGrade descending, unit.unitLevel descending
            select unit.unitNo
        ).ToList();
        // The search itself places the hero: Find tries the candidates in order until RegUnitForce
        // accepts one, which is then struck from the list. If A and B are of one kind and C of
        // another, the first place takes A, the second passes over B and takes C, and B is left
        // for the next team. When nobody fits, Find returns 0, Remove finds nothing and the place
        // stays empty. Teams that hold even one hero aren't touched.
        foreach (var team in teams.regSlotSpecList.FindAll(team => !team.IsLock() && team.IsEmptySlot()))
            for (var place = 0; place < WaveRun.Places.Length; place++)
                candidates.Remove(candidates.Find(unitNo => teams.RegUnitForce(unitNo, place, team.teamSlotIndex)));
        teams.Save();
    }
}
