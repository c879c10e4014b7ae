/*
 * Defines the guild domination and server domination messages for login, battles, map marking,
 * building, resources, items and the end of a game. A message class hands its Packet id to
 * Protocol and, where it has content, overrides Fields to pass its members to Wire one after
 * another. The calls carry no field names, so their order is the layout that both ends have to
 * share. Two abstract classes hold layouts that are used under more than one Packet id. Strings,
 * lists and records start out non-null in a new message.
 */
namespace Kestrin.Data;

public sealed class PROTOCOL_GUILD_DOMINATION_LOGIN_REQ() : Protocol(Packet.PROTOCOL_GUILD_DOMINATION_LOGIN_REQ)
{
    public long UserNo;
    /// <summary>
    /// Region is text here, whereas PROTOCOL_GUILD_DOMINATION_TIME_END holds an eRegion, so
    /// comparing the two needs a conversion.
    /// </summary>
    public string Region = "";
    public long GuildNo;
    public string MapKey = "";

    /// <summary>
    /// Passing by ref lets Wire either read a value or replace it. This is why the members are
    /// fields: C# does not accept a property as a ref argument.
    /// </summary>
    public override void Fields(Wire wire)
    {
        wire.Long(ref UserNo);
        wire.Text(ref Region);
        wire.Long(ref GuildNo);
        wire.Text(ref MapKey);
    }
}

public sealed class PROTOCOL_GUILD_DOMINATION_LOGIN_RES() : Protocol(Packet.PROTOCOL_GUILD_DOMINATION_LOGIN_RES)
{
    /// <summary>
    /// This flag is the whole body, so no reason for a refused login travels with it.
    /// </summary>
    public bool IsLogin;

    public override void Fields(Wire wire) => wire.Bool(ref IsLogin);
}

public sealed class PROTOCOL_GUILD_DOMINATION_BATTLE_START() : Protocol(Packet.PROTOCOL_GUILD_DOMINATION_BATTLE_START)
{
    public long UserNo;
    public string UserName = "";
    public long GuildNo;
    public GUILD_DOMINATION_MAP TargetMap = new();

    public override void Fields(Wire wire)
    {
        wire.Long(ref UserNo);
        wire.Text(ref UserName);
        wire.Long(ref GuildNo);
        wire.Record(ref TargetMap);
    }
}

/// <summary>
/// Matches PROTOCOL_GUILD_DOMINATION_BATTLE_START without the leading UserNo, so the user is known
/// by name only. The layouts are not interchangeable: this one opens with text, the other with a
/// long.
/// </summary>
public sealed class PROTOCOL_GUILD_DOMINATION_BATTLE_END() : Protocol(Packet.PROTOCOL_GUILD_DOMINATION_BATTLE_END)
{
    public string UserName = "";
    public long GuildNo;
    public GUILD_DOMINATION_MAP TargetMap = new();

    /// <summary>
    /// Fields leaves this member out, so a value set here does not reach the other end. An instance
    /// filled only through Fields keeps the enum's zero value.
    /// </summary>
    [NotSent]
    public eDominationMessageType MessageType;

    public override void Fields(Wire wire)
    {
        wire.Text(ref UserName);
        wire.Long(ref GuildNo);
        wire.Record(ref TargetMap);
    }
}

public sealed class PROTOCOL_GUILD_DOMINATION_MAP_UPDATE() : Protocol(Packet.PROTOCOL_GUILD_DOMINATION_MAP_UPDATE)
{
    public GUILD_DOMINATION_MAP TargetMap = new();

    public override void Fields(Wire wire) => wire.Record(ref TargetMap);
}

/// <summary>
/// The subclass supplies the packet, so marking and its _RES counterpart differ only in id.
/// GuildDominationMarkingRes also holds a list of PROTOCOL_GUILD_DOMINATION_MAP_MARKING, so check
/// that reply too when changing this layout.
/// </summary>
public abstract class GuildDominationMarking(Packet packet) : Protocol(packet)
{
    public long GuildNo;
    public eGuildDominationMarkingAction Action;
    public eGuildDominationMarking Marking;
    public eGuildDominationMarkingNumber MarkingNumber;
    public string MapKey = "";
    public int X,
        Y;

    public override void Fields(Wire wire)
    {
        wire.Long(ref GuildNo);
        // Three enums pass through Byte in a row. Swapping two of them would still compile, but
        // the values would land in the wrong members.
        wire.Byte(ref Action);
        wire.Byte(ref Marking);
        wire.Byte(ref MarkingNumber);
        wire.Text(ref MapKey);
        wire.Int(ref X);
        wire.Int(ref Y);
    }
}

public sealed class PROTOCOL_GUILD_DOMINATION_MAP_MARKING()
    : GuildDominationMarking(Packet.PROTOCOL_GUILD_DOMINATION_MAP_MARKING);

