using System.Security.Cryptography;
using Kestrin.Data;
using Kestrin.Engine;

namespace Kestrin.Server;

/// <summary>The steps before a session: a nickname opens the account of that name, or a new one.</summary>
sealed class Login(GameServer server)
{
    const int ShortestName = 2;
    const int LongestName = 12;

    public (ResultCode, Protocol) Answer(Protocol request, uint[] handshakeKey, string host) =>
        request switch
        {
            AuthReq auth => Authenticate(auth),
            LogInReq login => LogIn(login, handshakeKey, host),
            // It would give another account's session to whoever names its channel, and nothing here vouches for a channel's ids.
            _ => (ResultCode.eAUTH_NOT_EXIST_AUTH_INFO, new ChannelSyncUserDataRes()),
        };

    (ResultCode, Protocol) Authenticate(AuthReq request)
    {
        if (!IsName(request.HalvornPID))
            return (ResultCode.eINVALID_NICKNAME, new AuthRes());
        var account = server.Store.FindAccount(request.HalvornPID);
        if (IsNeighbour(account))
            return (ResultCode.eAUTH_DUPLICATE_NICK, new AuthRes());
        var channels = account is null ? [] : ChannelPlayers.Of(server.Store).ChannelsOf(account.No);
        return (ResultCode.Success, new AuthRes { IsNewUser = account is null, ChannelList = channels });
    }

    /// <summary>Other players have names, too, but nobody plays them.</summary>
    bool IsNeighbour(Account? account) => account is not null && Neighbours.Of(server.Store).Contains(account.No);

    (ResultCode, Protocol) LogIn(LogInReq request, uint[] handshakeKey, string host)
    {
        var name = request.HalvornPID;
        if (!IsName(name))
            return (ResultCode.eINVALID_NICKNAME, new LogInRes { UserName = name });
        var account = server.Store.FindAccount(name);
        if (IsNeighbour(account))
            return (ResultCode.eAUTH_DUPLICATE_NICK, new LogInRes { UserName = name });
        if (account is { IsDamaged: true })
            return (ResultCode.Fail, new LogInRes { UserName = name });
        if (account is null && !IsDecent(server.Tables, name))
            return (ResultCode.eINVALID_NICKNAME, new LogInRes { UserName = name });
        account ??= NewAccount.Create(server, name, request.TitleId);
        ChannelPlayers.Of(server.Store).Link(account.No, request.HalvornCID);
        var hash = (uint)RandomNumberGenerator.GetInt32(1, int.MaxValue);
        var session = account.Get<Session>();
        session.Begin([.. handshakeKey.Select(word => word ^ hash)]);
        session.Since = server.Now;
        session.ChannelKey = Session.NewKey()[0];
        session.Host = host;
        Log.Info($"{account.Info.UserName} ({account.No}) logs in");
        return (
            ResultCode.Success,
            new LogInRes
            {
                UserNo = account.No,
                Hash = hash,
                KestrinDateTime = server.Now,
                UserName = account.Info.UserName,
                CertOK = true,
            }
        );
    }

    /// <summary>Letters and digits of any language. Others stand between the fields of chat and guild messages.</summary>
    public static bool IsName(string name) => name.Length is >= ShortestName and <= LongestName && name.All(char.IsLetterOrDigit);

    /// <summary>Whether a new name is free of the words that the tables forbid.</summary>
    public static bool IsDecent(UGameTableManager tables, string name) =>
        !tables
            .GetFilteringIDTypeATables()
            .Exists(word => word.filtering != "" && name.Contains(word.filtering, StringComparison.OrdinalIgnoreCase));
}
