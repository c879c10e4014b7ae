using Kestrin.Data;

namespace Kestrin.Server;

/// <summary>One request while it is answered: who asks, and all that the answer may need.</summary>
public sealed class Call
{
    readonly GameServer server;
    readonly Account account;

    public Call(GameServer server, Account account)
    {
        (this.server, this.account, Now) = (server, account, server.Now);
        Staminas = new Staminas(account, Tables, Now);
        Staminas.Refill();
    }

    /// <summary>Who asks.</summary>
    public Account Account => account;

    public Staminas Staminas { get; }

    public _USER_INFO Info => account.Info;

    public GameServer Server => server;
    public Store Store => server.Store;
    public UGameTableManager Tables => server.Tables;
    public Random Random => server.Random;

    /// <summary>The same moment during the whole operation, UTC.</summary>
    public DateTime Now { get; }

    /// <summary>What this player keeps of a feature.</summary>
    public T Get<T>() where T : class, new() => account.Get<T>();
}
