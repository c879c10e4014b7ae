/*
 * Messages for the actions a player takes in guild domination: building, fighting, collecting,
 * using items, placing defence teams, and checking or restoring stamina and units. Requests that
 * concern a map name it with a GUILD_DOMINATION_SIMPLE_MAP, and their responses return a
 * GUILD_DOMINATION_MAP, often with the user's domination and stamina state. A battle takes two
 * exchanges, start and end, with a BattleToken in the first response and the second request. Each
 * class gives its Packet value to Protocol, and Fields passes its data to Wire in layout order.
 */
namespace Kestrin.Data;

public sealed class GuildDominationBuildReq() : Protocol(Packet.GuildDominationBuildReq)
{
    public eGuildDominationLeague League;
    /// <summary>
    /// The short form of the map goes out and the full form comes back in the response under the
    /// same field name, TargetMap. The two are different types, so one cannot be assigned to the
    /// other directly.
    /// </summary>
    public GUILD_DOMINATION_SIMPLE_MAP TargetMap = new();
    public int TileId;
    public byte Upgrade;

    public override void Fields(Wire wire)
    {
        // League is an enum passed as a byte, so its members must have values from 0 to 255. It
        // comes first in the build, battle, collect and use-item requests.
        wire.Byte(ref League);
        wire.Record(ref TargetMap);
        wire.Int(ref TileId);
        wire.Byte(ref Upgrade);
    }
}

public sealed class GuildDominationBuildRes() : Protocol(Packet.GuildDominationBuildRes)
{
    public GUILD_DOMINATION_MAP TargetMap = new();
    public _Guild_Domination_User DominationUser = new();
    public _STAMINA_INFO Stamina = new();

    public override void Fields(Wire wire)
    {
        // Map, user, stamina: GuildDominationCollectResourceRes uses the same three in the same
        // order, and GuildDominationUseItemRes starts with them. Code that refreshes state can
        // treat these parts alike.
        wire.Record(ref TargetMap);
        wire.Record(ref DominationUser);
        wire.Record(ref Stamina);
    }
}

public sealed class GuildDominationBattleStartReq() : Protocol(Packet.GuildDominationBattleStartReq)
{
    public eGuildDominationLeague League;
    public GUILD_DOMINATION_SIMPLE_MAP TargetMap = new();
    /// <summary>
    /// Unit numbers as longs, in team order if the caller put them so, since a list keeps its
    /// order. The end request has a list of the same name and type, so the same team can be given
    /// again.
    /// </summary>
    public List<long> ListTeamUnitNo = [];

    public override void Fields(Wire wire)
    {
        wire.Byte(ref League);
        wire.Record(ref TargetMap);
        wire.Numbers(ref ListTeamUnitNo);
    }
}

public sealed class GuildDominationBattleStartRes() : Protocol(Packet.GuildDominationBattleStartRes)
{
    public GUILD_DOMINATION_MAP TargetMap = new();
    public List<_Guild_Domination_Battle_User> ListEnemy = [];
    /// <summary>
    /// BattleEndReq has a string of the same name, so keep this value until the battle is over and
    /// copy it there unchanged.
    /// </summary>
    public string BattleToken = "";
    public _STAMINA_INFO Stamina = new();

    public override void Fields(Wire wire)
    {
        wire.Record(ref TargetMap);
        wire.List(ref ListEnemy);
        wire.Text(ref BattleToken);
        wire.Record(ref Stamina);
    }
}

public sealed class GuildDominationBattleEndReq() : Protocol(Packet.GuildDominationBattleEndReq)
{
    public eGuildDominationLeague League;
    public GUILD_DOMINATION_SIMPLE_MAP TargetMap = new();
    /// <summary>
    /// A raw byte rather than an enum or a bool, so more than two results can be told apart, and
    /// nothing here limits it to known values.
    /// </summary>
    public byte BattleResult;
    /// <summary>
    /// These two stand between the result and the team list, and the user comes before the guild,
    /// the reverse of the order used in the guild management requests. Both are longs, so a swap
    /// would not be caught by the compiler.
    /// </summary>
    public long UserNo,
        GuildNo;
    public List<long> ListTeamUnitNo = [];
    public string BattleToken = "";
    public List<_Guild_Domination_DefenseTeam_Battle_Result> listEnmeyTeam = [];
    public List<_Guild_Domination_Battle_End_Event> ListBattleEvent = [];

