/*
 * Finds the first difference between the client's ULocalPlayer and a stored account by running a
 * chain of comparisons joined with ??. Each one yields null on agreement, which lets the next run,
 * and a text on disagreement, which ends the chain. Currency and Stacks bring their values into
 * the form that Compare takes.
 */
using Kestrin.Client;
using Kestrin.Data;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Tests;

/// <summary>Compares what the client believes of the account with what the server has stored.</summary>
static class AccountComparison
{
    /// <summary>The first thing on which they disagree, or nothing.</summary>
    public static string? Difference(_USER_INFO stored)
    {
        var known = ULocalPlayer.Instance.netPlayerData;
        // The order decides which difference is named: a hero missing on one side is reported
        // under "heroes" before skills or expeditions are looked at. Values are brought to the
        // client's form first: paid and free rubies are added up, so 300 and 50 must show as 350
        // Cash, and the level is calculated from the stored experience.
        return Currency(EWalletType.Gold, stored.Gold)
            ?? Currency(EWalletType.Cash, stored.Ruby + stored.FreeRuby)
            ?? Currency(EWalletType.Honor, stored.HonorPoint)
            ?? Currency(EWalletType.FriendShip, stored.FriendshipPoint)
            ?? Currency(EWalletType.Mileage, stored.SummonPoint)
            ?? Currency(EWalletType.GoAndStopCoin, stored.FestivalCoin)
            ?? Currency(EWalletType.DragonCrystal, stored.DragonCrystal)
            ?? Compare("guild", [known.guildNo], [stored.GuildNo])
            ?? Compare("room for heroes", [known.unitInvenMaxCount], [(int)stored.UnitSlotMaxCount])
            ?? Compare("level", [known.userLevel], [UGameStatices.CalculUserLevel(stored.Exp).Item1])
            ?? Compare(
                "heroes",
                known.unitDatas.Values.Select(hero =>
                    (hero.unitNo, hero.unitTableID, hero.unitGrade, hero.unitExp, hero.EquipTitle, hero.isLockUnit)
                ),
                stored._listUnitInfo.Select(hero =>
                    (hero._nUnitNo, hero._nUnitId, (int)hero._nGrade, hero._nExp, hero._nTitleId, hero._bLock)
                )
            )
            ?? Compare(
                "skills and awakening",
                known.unitDatas.Values.Select(hero =>
                    (hero.unitNo, hero.skillLevels[0], hero.skillLevels[1], hero.ultimateGrade)
                ),
                stored._listUnitInfo.Select(hero =>
                    (hero._nUnitNo, hero._nSkillLevel1, hero._nSkillLevel2, (int)hero._nUltimateGrade)
                )
            )
            ?? Compare(
                "expeditions",
                known.unitDatas.Values.Select(hero => (hero.unitNo, hero.exploreCardNo)),
                stored._listUnitInfo.Select(hero => (hero._nUnitNo, hero._nExploreCardNo))
            )
            ?? Compare("titles", known.titleDatas.Keys, stored._listAcquiredTitle)
            ?? Compare("orbs", known.orbDatas.Keys, stored._listOrbInfo.Select(orb => orb.OrbNo))
            ?? Compare(
                "worn orbs",
                known.unitDatas.Values.SelectMany(hero =>
                    hero.EquipOrb.Concat(hero.EquipEmblem).Where(no => no != 0).Select(no => (no, hero.unitNo))
                ),
                stored._listOrbInfo.Where(orb => orb.UnitNo != 0).Select(orb => (orb.OrbNo, orb.UnitNo))
            )
            ?? Compare("costumes", known.costumeDatas.Keys, stored._listCostumeInfo.Select(costume => costume.CostumeNo))
            ?? Compare("items", Stacks(known.collectItemInfoList), Stacks(stored._listCollectItemInfo));
    }

    /// <summary>
    /// An item used up may remain as an entry with quantity 0 on one side and be absent on the
    /// other; dropping zeros makes the two equal.
    /// </summary>
    static IEnumerable<(int, int)> Stacks(List<_COLLECT_ITEM_INFO> items) =>
        items.Where(item => item.Qty != 0).Select(item => (item.Id, item.Qty));

    static string? Currency(EWalletType type, int stored) =>
        Compare($"{type}", [ULocalPlayer.Instance.playerWallet.GetUserReource(type)], [stored]);

    /// <summary>
    /// Compares as sets, so neither order nor repeated elements count. Tuples are equal only if all
    /// their parts are, so a hero whose grade differs appears on both sides, once with each grade.
    /// </summary>
    static string? Compare<T>(string what, IEnumerable<T> client, IEnumerable<T> server)
    {
        // At most three elements of each side are named, which keeps the text short when whole
        // lists differ.
        var onlyClient = string.Join(' ', client.Except(server).Take(3));
        var onlyServer = string.Join(' ', server.Except(client).Take(3));
        // With orbs 1 and 2 on the client and 2 and 3 on the server this gives "orbs: client [1],
        // server [3]". RandomPlayer measures how long a disagreement lasts by this text, so a text
        // that changes starts the measurement anew.
        return onlyClient == "" && onlyServer == "" ? null : $"{what}: client [{onlyClient}], server [{onlyServer}]";
    }
}
