using System.Numerics;
using Kestrin.Data;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Client;

/// <summary>Selections that one screen leaves for the next, which reads them and usually resets them.</summary>
public partial class LobbyMenuData
{
    readonly List<long> currentUnitLists = [];

    /// <summary>What the screens before each link worked on, with the length of the back stack behind the linked screen.</summary>
    readonly Stack<(long UnitNo, EEquipItemType EquipType, eTeamType? Team, int Depth)> beforeLinks = [];

    public long CurrentTargetUnitUID;
    public ETeamSlotType CurrentSlotType = ETeamSlotType.TeamSlot_INVALID;

    /// <summary>The team whose editor has opened a hero's page; nothing stands for the present stage team.</summary>
    public eTeamType? editedTeamType;

    /// <summary>How far the list of heroes was scrolled.</summary>
    public float CurrentScrollViewPosY;
    public EEquipItemType CurrentEquipType = EEquipItemType.None;

    public int SelectSummonEventID,
        SelectUnitTableID;
    public int CurrentMileage = -1;
    public int SelectCostumeLinkTableID,
        SelectCostumeGroupID;
    public INFINITY_TOWER_VIEW infinityTowerView;
    public REGION_RAID_VIEW regionRaidView = REGION_RAID_VIEW.None;
    public EPVPPageType CurrentPVPPageType;
    public VIEW_TYPE CurrentGuildDominionViewType;
    public StageReadyType CurrentGuildRaidView = StageReadyType.None;
    public DIFFICULTY CurrentGuildRaidDifficulty = DIFFICULTY.None;
    public long CurrentGuildRaidBossStageNo;

    /// <summary>The hero whose evaluations are open.</summary>
    public UNetworkUnitData? evaluteUnitData;

    /// <summary>The hero that another screen has handed over, with its slot. It counts once.</summary>
    public (long UnitNo, ETeamSlotType Slot) TakeTargetUnit()
    {
        var target = (CurrentTargetUnitUID, CurrentSlotType);
        CurrentTargetUnitUID = 0;
        CurrentSlotType = ETeamSlotType.TeamSlot_INVALID;
        return target;
    }

    /// <summary>Before a link leaves the present screen. The way back will lead to the same hero, whoever is chosen meanwhile.</summary>
    public void LeaveByLink() => KeepHero(sceneStack.Count + 1);

    void KeepHero(int depth) => beforeLinks.Push((CurrentTargetUnitUID, CurrentEquipType, editedTeamType, depth));

    /// <summary>For links to a screen of the leader's. The way back leads to the hero from before.</summary>
    public void LinkToLeader()
    {
        KeepHero(sceneStack.Count);
        CurrentTargetUnitUID = Player.netPlayerData.GetStageTeamData(ETeamArray.Team_1)[ETeamSlotType.TeamSlot_Leader];
    }

    /// <summary>Before the back button shows the screen on top of the stack.</summary>
    public void ReturnFromLink()
    {
        while (beforeLinks.TryPeek(out var before) && sceneStack.Count <= before.Depth)
        {
            CurrentTargetUnitUID = before.UnitNo;
            CurrentEquipType = before.EquipType;
            editedTeamType = before.Team;
            beforeLinks.Pop();
        }
    }

    /// <summary>The way back to the guild raid leads to this boss again, on this page.</summary>
    public void RememberRaidBoss(StageReadyType page, DIFFICULTY difficulty, long stageNo)
    {
        CurrentGuildRaidView = page;
        CurrentGuildRaidDifficulty = difficulty;
        CurrentGuildRaidBossStageNo = stageNo;
    }

    public void ClearReserve()
    {
        TakeTargetUnit();
        CurrentScrollViewPosY = 0;
        CurrentEquipType = EEquipItemType.None;
        CurrentGuildRaidView = StageReadyType.None;
        CurrentGuildRaidBossStageNo = 0;
        currentUnitLists.Clear();
    }

    /// <summary>Whoever has left a screen for home by another way than back begins it on its first page the next time.</summary>
    public void ForgetPages()
    {
        DeleteSceneTopStack(true);
        DeleteTopMenuStack(true);
        CurrentPVPPageType = EPVPPageType.ContentsHub;
        Player.pvpTopRankScrollPos = Vector2.Zero;
        Player.pvpFriendRankScrollPos = Vector2.Zero;
        CurrentGuildRaidView = StageReadyType.None;
        CurrentGuildRaidBossStageNo = 0;
        Player.guildAchieveHistory = MISS_KIM_LINK_SCENE_DETAIL.None;
        CurrentGuildDominionViewType = VIEW_TYPE.None;
        regionRaidView = REGION_RAID_VIEW.None;
        infinityTowerView = INFINITY_TOWER_VIEW.Tower;
        Player.playerSceneData.stageReturnType = UPlayerSceneData.EReturnLobbyType.None;
        Player.isDirectLinkGoBackAchieve = false;
    }

    public void SetCurrentUnitList(IEnumerable<long> units)
    {
        currentUnitLists.Clear();
        currentUnitLists.AddRange(units);
    }

    /// <summary>The heroes for previous and next: those noted here, otherwise all of the account that is shown.</summary>
    public List<long> GetCurrentUnitList()
    {
        if (currentUnitLists.Count == 0)
            currentUnitLists.AddRange(Player.GetCurrentNetWorkTypeInUnitDatas().Keys);
        return currentUnitLists;
    }
}