    public override void Fields(Wire wire)
    {
        wire.Byte(ref League);
        wire.Record(ref TargetMap);
        wire.Byte(ref BattleResult);
        wire.Long(ref UserNo);
        wire.Long(ref GuildNo);
        wire.Numbers(ref ListTeamUnitNo);
        wire.Text(ref BattleToken);
        // The two closing lists hold different things: results per defence team, then battle
        // events. Both use the same List call, so their order has to be kept by hand. Either may
        // be empty.
        wire.List(ref listEnmeyTeam);
        wire.List(ref ListBattleEvent);
    }
}

public sealed class GuildDominationBattleEndRes() : Protocol(Packet.GuildDominationBattleEndRes)
{
    public GUILD_DOMINATION_MAP TargetMap = new();
    /// <summary>
    /// One record, not a list, and it starts as a default object. A battle without a bonus
    /// therefore still carries a record here, and a receiver should look at its contents rather
    /// than test for null.
    /// </summary>
    public _REWARD_ITEM BonusReward = new();
    public List<_UNIT_USE_LIMIT> ListUnit = [];
    public bool IsGameEnd;
    public long WinGuildNo;
    public List<_Guild_Domination_User_Unit_Use_Limit> ListEnemyUserLimit = [];
    public List<_Guild_Domination_Battle_End_Event> ListBattleEvent = [];

    public override void Fields(Wire wire)
    {
        wire.Record(ref TargetMap);
        wire.Record(ref BonusReward);
        wire.List(ref ListUnit);
        // WinGuildNo is passed whether or not the game has ended. While IsGameEnd is false it is 0
        // unless someone set it, so read the flag before using the number.
        wire.Bool(ref IsGameEnd);
        wire.Long(ref WinGuildNo);
        wire.List(ref ListEnemyUserLimit);
        // The events have the same element type as in the request, so a list received there can be
        // put in the response without conversion.
        wire.List(ref ListBattleEvent);
    }
}

public sealed class GuildDominationCollectResourceReq() : Protocol(Packet.GuildDominationCollectResourceReq)
{
    public eGuildDominationLeague League;
    public GUILD_DOMINATION_SIMPLE_MAP TargetMap = new();
    /// <summary>
    /// An int tile number only means something together with the map before it, which is why both
    /// are sent, as in the build request.
    /// </summary>
    public int TileId;

    public override void Fields(Wire wire)
    {
        wire.Byte(ref League);
        wire.Record(ref TargetMap);
        wire.Int(ref TileId);
    }
}

public sealed class GuildDominationCollectResourceRes() : Protocol(Packet.GuildDominationCollectResourceRes)
{
    public GUILD_DOMINATION_MAP TargetMap = new();
    public _Guild_Domination_User DominationUser = new();
    public _STAMINA_INFO Stamina = new();

    public override void Fields(Wire wire)
    {
        wire.Record(ref TargetMap);
        wire.Record(ref DominationUser);
        wire.Record(ref Stamina);
    }
}

public sealed class GuildDominationUseItemReq() : Protocol(Packet.GuildDominationUseItemReq)
{
    public eGuildDominationLeague League;
    public GUILD_DOMINATION_SIMPLE_MAP TargetMap = new();
    public eGuildDominationItem Item;
    public byte CostType;

    public override void Fields(Wire wire)
    {
        wire.Byte(ref League);
        wire.Record(ref TargetMap);
        // Two bytes in a row, the item enum and then the raw CostType. Both go through Byte, so
        // changing their order would compile and mix up the item with the way it is paid for.
        wire.Byte(ref Item);
        wire.Byte(ref CostType);
    }
}

public sealed class GuildDominationUseItemRes() : Protocol(Packet.GuildDominationUseItemRes)
{
    public GUILD_DOMINATION_MAP TargetMap = new();
    public _Guild_Domination_User DominationUser = new();
    public _STAMINA_INFO Stamina = new();
    /// <summary>
    /// Two separate ints, with Ruby before FreeRuby. The multi-map, unit reset and stamina recovery
    /// responses keep this order too, so one routine can update the balances from any of them.
    /// </summary>
    public int Ruby,
        FreeRuby;

