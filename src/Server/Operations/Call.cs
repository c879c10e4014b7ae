using Kestrin.Data;

namespace Kestrin.Server;

/// <summary>One request while it is answered: who asks, and all that the answer may need.</summary>
public sealed class Call
{
    readonly GameServer server;
    readonly Account account;

    public Call(GameServer server, Account account)
        : this(server, account, server.Now) => Staminas.Refill();

    Call(GameServer server, Account account, DateTime now)
    {
        this.server = server;
        this.account = account;
        Now = now;
        Staminas = new Staminas(account, Tables, now);
        Purse = new Purse(account, Tables, server.Store);
    }

    /// <summary>Who asks.</summary>
    public Account Account => account;

    public _USER_INFO Info => account.Info;

    public Purse Purse { get; }
    public Staminas Staminas { get; }
    public Gifts Gifts => field ??= new Gifts(this);
    public Post Post => field ??= new Post(this);
    public Goals Goals => field ??= new Goals(this);
    public Boosts Boosts => field ??= new Boosts(this);

    public GameServer Server => server;
    public Store Store => server.Store;
    public UGameTableManager Tables => server.Tables;
    public Random Random => server.Random;

    /// <summary>The same moment during the whole operation, UTC.</summary>
    public DateTime Now { get; }

    /// <summary>The same call at an earlier moment, for what happened while nobody asked.</summary>
    public Call At(DateTime moment) => new(server, account, moment);

    public int Level => LevelRules.OfAccount(Tables, Info.Exp).Level;

    /// <summary>The whole account for an answer, with its goals counted up to now.</summary>
    public _USER_INFO Snapshot()
    {
        Goals.Changed();
        Info.IsExistsMail = account.Mails.Count > 0;
        return Info;
    }

    /// <summary>What this player keeps of a feature.</summary>
    public T Get<T>()
        where T : class, new() => account.Get<T>();

    /// <summary>The player's hero, not somebody else's.</summary>
    public _UNIT_INFO Hero(long no, ResultCode code) => account.FindHero(no) ?? throw new Refusal(code);

    public _ORB_INFO Orb(long no, ResultCode code) => account.FindOrb(no) ?? throw new Refusal(code);

    /// <summary>One of the choices by chance, each as likely as its weight says.</summary>
    public T? Draw<T>(List<T> choices, Func<T, int> weight)
    {
        var at = Random.Next(Math.Max(1, choices.Sum(weight)));
        return choices.Find(choice => (at -= weight(choice)) < 0);
    }

    public bool Chance(double probability) => Random.NextDouble() < probability;
}
