/*
 * Hands out rewards by table and id. Give sends heroes and orbs one at a time through a check for
 * room, opens chests and gives what was in them, and passes other items to GiveItem, which picks
 * the balance, list or stack by the item's kind. Heroes, orbs and friendship points that don't fit
 * go to call.Post instead. AddHero and AddOrb put things in without looking at the room, so other
 * callers have to ask HasRoomForHeroes or HasRoomForOrb first.
 */
using Kestrin.Data;

namespace Kestrin.Server;

/// <summary>Puts heroes, orbs and items into an account. What exceeds a limit comes by mail.</summary>
public sealed class Gifts(Call call)
{
    readonly _USER_INFO info = call.Info;

    /// <param name="option">Grade of a hero; 0 is the one it is born with.</param>
    /// <returns>What the player is shown: one entry for each hero and orb, one for the whole stack of an item.</returns>
    public List<_REWARD_ITEM> Give(eTableType table, int id, int count, int option = 0)
    {
        switch (table)
        {
            case eTableType.UNIT:
                // Heroes are given one after another, so each check sees those before it: with one
                // place left, three heroes make one in the account and two mails.
                return [.. Enumerable.Range(0, count).Select(_ => GiveHero(id, option))];
            case eTableType.ORB:
                return [.. Enumerable.Range(0, count).Select(_ => GiveOrb(id))];
            // The player is shown the contents, not the chest. Each find goes through Give again,
            // so a chest inside a chest is opened too.
            case eTableType.ITEM when KindOf(id) == eItemType.RANDOMBOX:
                return
                [
                    .. Enumerable
                        .Range(0, count)
                        .SelectMany(_ => new Chests(call).Open(id))
                        .SelectMany(found => Give(found.TableType, found.ItemId, found.ItemQty)),
                ];
            default:
                GiveItem(id, count);
                return
                [
                    new _REWARD_ITEM
                    {
                        TableType = eTableType.ITEM,
                        ItemID = id,
                        ItemQty = count,
                    },
                ];
        }
    }

    /// <summary>
    /// The whole count has to fit: with 98 of 100 places taken, 2 fit and 3 do not.
    /// </summary>
    public bool HasRoomForHeroes(int count) => info._listUnitInfo.Count + count <= info.UnitSlotMaxCount;

    public _UNIT_INFO AddHero(int id, int grade = 0)
    {
        var hero = new _UNIT_INFO { _nUnitNo = call.Store.NextNo() };
        // A grade of 0 falls back to the one in the hero's table row.
        hero.SetUnit(id, (byte)(grade > 0 ? grade : call.Tables.GetUnitTable(id)!.grade));
        // Both dates start a day back, which Calendar.IsNewDay takes for a day that is over.
        hero._dtGuildRaidUseDatetime = hero._dtGuildDominationUseDatetime = call.Now.AddDays(-1);
        info._listUnitInfo.Add(hero);
        call.Get<HeroBook>().Met.Add(id);
        return hero;
    }

    /// <param name="chance">Draws the prefix, where the item must come out the same each time.</param>
    public _ORB_INFO AddOrb(int id, Random? chance = null)
    {
        var row = call.Tables.GetOrbTable(id)!;
        var prefixes = call.Tables.GetOrbPrefixTableList().Rows.Where(prefix => prefix.group_id == row.prefix_group_id).ToList();
        // A group without rows gives prefix 0. A chance with the same seed picks the same prefix
        // as long as the table's rows stay the same.
        var prefixID = prefixes.Count == 0 ? 0 : prefixes[(chance ?? call.Random).Next(prefixes.Count)].id;
        // Slots up to 4 make an orb, higher ones an emblem. IsOrb draws the same line, and the two
        // must agree because HasRoomForOrb counts by the type set here.
        var orb = new _ORB_INFO(id, row.slot <= 4 ? eOrb.ORB : eOrb.ORB_EX, prefixID) { OrbNo = call.Store.NextNo() };
        info._listOrbInfo.Add(orb);
        return orb;
    }

    /// <summary>What a full gauge doesn't show stays for the next one.</summary>
    public void AddMileage(int points) => Purse.Add(ref info.SummonPoint, points);

    /// <summary>What heroes wear takes no room in the box.</summary>
    public bool HasRoomForOrb(int id)
    {
        var isOrb = IsOrb(id);
        var limit = call.Tables.GetDefineTableValue(
            isOrb ? UGameDefine.DEFINE_VALUE.ORB_MAX_COUNT : UGameDefine.DEFINE_VALUE.EMBLEM_MAX_COUNT
        );
        // Counts unworn pieces of the same type only. At a limit of 100, 99 leave room for one
        // more and 100 leave none.
        return info._listOrbInfo.Count(orb => orb.UnitNo == 0 && orb.OrbType == (isOrb ? eOrb.ORB : eOrb.ORB_EX)) < limit;
    }

    /// <summary>Orbs and emblems have a box each, and the player has to know which one is full.</summary>
    public ResultCode NoRoomForOrb(int id) => IsOrb(id) ? ResultCode.eORB_INVEN_FULL : ResultCode.eORB_EX_SLOT_INVEN_FULL;

