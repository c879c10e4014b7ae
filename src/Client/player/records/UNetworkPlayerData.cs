using Kestrin.Data;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Client;

/// <summary>The player's own account: mailbox, notices, and which kinds of heroes are new.</summary>
public sealed class UNetworkPlayerData : UNetworkUserData
{
    /// <summary>Extra achievements for inviting friends.</summary>
    public const int FriendInvitations = 3;

    public readonly Dictionary<long, UNetworkMailData> netMailData = [];
    public bool isHasMail,
        isHasSpecialMail; // unread
    public long guildNo; // 0 for none
    public string blockChatEndTime = ""; // the end of a ban from the chat

    // For the result screens of the last stage.
    public bool isAccountLevelUp,
        isUnitMaxLevel;
    public List<_OBTAIN_ITEM> unitMaxLevelRewards = [];
    public readonly List<long> unitMaxLevelUnitNoList = [];

    public readonly List<_EXACHIEVE_INFO> facebookInviteAchievementList = [];

    // Kinds of heroes the player ever had, and those of them not yet looked at: in the hero book, and in the summon screens.
    public readonly HashSet<int> acquiredUnitList = [],
        newUnitList = [];
    public readonly HashSet<int> acquiredUnitList4Summon = [],
        newUnitList4Summon = [];

    protected override void OnUnit(int unitTableID)
    {
        AddNewUnit(unitTableID);
        AddNewUnit4Summon(unitTableID);
    }

    public void AddNewUnit(int unitTableID) => AddNew(unitTableID, acquiredUnitList, newUnitList);

    public void AddNewUnit4Summon(int unitTableID) => AddNew(unitTableID, acquiredUnitList4Summon, newUnitList4Summon);

    /// <summary>Until the server has said which kinds are known none is new.</summary>
    static void AddNew(int unitTableID, HashSet<int> known, HashSet<int> fresh)
    {
        if (known.Count > 0 && !known.Contains(unitTableID))
            fresh.Add(unitTableID);
    }

    public void SetAcquiredUnitList(List<int> units) => Replace(acquiredUnitList, units);

    public void SetAcquiredUnitList4Summon(List<int> units) => Replace(acquiredUnitList4Summon, units);

    static void Replace(HashSet<int> known, List<int> units)
    {
        known.Clear();
        known.UnionWith(units);
    }

    public bool IsAcquiredUnit(int unitTableID) => acquiredUnitList.Contains(unitTableID);

    public bool IsNewUnit(int unitTableID) => newUnitList.Contains(unitTableID);

    public bool IsAcquiredUnit4Summon(int unitTableID) => acquiredUnitList4Summon.Contains(unitTableID);

    public bool IsNewUnit4Summon(int unitTableID) => newUnitList4Summon.Contains(unitTableID);

    /// <summary>The player has looked at it.</summary>
    public void DeleteNewUnit(int unitTableID)
    {
        if (newUnitList.Remove(unitTableID))
            acquiredUnitList.Add(unitTableID);
    }

    public void DeleteNewUnit4Summon(int unitTableID)
    {
        if (newUnitList4Summon.Remove(unitTableID))
            acquiredUnitList4Summon.Add(unitTableID);
    }

    public void SetFaceBookInviteAchievementList(List<_EXACHIEVE_INFO> achievements)
    {
        facebookInviteAchievementList.Clear();
        facebookInviteAchievementList.AddRange(
            achievements.Where(info => Tables.GetExAchieveTable(info.exAchieveId)?.exachieve_group_id == FriendInvitations)
        );
    }

    /// <summary>Finds the heroes of the stage team that reached their highest level in the battle just won.</summary>
    public void CollectIngameUnitMaxLevelUnitNo()
    {
        unitMaxLevelUnitNoList.Clear();
        var before = Player.playerSceneData.ingameStartUnitLevel;
        var team = CurrStageTeamData.AllUnitNos;
        for (var slot = 0; slot < team.Length; slot++)
            if (
                FindUnitData(team[slot]) is { } unit
                && before[slot] != -1
                && before[slot] != unit.unitLevel
                && unit.unitLevel == LevelRules.MaxHeroLevel(Tables, unit.unitGrade)
            )
                unitMaxLevelUnitNoList.Add(unit.unitNo);
    }

    public void DeleteMail(long mailNo) => netMailData.Remove(mailNo);

    /// <summary>Only these remain in the mailbox.</summary>
    public void DeleteMail(List<_MAIL_INFO> remaining)
    {
        netMailData.Clear();
        foreach (var mail in remaining)
            netMailData[mail.MailNo] = new UNetworkMailData(mail);
    }
}