    public override void Fields(Wire wire)
    {
        wire.Record(ref TargetMap);
        wire.Record(ref DominationUser);
        wire.Record(ref Stamina);
        wire.Int(ref Ruby);
        wire.Int(ref FreeRuby);
    }
}

public sealed class GuildDominationUseItemMultiMapReq() : Protocol(Packet.GuildDominationUseItemMultiMapReq)
{
    public eGuildDominationLeague League;
    /// <summary>
    /// The list takes the place of the single TargetMap in GuildDominationUseItemReq; item and cost
    /// type are given once and so apply to the request as a whole. With three maps there are three
    /// records but still one Item and one CostType.
    /// </summary>
    public List<GUILD_DOMINATION_SIMPLE_MAP> ListTargetMap = [];
    public eGuildDominationItem Item;
    public byte CostType;

    public override void Fields(Wire wire)
    {
        wire.Byte(ref League);
        wire.List(ref ListTargetMap);
        wire.Byte(ref Item);
        wire.Byte(ref CostType);
    }
}

public sealed class GuildDominationUseItemMultiMapRes() : Protocol(Packet.GuildDominationUseItemMultiMapRes)
{
    public List<GUILD_DOMINATION_MAP> ListTargetMap = [];
    public _Guild_Domination_User DominationUser = new();
    public _STAMINA_INFO Stamina = new();
    public int Ruby,
        FreeRuby;
    public List<_Guild_Domination_User_Unit_Use_Limit> ListUserLimit = [];

    public override void Fields(Wire wire)
    {
        // Maps come back as a list of full records. Nothing in the message ties a map to its place
        // in the request, so a receiver should match them by their contents, not by index.
        wire.List(ref ListTargetMap);
        wire.Record(ref DominationUser);
        wire.Record(ref Stamina);
        wire.Int(ref Ruby);
        wire.Int(ref FreeRuby);
        wire.List(ref ListUserLimit);
    }
}

public sealed class GuildDominationDefenseTeamSetReq() : Protocol(Packet.GuildDominationDefenseTeamSetReq)
{
    /// <summary>
    /// The defence team requests start with the map and carry no League, unlike the build, battle
    /// and item requests. Adding one at the front would shift every later value.
    /// </summary>
    public GUILD_DOMINATION_SIMPLE_MAP TargetMap = new();
    public eTeamType TeamType;

    public override void Fields(Wire wire)
    {
        wire.Record(ref TargetMap);
        wire.Byte(ref TeamType);
    }
}

public sealed class GuildDominationDefenseTeamSetRes() : Protocol(Packet.GuildDominationDefenseTeamSetRes)
{
    public GUILD_DOMINATION_MAP TargetMap = new();
    public List<_Guild_Domination_Team_Arrangement> listArrangement = [];
    /// <summary>
    /// Setting a team returns stamina, while GuildDominationDefenseTeamRemoveRes has none, so after
    /// a removal a receiver keeps the stamina it already holds.
    /// </summary>
    public _STAMINA_INFO Stamina = new();

    public override void Fields(Wire wire)
    {
        wire.Record(ref TargetMap);
        wire.List(ref listArrangement);
        wire.Record(ref Stamina);
    }
}

public sealed class GuildDominationDefenseTeamRemoveReq() : Protocol(Packet.GuildDominationDefenseTeamRemoveReq)
{
    public GUILD_DOMINATION_SIMPLE_MAP TargetMap = new();
    public eTeamType TeamType;

    public override void Fields(Wire wire)
    {
        wire.Record(ref TargetMap);
        wire.Byte(ref TeamType);
    }
}

public sealed class GuildDominationDefenseTeamRemoveRes() : Protocol(Packet.GuildDominationDefenseTeamRemoveRes)
{
    public GUILD_DOMINATION_MAP TargetMap = new();
    public List<_Guild_Domination_Team_Arrangement> listArrangement = [];

    public override void Fields(Wire wire)
    {
        wire.Record(ref TargetMap);
        wire.List(ref listArrangement);
    }
}

