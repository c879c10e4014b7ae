using Kestrin.Data;

namespace Kestrin.Server;

/// <summary>What a player starts with.</summary>
static class NewAccount
{
    /// <summary>Linnet, Rook and Pipit: the leader and two partners.</summary>
    static readonly int[] Heroes = [701, 711, 721];

    const short UnitPlaces = 60;
    const int Gold = 5000;

    public static Account Create(GameServer server, string name)
    {
        var account = server.Store.NewAccount(name);
        var info = account.Info;
        (info.Gold, info.UnitSlotMaxCount) = (Gold, UnitPlaces);
        byte slot = 0;
        foreach (var id in Heroes)
        {
            var hero = new _UNIT_INFO { _nUnitNo = server.Store.NextNo() };
            hero.SetUnit(id, (byte)server.Tables.GetUnitTable(id)!.grade);
            info._listUnitInfo.Add(hero);
            info._listTeamInfo.Add(new _TEAM_INFO { UnitNo = hero._nUnitNo, UnitID = id, TeamSlot = slot++ });
        }
        info.LeaderUnitNo = info._listUnitInfo[0]._nUnitNo;
        return account;
    }
}
