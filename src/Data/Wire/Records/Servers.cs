namespace Kestrin.Data;

/// <summary>Version numbers; no wire form of its own.</summary>
public sealed class VERSION
{
    public short VersionMajor = 1;
    public short VersionBuild,
        VersionPatch;
}

/// <summary>Server-side record; nothing of it is written.</summary>
[NotSent]
public sealed class WebServerInfo : Protocol
{
    public int m_nServerId;
    public long m_lnTimeStamp,
        m_lnConnectedTime,
        m_lnDisconnectedTime;
    public DateTime m_StartTime;
    public int m_nServerState;
}

/// <summary>Server-side ids; not a message.</summary>
public sealed class SSID
{
    public long suid = -1;
    public int gameDBId = -1;
    public int logDBId = -1;
    public int cacheDBId = -1;

    public void Fields(Wire wire)
    {
        wire.Long(ref suid);
        wire.Int(ref gameDBId);
        wire.Int(ref logDBId);
        wire.Int(ref cacheDBId);
    }
}

/// <summary>One publisher login channel linked to the account.</summary>
public sealed class _HV_CHANNEL_INFO : Protocol
{
    public HalvornChannelType ChannelType;
    public string ChannelId = ""; // the player's id on that channel

    public override void Fields(Wire wire)
    {
        wire.Short(ref ChannelType);
        wire.CountedText(ref ChannelId);
    }
}

/// <summary>A chat or guild-war TCP server the client may connect to.</summary>
public sealed class _CHAT_SERVER_INFO : Protocol
{
    public int ServerId;
    public eChatServerType ChatServerType; // normal (0) or guild (1) server
    public eRegion Region;
    public int ChannelGroupId;
    public string InternalIp = "";
    public string PublicIp = ""; // public address the client connects to
    public short Port; // ports above 32767 read as negative numbers
    public bool IsService;

    public override void Fields(Wire wire)
    {
        wire.Int(ref ServerId);
        wire.Byte(ref ChatServerType);
        wire.Byte(ref Region);
        wire.Int(ref ChannelGroupId);
        wire.CountedText(ref InternalIp);
        wire.CountedText(ref PublicIp);
        wire.Short(ref Port);
        wire.Bool(ref IsService);
    }
}

/// <summary>One chat line, optionally announcing something a player gained.</summary>
public sealed class _CHAT_INFO : Protocol
{
    public int nChannelId;
    public long nUserNo; // sender's account number
    public string szUserName = ""; // sender's nickname

    // Kind of line in the numbering of the client's chat kinds (EChattingType): 1 plain message, 3 hero gained, 4 orb
    // gained, 5 announcement.
    public int nGainType;
    public int nGainPlace; // where it was gained
    public int nGainId; // id of the gained hero or item
    public int nGainGrade,
        nGainValue;
    public string szMessage = "";

    public override void Fields(Wire wire)
    {
        wire.Int(ref nChannelId);
        wire.Long(ref nUserNo);
        wire.Text(ref szUserName);
        wire.Int(ref nGainType);
        wire.Int(ref nGainPlace);
        wire.Int(ref nGainId);
        wire.Int(ref nGainGrade);
        wire.Int(ref nGainValue);
        wire.Text(ref szMessage);
    }
}

/// <summary>One guild chat line.</summary>
public sealed class _GUILD_CHAT_INFO : Protocol
{
    public int ChannelId;
    public long UserNo; // sender's account number
    public _GUILD_BOARD Message = new(); // the message as a guild board entry

    public override void Fields(Wire wire)
    {
        wire.Int(ref ChannelId);
        wire.Long(ref UserNo);
        wire.Record(ref Message);
    }
}

/// <summary>The server's record of a logged-in user.</summary>
public sealed class _SSID : Protocol
{
    public long UserNo;
    public int GameDBID; // game database id
    public DateTime LoginDateTime;
    public eRegion Region;
    public eOSType OsType = eOSType.OS_ALL; // device system
    public eStoreType StoreType;
    public string HalvornPid = ""; // publisher player id
    public long GuildNo;
    public string GuildName = "";

    [NotSent]
    public string UserName = "";

    [NotSent]
    public uint Token;

    public override void Fields(Wire wire)
    {
        wire.Long(ref UserNo);
        wire.Int(ref GameDBID);
        wire.Date(ref LoginDateTime);
        wire.Byte(ref Region);
        wire.Byte(ref OsType);
        wire.Byte(ref StoreType);
        wire.Text(ref HalvornPid);
        wire.Long(ref GuildNo);
        wire.Text(ref GuildName);
    }
}

/// <summary>A database server entry.</summary>
public sealed class _DB_SERVER_INFO : Protocol
{
    public int ServerId;
    public short ServerType;
    public string ConnectionString = "";
    public byte Availability;

    public override void Fields(Wire wire)
    {
        wire.Int(ref ServerId);
        wire.Short(ref ServerType);
        wire.CountedText(ref ConnectionString);
        wire.Byte(ref Availability);
    }
}

/// <summary>A game server entry.</summary>
public sealed class _SERVER_INFO : Protocol
{
    public int ServerId;
    public short ServerType;
    public int ChannelGroupId;
    public string InternalIp = "";
    public string PublicIp = "";
    public short Port; // ports above 32767 read as negative numbers
    public bool IsService;
    public int UserCount;

    [NotSent]
    public byte Availability;

    public override void Fields(Wire wire)
    {
        wire.Int(ref ServerId);
        wire.Short(ref ServerType);
        wire.Int(ref ChannelGroupId);
        wire.CountedText(ref InternalIp);
        wire.CountedText(ref PublicIp);
        wire.Short(ref Port);
        wire.Bool(ref IsService);
        wire.Int(ref UserCount);
    }
}

/// <summary>An account's publisher identity with its device and linked channels. Never sent.</summary>
public sealed class _AUTH
{
    public long UserNo;
    public string HalvornPid = "";
    public string DeviceId = "";
    public List<_HV_CHANNEL_INFO> ChannelIdList = [];
}
