/*
 * Turns a friend record from the server into user data whose heroes can be looked up by number.
 * The constructor copies the plain fields, then FriendUnitSetting fills the inherited hero and
 * costume collections together with the display order. Most fields are readonly, so
 * UFriendDataManage replaces the whole object when a friend changes.
 */
using Kestrin.Data;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Client;

/// <summary>A friend, or somebody who asked or was asked, with the heroes that can be borrowed.</summary>
public sealed class UFriendData : UNetworkUserData
{
    public readonly eFriendState eFriendType;
    public readonly int friendRankLevel,
        friendRankExp;
    public readonly DateTime friendLastLoginTime,
        friendResistTime;
    public readonly DateTime friendPointSendTime,
        friendWithTime; // last gift, last hero borrowed
    public readonly string friendGuildName;
    public readonly bool isFaceBookFriend,
        isExperienceFriend;

    /// <summary>The shown heroes in order, 0 for an empty place. The first is the leader.</summary>
    public readonly List<long> teamLeaderUnitNos = [];

    public Dictionary<int, int> friendClearStageData = [];

    public UFriendData(_FRIEND_USER_INFO info, bool isExperienceFriend = false)
    {
        userNo = info.nUserNo;
        userNick = info.UserName;
        SetUserLevel(info.UserExp);
        eFriendType = info.nState;
        friendRankLevel = info.nUserFRank;
        friendRankExp = info.nUserFRankExp;
        friendLastLoginTime = info.LoginDateTime;
        friendResistTime = info.regDateTime;
        friendPointSendTime = info.pointSendDateTime;
        friendWithTime = info.withFriendDateTime;
        friendGuildName = info.GuildName;
        isFaceBookFriend = info.nFriendType == eFriend.FACEBOOK;
        this.isExperienceFriend = isExperienceFriend;
        FriendUnitSetting(info.Unit);
    }

    public void FriendUnitSetting(List<_FRIENDS_UNIT> units)
    {
        // All three collections are emptied together, so a repeated call leaves no hero or costume
        // of the former team.
        unitDatas.Clear();
        costumeDatas.Clear();
        teamLeaderUnitNos.Clear();
        foreach (var unit in units)
        {
            // Added before the checks below, so that places keep their order: numbers 7, -1, 9
            // become 7, 0, 9. A hero whose table row is missing keeps its number here but has no
            // entry in unitDatas.
            teamLeaderUnitNos.Add(Math.Max(0, unit.NO));
            if (unit.NO < 1 || Tables.GetUnitTable(unit.ID) == null)
                continue;
            // With a repeated number the first hero stays, and no exception is thrown.
            unitDatas.TryAdd(
                unit.NO,
                new UNetworkUnitData(
                    unit.NO,
                    unit.ID,
                    unit.Grade,
                    unit.UltimateGrade,
                    unit.Exp,
                    unit.Skill1Level,
                    unit.Skill2Level,
                    costumeNo: unit.Costume.CostumeNo,
                    costumeTableID: unit.Costume.CostumeId,
                    networkType: EUnitNetworkType.Friend
                )
            );
            if (unit.Costume.CostumeNo != 0)
                AddCostumeData(unit.Costume);
        }
    }

    /// <summary>
    /// Takes a copy, so later changes to the caller's dictionary do not show here.
    /// </summary>
    public void FriendClearStageSetting(Dictionary<int, int> cleared) => friendClearStageData = new(cleared);
}