    bool IsOrb(int id) => call.Tables.GetOrbTable(id)!.slot <= 4;

    public bool HasRoomForFriendship(int points) => FriendshipRules.HasRoom(call.Tables, info.FriendshipPoint, points);

    _REWARD_ITEM GiveHero(int id, int grade)
    {
        var shown = new _REWARD_ITEM
        {
            TableType = eTableType.UNIT,
            ItemID = id,
            ItemQty = 1,
            ItemOpt = grade > 0 ? grade : call.Tables.GetUnitTable(id)!.grade,
        };
        // ItemNo is set only for a hero that entered the account. The mail carries the grade as it
        // was asked for, so 0 still means the starting grade, while ItemOpt shows the actual one.
        if (HasRoomForHeroes(1))
            shown.ItemNo = AddHero(id, grade)._nUnitNo;
        else
            call.Post.Send(call.Account, eMailRecv.EVENT, eTableType.UNIT, id, 1, grade);
        return shown;
    }

    _REWARD_ITEM GiveOrb(int id)
    {
        var shown = new _REWARD_ITEM
        {
            TableType = eTableType.ORB,
            ItemID = id,
            ItemQty = 1,
        };
        // Asked again for each orb, so a gift of several fills the box first and the rest go by
        // mail.
        if (HasRoomForOrb(id))
            shown.ItemNo = AddOrb(id).OrbNo;
        else
            call.Post.Send(call.Account, eMailRecv.EVENT, eTableType.ORB, id, 1);
        return shown;
    }

    void GiveItem(int id, int count)
    {
        switch (KindOf(id))
        {
            case eItemType.RUBY:
                call.Purse.AddFreeRuby(count);
                break;
            case eItemType.GOLD:
                call.Purse.AddGold(count);
                break;
            case eItemType.FRIENDSHIP_POINT:
                // The amount is not split: if it doesn't fit as a whole, all of it goes by mail.
                if (HasRoomForFriendship(count))
                    info.FriendshipPoint += count;
                else
                    call.Post.Send(call.Account, eMailRecv.EVENT, eTableType.ITEM, id, count);
                break;
            case eItemType.HONOR_POINT:
                Purse.Add(ref info.HonorPoint, count);
                break;
            case eItemType.STAMINA:
                GiveStamina(id, count);
                break;
            case eItemType.UNIT_TITLE:
                // A title is held once; getting it again changes nothing.
                if (!info._listAcquiredTitle.Contains(id))
                    info._listAcquiredTitle.Add(id);
                break;
            case eItemType.COSTUME:
                GiveCostume(id);
                break;
            // Both kinds go to the same balance, info.SummonPoint.
            case eItemType.MILEAGE_POTION or eItemType.SUMMON_POINT:
                AddMileage(count);
                break;
            case eItemType.COIN:
                Purse.Add(ref info.FestivalCoin, count);
                break;
            case eItemType.DRAGON_CRYSTAL:
                Purse.Add(ref info.DragonCrystal, count);
                break;
            case eItemType.GUILD_MEMBER_POINT:
                // Membership() refuses a player without a guild before any points are added.
                Membership().Earn(call, Membership().Require(call), count);
                break;
            case eItemType.DOMINION_POIONT:
                Membership().Require(call).AddWarPoints(count);
                break;
            // Kinds without a case of their own become a counted stack in the purse.
            default:
                call.Purse.Put(id, count);
                break;
        }
    }

    /// <summary>What only members can be given waits until the player is one.</summary>
    Guild Membership() => Guild.Own(call) ?? throw new Refusal(ResultCode.eGUILD_REWARD_MAIL_FAIL_NOT_EXISTS_GUILD);

    void GiveStamina(int id, int count)
    {
        // Chosen by item id, as these items share the kind STAMINA. A biscuit fills the gauge
        // whatever the count, and ids not named here add to the adventure stamina.
        switch (id)
        {
            case Items.VersusStamina:
                call.Staminas.Add(eStaminaType.Pvp, count);
                break;
            case Items.TowerStamina:
                call.Staminas.Add(eStaminaType.InfinityTower, count);
                break;
            case Items.Biscuit:
                call.Staminas.Fill(eStaminaType.Adventure);
                break;
            default:
                call.Staminas.Add(eStaminaType.Adventure, count);
                break;
        }
    }

    void GiveCostume(int item)
    {
        // The costume's own id differs from the item's, so ownership is checked by the id found in
        // the table. An item without a costume, or one already owned, adds nothing.
        if (
            call.Tables.GetCostumeInfoTableList().Find(costume => costume.item_id == item) is not { } costume
            || info._listCostumeInfo.Exists(owned => owned.CostumeId == costume.id)
        )
            return;
        info._listCostumeInfo.Add(
            new _COSTUME_INFO
            {
                CostumeNo = call.Store.NextNo(),
                CostumeId = costume.id,
                UserNo = info.UserNo,
            }
        );
    }

    /// <summary>
    /// An id without a row in the item table gets kind 0 instead of failing.
    /// </summary>
    eItemType KindOf(int item) => (eItemType)(call.Tables.GetItemTable(item)?.type ?? 0);
}