public sealed class GuildDominationDefenseTeamRemoveByMasterReq() : Protocol(Packet.GuildDominationDefenseTeamRemoveByMasterReq)
{
    public GUILD_DOMINATION_SIMPLE_MAP TargetMap = new();
    /// <summary>
    /// The owner of the team must be named here because the sender is removing someone else's.
    /// GuildDominationDefenseTeamRemoveReq has no such field and covers the sender's own team. It
    /// sits between the map and the team type.
    /// </summary>
    public long UserNo;
    public eTeamType TeamType;

    public override void Fields(Wire wire)
    {
        wire.Record(ref TargetMap);
        wire.Long(ref UserNo);
        wire.Byte(ref TeamType);
    }
}

public sealed class GuildDominationDefenseTeamRemoveByMasterRes() : Protocol(Packet.GuildDominationDefenseTeamRemoveByMasterRes)
{
    /// <summary>
    /// Only the map is returned, with no arrangement list, unlike the response to an ordinary
    /// removal.
    /// </summary>
    public GUILD_DOMINATION_MAP TargetMap = new();

    public override void Fields(Wire wire) => wire.Record(ref TargetMap);
}

public sealed class GuildDominationTeamArrangementReq() : Protocol(Packet.GuildDominationTeamArrangementReq);

public sealed class GuildDominationTeamArrangementRes() : Protocol(Packet.GuildDominationTeamArrangementRes)
{
    public List<_Guild_Domination_Team_Arrangement> listArrangement = [];
    public List<_UNIT_USE_LIMIT> listUnitUseLimit = [];

    public override void Fields(Wire wire)
    {
        // Arrangements are followed by the use limits of units. The first list has the element
        // type used in the set and remove responses, so those can replace it later without a new
        // request.
        wire.List(ref listArrangement);
        wire.List(ref listUnitUseLimit);
    }
}

public sealed class GuildDominationUserInfoReq() : Protocol(Packet.GuildDominationUserInfoReq);

public sealed class GuildDominationUserInfoRes() : Protocol(Packet.GuildDominationUserInfoRes)
{
    public _Guild_Domination_User DominationUser = new();

    public override void Fields(Wire wire) => wire.Record(ref DominationUser);
}

public sealed class GuildDominationUnitResetReq() : Protocol(Packet.GuildDominationUnitResetReq)
{
    public long UnitNo;

    public override void Fields(Wire wire) => wire.Long(ref UnitNo);
}

public sealed class GuildDominationUnitResetRes() : Protocol(Packet.GuildDominationUnitResetRes)
{
    public _Guild_Domination_User DominationUser = new();
    /// <summary>
    /// One record for the unit that was reset, so a receiver updates that entry and leaves the
    /// others in its list alone.
    /// </summary>
    public _UNIT_USE_LIMIT Unit = new();
    public int Ruby,
        FreeRuby;

    public override void Fields(Wire wire)
    {
        wire.Record(ref DominationUser);
        wire.Record(ref Unit);
        wire.Int(ref Ruby);
        wire.Int(ref FreeRuby);
    }
}

/// <summary>
/// Asking the price is a separate exchange from paying it. GuildDominationStaminaRecoveryReq
/// carries only the item and no price, so a price shown earlier is not confirmed by that request.
/// </summary>
public sealed class GuildDominationStaminaPriceReq() : Protocol(Packet.GuildDominationStaminaPriceReq);

public sealed class GuildDominationStaminaPriceRes() : Protocol(Packet.GuildDominationStaminaPriceRes)
{
    public int Price;

    public override void Fields(Wire wire) => wire.Int(ref Price);
}

public sealed class GuildDominationStaminaRecoveryReq() : Protocol(Packet.GuildDominationStaminaRecoveryReq)
{
    public eGuildDominationItem Item;

    public override void Fields(Wire wire) => wire.Byte(ref Item);
}

public sealed class GuildDominationStaminaRecoveryRes() : Protocol(Packet.GuildDominationStaminaRecoveryRes)
{
    public _STAMINA_INFO Stamina = new();
    public int Ruby,
        FreeRuby;

    public override void Fields(Wire wire)
    {
        // Stamina comes first and the two balances after it. There is no domination user record,
        // unlike in GuildDominationUseItemRes, so a shared handler must not expect one.
        wire.Record(ref Stamina);
        wire.Int(ref Ruby);
        wire.Int(ref FreeRuby);
    }
}
