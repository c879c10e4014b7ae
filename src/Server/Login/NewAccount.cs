/*
 * Creates an account in the store and fills it with gold, a team, packages and a welcome mail.
 * Login calls it only once the name has passed its checks and no account has it; Create repeats
 * none of them.
 */
using Kestrin.Data;

namespace Kestrin.Server;

/// <summary>What a player starts with.</summary>
static class NewAccount
{
    /// <summary>The starting team; the first one is the leader.</summary>
    static readonly int[] FirstHeroes = [701, 711, 721];

    const short Places = 60;
    const int Gold = 5000;
    const int RubiesForSigning = 100;

    /// <param name="title">What came of the questions at the sign-in; 0 without them.</param>
    public static Account Create(GameServer server, string name, int title = 0)
    {
        var account = server.Store.NewAccount(name);
        var call = new Call(server, account);
        var info = account.Info;
        info.Gold = Gold;
        info.UnitSlotMaxCount = Places;
        info.UserType = eAttendanceUserType.USER_NEW;
        if (server.Tables.GetTutorialTitle().Exists(row => row.unit_title_id == title))
            info._listAcquiredTitle.Add(title);
        // Slots follow the order of FirstHeroes: 701 gets 0, 711 gets 1, 721 gets 2.
        byte slot = 0;
        foreach (var hero in FirstHeroes.Select(id => call.Gifts.AddHero(id)))
            info._listTeamInfo.Add(
                new _TEAM_INFO
                {
                    UnitNo = hero._nUnitNo,
                    UnitID = hero._nUnitId,
                    TeamSlot = slot++,
                }
            );
        // Must come after the loop that adds the heroes, as the index throws on an empty list.
        info.LeaderUnitNo = info._listUnitInfo[0]._nUnitNo;
        info._listPackageInfo.AddRange(Parcels.Welcome(call.Now));
        // These rubies come by mail, so the player has them only after receiving it.
        call.Post.Send(account, eMailRecv.NOTIFY, eTableType.ITEM, Items.Ruby, RubiesForSigning);
        return account;
    }
}