public sealed class PROTOCOL_GUILD_DOMINATION_MAP_MARKING_RES()
    : GuildDominationMarking(Packet.PROTOCOL_GUILD_DOMINATION_MAP_MARKING_RES);

/// <summary>
/// Has the same three-part body as PROTOCOL_GUILD_DOMINATION_BATTLE_END and
/// PROTOCOL_GUILD_DOMINATION_COLLECT_RESOURCE. The layouts are written out separately, so a change
/// to one does not carry over to the others.
/// </summary>
public sealed class PROTOCOL_GUILD_DOMINATION_BUILD() : Protocol(Packet.PROTOCOL_GUILD_DOMINATION_BUILD)
{
    public string UserName = "";
    public long GuildNo;
    public GUILD_DOMINATION_MAP TargetMap = new();

    public override void Fields(Wire wire)
    {
        wire.Text(ref UserName);
        wire.Long(ref GuildNo);
        wire.Record(ref TargetMap);
    }
}

public sealed class PROTOCOL_GUILD_DOMINATION_COLLECT_RESOURCE() : Protocol(Packet.PROTOCOL_GUILD_DOMINATION_COLLECT_RESOURCE)
{
    public string UserName = "";
    public long GuildNo;
    public GUILD_DOMINATION_MAP TargetMap = new();

    public override void Fields(Wire wire)
    {
        wire.Text(ref UserName);
        wire.Long(ref GuildNo);
        wire.Record(ref TargetMap);
    }
}

public sealed class PROTOCOL_GUILD_DOMINATION_RESOURCE_UPDATE() : Protocol(Packet.PROTOCOL_GUILD_DOMINATION_RESOURCE_UPDATE)
{
    public List<_Guild_Domination_Add_Mana> listAddMana = [];

    public override void Fields(Wire wire) => wire.List(ref listAddMana);
}

public sealed class PROTOCOL_GUILD_DOMINATION_USE_ITEM() : Protocol(Packet.PROTOCOL_GUILD_DOMINATION_USE_ITEM)
{
    public string UserName = "";
    public long GuildNo;
    public eGuildDominationItem UseItem;
    public GUILD_DOMINATION_MAP TargetMap = new();

    public override void Fields(Wire wire)
    {
        wire.Text(ref UserName);
        wire.Long(ref GuildNo);
        wire.Byte(ref UseItem);
        wire.Record(ref TargetMap);
    }
}

/// <summary>
/// Differs from PROTOCOL_GUILD_DOMINATION_USE_ITEM in having no TargetMap, so the item is not tied
/// to a map by this message.
/// </summary>
public sealed class PROTOCOL_GUILD_DOMINATION_USE_ACTIVE_ITEM() : Protocol(Packet.PROTOCOL_GUILD_DOMINATION_USE_ACTIVE_ITEM)
{
    public string UserName = "";
    public long GuildNo;
    public eGuildDominationItem UseItem;

    public override void Fields(Wire wire)
    {
        wire.Text(ref UserName);
        wire.Long(ref GuildNo);
        wire.Byte(ref UseItem);
    }
}

/// <summary>
/// Takes a list of target maps where PROTOCOL_GUILD_DOMINATION_USE_ITEM takes one. The _REQ and
/// _RES classes both inherit it, so the result repeats the full body and a member added here shows
/// up in both.
/// </summary>
public abstract class GuildDominationMultiMapItem(Packet packet) : Protocol(packet)
{
    public string UserName = "";
    public long GuildNo;
    public eGuildDominationItem UseItem;
    public List<GUILD_DOMINATION_MAP> ListTargetMap = [];

    public override void Fields(Wire wire)
    {
        wire.Text(ref UserName);
        wire.Long(ref GuildNo);
        wire.Byte(ref UseItem);
        wire.List(ref ListTargetMap);
    }
}

public sealed class PROTOCOL_GUILD_DOMINATION_USE_MULTI_MAP_ITEM_REQ()
    : GuildDominationMultiMapItem(Packet.PROTOCOL_GUILD_DOMINATION_USE_MULTI_MAP_ITEM_REQ);

public sealed class PROTOCOL_GUILD_DOMINATION_USE_MULTI_MAP_ITEM_RES()
    : GuildDominationMultiMapItem(Packet.PROTOCOL_GUILD_DOMINATION_USE_MULTI_MAP_ITEM_RES);

public sealed class PROTOCOL_GUILD_DOMINATION_TIME_END() : Protocol(Packet.PROTOCOL_GUILD_DOMINATION_TIME_END)
{
    public eRegion region;
    /// <summary>
    /// A DateTime left unset is 0001-01-01, not null, so a missing end time looks like one long
    /// past.
    /// </summary>
    public DateTime EndTime;

