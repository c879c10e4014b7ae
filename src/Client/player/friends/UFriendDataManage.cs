using Kestrin.Data;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Client;

/// <summary>The friend list, and a built-in friend so that every player can borrow a hero.</summary>
public sealed class UFriendDataManage
{
    const int ExperienceFriendRank = 5;

    public readonly List<UFriendData> friendListDatas = [];

    UFriendData? experienceFriend;

    public void SettingFriendList(List<_FRIEND_USER_INFO> friends)
    {
        // The chat asks for the list during a battle, too. Until its end whoever has lent a hero stays as they were, although they
        // may have changed the team or ended the friendship: each zone looks for the hero anew.
        var lender = UGameStatices.IsInGameScene(Player.loadingToNextSceneMode)
            ? FindFriendUserNo(Player.joinFriendUnitData.friendUserNo)
            : null;
        friendListDatas.Clear();
        friendListDatas.AddRange(friends.Where(info => info.nUserNo != lender?.userNo).Select(info => new UFriendData(info)));
        if (lender != null)
            friendListDatas.Add(lender);
    }

    public void ModifyFriendData(List<_FRIEND_USER_INFO> friends) => friends.ForEach(ModifyFriendData);

    /// <summary>A friend who changed moves to the end of the list.</summary>
    public void ModifyFriendData(_FRIEND_USER_INFO info)
    {
        Remove(info.nUserNo);
        friendListDatas.Add(new UFriendData(info));
    }

    public void DeleteFriendData(FriendRemoveRes res) => Remove(res.RemovedUserNo);

    void Remove(long userNo) => friendListDatas.RemoveAll(friend => friend.userNo == userNo);

    public List<UFriendData> GetFriendListByType(eFriendState state) =>
        friendListDatas.FindAll(friend => friend.eFriendType == state);

    public UFriendData? FindFriendUserNo(long userNo) => friendListDatas.Find(friend => friend.userNo == userNo);

    /// <summary>A friend, or asked already: a second request would only be refused.</summary>
    public bool IsInvited(long userNo) =>
        FindFriendUserNo(userNo) is { eFriendType: eFriendState.REQUEST or eFriendState.FRIEND };

    public static _FRIENDS_UNIT? GetLastLeaderUnit(List<_FRIENDS_UNIT> units) => units.FirstOrDefault();

    public UFriendData? GetExperienceFriendData() => experienceFriend;

    /// <summary>Whether it has helped today already. The whole date counts: a week later the day would have the same name.</summary>
    public static bool HasExperienceFriendHelped => UClientGameDataUtil.clientData.experienceFriendToday == Today;

    public static void NoteExperienceFriendsHelp()
    {
        UClientGameDataUtil.clientData.experienceFriendToday = Today;
        UClientGameDataUtil.SaveClientData();
    }

    static string Today => $"{Player.GetNowTime():yyyy-MM-dd}";

    /// <summary>The built-in friend has other heroes on each day of the week, at maximum level.</summary>
    public void MakeExperienceFriendData()
    {
        var now = Player.GetNowTime();
        var heroes = Tables.GetExperienceTableList().Find(row => row.show_week == (int)now.DayOfWeek);
        int[] units = heroes == null ? [] : [heroes.unit_id_slot1, heroes.unit_id_slot2, heroes.unit_id_slot3];
        experienceFriend = new UFriendData(
            new _FRIEND_USER_INFO
            {
                UserName = "ExperienceFriend",
                nState = eFriendState.FRIEND,
                nFriendType = eFriend.INGAME,
                nUserFRank = ExperienceFriendRank,
                pointSendDateTime = now,
                regDateTime = now,
                LoginDateTime = now,
                withFriendDateTime = now.AddDays(-2), // not yet used today
                Unit = [.. units.Select(FullyGrown).OfType<_FRIENDS_UNIT>()],
            },
            isExperienceFriend: true
        );
    }

    /// <summary>Its table id doubles as its number.</summary>
    static _FRIENDS_UNIT? FullyGrown(int unitTableID)
    {
        var tables = Tables;
        if (tables.GetUnitTable(unitTableID) is not { } unit)
            return null;
        var level = LevelRules.MaxHeroLevel(Tables, unit.grade);
        if (tables.GetUnitExpTableList().Find(row => row.grade == unit.grade && row.level == level) is not { } top)
            return null;
        var skillLevel = (byte)tables.GetDefineTableValue(DEFINE_VALUE.SKILL_LEVEL_MAX_COUNT);
        return new _FRIENDS_UNIT
        {
            NO = unitTableID,
            ID = unitTableID,
            Grade = (byte)unit.grade,
            UltimateGrade = (byte)unit.grade,
            Exp = top.exp_min,
            Skill1Level = skillLevel,
            Skill2Level = skillLevel,
        };
    }
}
