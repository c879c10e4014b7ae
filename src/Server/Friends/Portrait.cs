/*
 * Turns an account's saved data into what other players get to see of it: friend entries, search
 * results and social channel entries. It starts from an account or from a number to look up, and
 * the properties work their values out on demand from the account, the tables and the call's
 * clock. The methods that build the entries put these values together and pass heroes through
 * Show, which adds the costume.
 */
using Kestrin.Data;

namespace Kestrin.Server;

/// <summary>The public profile of an account.</summary>
sealed class Portrait(Call call, Account account)
{
    /// <summary>Heroes of the first team that friends may see and borrow.</summary>
    const int Lent = 3;

    static readonly TimeSpan Watch = TimeSpan.FromHours(5);

    readonly _USER_INFO info = account.Info;

    public Portrait(Call call, long userNo)
        : this(call, call.Store.LookAt(userNo) ?? throw new Refusal(ResultCode.eUSER_SEARCH_NOT_FOUND_USER)) { }

    public _USER_INFO Info => info;

    public int Level => LevelRules.OfAccount(call.Tables, info.Exp).Level;

    /// <summary>
    /// Falls back to the first hero owned and then to a blank one, so callers needn't check for
    /// null.
    /// </summary>
    public _UNIT_INFO Leader => account.FindHero(info.LeaderUnitNo) ?? info._listUnitInfo.FirstOrDefault() ?? new _UNIT_INFO();

    public _COSTUME_INFO LeaderCostume => CostumeOf(Leader);

    public string GuildName => info.GuildNo == 0 ? "" : Guild.Of(call.Store, info.GuildNo).Info.Name;

    /// <summary>Who asks is here now. Neighbours are also seen at simulated visits.</summary>
    public DateTime LastSeen
    {
        get
        {
            if (account == call.Account)
                return call.Now;
            var since = account.Get<Session>().Since;
            if (!Neighbours.Of(call.Store).Contains(account.No))
                return since;
            var visit = LastVisit();
            // A Since that lies after now, as when the clock was set back, loses to the visit.
            return since > visit && since <= call.Now ? since : visit;
        }
    }

    /// <summary>A neighbour looks in once in each watch, at a minute of its own.</summary>
    DateTime LastVisit()
    {
        // Account 7 in watch 10 comes at minute (7 * 37 + 10 * 53) % 300 = 189, in watch 9 at
        // minute 136. Until minute 189 of watch 10 the visit of watch 9 counts, so the result
        // isn't in the future.
        var watch = call.Now.Ticks / Watch.Ticks;
        var visit = VisitIn(watch);
        return visit <= call.Now ? visit : VisitIn(watch - 1);

        DateTime VisitIn(long watch) =>
            new DateTime(watch * Watch.Ticks, DateTimeKind.Utc).AddMinutes((account.No * 37 + watch * 53) % Watch.TotalMinutes);
    }

    /// <summary>The highest tower floor that this player has cleared; 0 for none.</summary>
    public int TowerStage => info._dicClearedStage.GetValueOrDefault(Tower);

    public const int Tower = UGameDefine.const_beginTowerTableID;

    /// <summary>
    /// A slot whose hero isn't found drops out and later ones move up: if the second of three is
    /// missing, ToFriend shows the others with SlotNo 0 and 1.
    /// </summary>
    public List<_UNIT_INFO> Team(eTeamType team) =>
        [
            .. info
                ._listTeamInfo.Where(slot => slot.TeamType == (byte)team)
                .OrderBy(slot => slot.TeamSlot)
                .Select(slot => account.FindHero(slot.UnitNo))
                .OfType<_UNIT_INFO>(),
        ];

    public _FRIEND_USER_INFO ToFriend(_FRIEND_BASE_INFO bond)
    {
        var friend = new _FRIEND_USER_INFO
        {
            UserName = info.UserName,
            UserExp = info.Exp,
            LoginDateTime = LastSeen,
            GuildName = GuildName,
            Unit = [.. Team(eTeamType.STAGE_1).Take(Lent).Select(Show)],
        };
        friend.Copy(bond);
        return friend;
    }

    public _FRIEND_SEARCH_INFO ToSearchResult() =>
        new()
        {
            UserName = info.UserName,
            UserNo = info.UserNo,
            UserExp = info.Exp,
            LoginDateTime = LastSeen,
            Unit = Show(Leader, 0),
        };

    /// <param name="id">The player's on the social channel.</param>
    public _FRIEND_OUT_GAME_INFO ToChannelFriend(string id, eFriendState state) =>
        new()
        {
            UserPlatformID = id,
            StateType = state,
            UserName = info.UserName,
            UserNo = info.UserNo,
            UserExp = info.Exp,
            LoginDateTime = LastSeen,
            Unit = Show(Leader, 0),
        };

    /// <summary>
    /// Without the check for 0, a blank hero would match a costume whose UnitNo is 0.
    /// </summary>
    public _COSTUME_INFO CostumeOf(_UNIT_INFO hero) =>
        info._listCostumeInfo.Find(costume => hero._nUnitNo != 0 && costume.UnitNo == hero._nUnitNo) ?? new _COSTUME_INFO();

    _FRIENDS_UNIT Show(_UNIT_INFO hero, int slot) =>
        new()
        {
            NO = hero._nUnitNo,
            ID = hero._nUnitId,
            Exp = hero._nExp,
            Grade = hero._nGrade,
            UltimateGrade = hero._nUltimateGrade,
            SlotNo = (byte)slot,
            Skill1Level = (byte)hero._nSkillLevel1,
            Skill2Level = (byte)hero._nSkillLevel2,
            Costume = CostumeOf(hero),
        };
}