    public override void Fields(Wire wire)
    {
        wire.Byte(ref region);
        wire.Date(ref EndTime);
    }
}

public sealed class PROTOCOL_GUILD_DOMINATION_USER_COUNT() : Protocol(Packet.PROTOCOL_GUILD_DOMINATION_USER_COUNT)
{
    public long GuildNo;
    /// <summary>
    /// Both counts are ints sent back to back, with GuildCount first.
    /// </summary>
    public int GuildCount,
        EnmeyGuildCount;
    public DateTime UpdateDateTime;

    public override void Fields(Wire wire)
    {
        wire.Long(ref GuildNo);
        wire.Int(ref GuildCount);
        wire.Int(ref EnmeyGuildCount);
        wire.Date(ref UpdateDateTime);
    }
}

/// <summary>
/// Without a Fields override it adds no content, so only the Packet id tells it apart from its _RES
/// counterpart.
/// </summary>
public sealed class PROTOCOL_GUILD_DOMINATION_GAME_END() : Protocol(Packet.PROTOCOL_GUILD_DOMINATION_GAME_END);

public sealed class PROTOCOL_GUILD_DOMINATION_GAME_END_RES() : Protocol(Packet.PROTOCOL_GUILD_DOMINATION_GAME_END_RES);

/// <summary>
/// Request and result hold the same list but declare it separately, so a layout change has to be
/// made in both classes.
/// </summary>
public sealed class PROTOCOL_GUILD_DOMINATION_UNIT_LIMIT_REQ() : Protocol(Packet.PROTOCOL_GUILD_DOMINATION_UNIT_LIMIT_REQ)
{
    public List<_Guild_Domination_User_Unit_Use_Limit> ListUserLimit = [];

    public override void Fields(Wire wire) => wire.List(ref ListUserLimit);
}

public sealed class PROTOCOL_GUILD_DOMINATION_UNIT_LIMIT_RES() : Protocol(Packet.PROTOCOL_GUILD_DOMINATION_UNIT_LIMIT_RES)
{
    public List<_Guild_Domination_User_Unit_Use_Limit> ListUserLimit = [];

    public override void Fields(Wire wire) => wire.List(ref ListUserLimit);
}

public sealed class PROTOCOL_GUILD_DOMINATION_DEFENSE_TEAM_UPDATE()
    : Protocol(Packet.PROTOCOL_GUILD_DOMINATION_DEFENSE_TEAM_UPDATE)
{
    public GUILD_DOMINATION_MAP TargetMap = new();

    public override void Fields(Wire wire) => wire.Record(ref TargetMap);
}

public sealed class PROTOCOL_GUILD_DOMINATION_BATTLE_END_EVENT_REQ()
    : Protocol(Packet.PROTOCOL_GUILD_DOMINATION_BATTLE_END_EVENT_REQ)
{
    public List<_Guild_Domination_Battle_End_Event> ListBattleEvent = [];

    public override void Fields(Wire wire) => wire.List(ref ListBattleEvent);
}

public sealed class PROTOCOL_GUILD_DOMINATION_BATTLE_END_EVENT_RES()
    : Protocol(Packet.PROTOCOL_GUILD_DOMINATION_BATTLE_END_EVENT_RES)
{
    public List<_Guild_Domination_Battle_End_Event> ListBattleEvent = [];

    public override void Fields(Wire wire) => wire.List(ref ListBattleEvent);
}

public sealed class PROTOCOL_SERVER_DOMINATION_MAP_UPDATE() : Protocol(Packet.PROTOCOL_SERVER_DOMINATION_MAP_UPDATE)
{
    public GUILD_DOMINATION_MAP Map = new();

    public override void Fields(Wire wire) => wire.Record(ref Map);
}

/// <summary>
/// Puts the map key ahead of the events, unlike the guild event messages, which hold the list
/// alone.
/// </summary>
public sealed class PROTOCOL_SERVER_DOMINATION_BATTLE_END_EVENT() : Protocol(Packet.PROTOCOL_SERVER_DOMINATION_BATTLE_END_EVENT)
{
    public string MapKey = "";
    public List<_Guild_Domination_Battle_End_Event> ListBattleEvent = [];

    public override void Fields(Wire wire)
    {
        wire.Text(ref MapKey);
        wire.List(ref ListBattleEvent);
    }
}

/// <summary>
/// Names the map that ended, whereas PROTOCOL_GUILD_DOMINATION_GAME_END has no content.
/// </summary>
public sealed class PROTOCOL_SERVER_DOMINATION_GAME_END() : Protocol(Packet.PROTOCOL_SERVER_DOMINATION_GAME_END)
{
    public string MapKey = "";

    public override void Fields(Wire wire) => wire.Text(ref MapKey);
}
