using Kestrin.Data;
using Kestrin.Engine;

namespace Kestrin.Server;

/// <summary>
/// What all operations share: store, tables, clock and chance. Operations run one after the other, since the smallest of them
/// may touch several accounts and each takes well under a millisecond.
/// </summary>
public sealed class GameServer : IDisposable
{
    static readonly Protocol[] firstRequests =
    [
        new PvpRewardReq(),
        new PvpUserReq(),
        new ShopGoodsReq { ShopCateType = eShopCateType.NORMAL },
        new ExpeditionCardReq(),
        new StageWorldMapReq(),
        new GuildSendJoinRequestListReq(),
    ];

    readonly Lock turn = new();
    readonly Chatter chatter;
    bool isDisposed;

    public GameServer(ServerOptions options)
    {
        Options = options;
        Tables = new UGameTableManager(options.Tables) { Language = options.Language };
        if (!Tables.LoadFullCSV())
            throw new IOException("The game's tables can't be read.");
        Store = new Store(Path.Combine(options.Data, "accounts.db"));
        try
        {
            Run(() => Neighbours.CreateAll(this));
            Chat = new ChatServer(this, options.Address, options.ChatPort);
            War = new WarServer(this, options.Address, options.WarPort);
        }
        catch
        {
            // Left open, the file and the first port would be in use for the next try.
            Chat?.Dispose();
            Store.Dispose();
            throw;
        }
        chatter = new Chatter(this, Chat);
        Task.Run(Stored.Prepare);
    }

    public ServerOptions Options { get; }
    public UGameTableManager Tables { get; }
    public Store Store { get; }
    public ChatServer Chat { get; }
    public WarServer War { get; }
    public OperationTable Operations { get; } = new();
    public Random Random => Options.Random;

    /// <summary>Language in which the neighbours talk.</summary>
    public string Language => Options.PlayersLanguage?.Invoke() ?? Options.Language;

    /// <summary>UTC, as all dates that the server stores and sends.</summary>
    public DateTime Now => Options.Time.GetUtcNow().UtcDateTime;

    /// <summary>
    /// Does something with the store, alone, and writes what it changed before anybody hears of it. When it throws, nothing
    /// is kept.
    /// </summary>
    public T Run<T>(Func<T> work)
    {
        lock (turn)
        {
            ObjectDisposedException.ThrowIf(isDisposed, this);
            try
            {
                var result = work();
                Store.Commit();
                return result;
            }
            catch
            {
                Store.Rollback();
                throw;
            }
        }
    }

    public void Run(Action work) =>
        Run(() =>
        {
            work();
            return true;
        });

    /// <summary>
    /// Answers what the menus ask first, in the name of a neighbour, and keeps nothing of it. The first answer of a kind takes some
    /// hundredths of a second, for which a player would otherwise wait.
    /// </summary>
    public Task Rehearse() =>
        Task.Run(() =>
        {
            foreach (var request in firstRequests)
                lock (turn)
                {
                    if (isDisposed)
                        return;
                    try
                    {
                        var (_, answer) = Operations.Answer(this, Neighbours.Of(Store).Steps.Keys.First(), request);
                        WebBody.WriteAnswer(new ProtocolRes { Protocol = answer });
                    }
                    finally
                    {
                        Store.Rollback();
                    }
                }
        });

    public void Dispose()
    {
        chatter.Dispose();
        Chat.Dispose();
        War.Dispose();
        lock (turn)
        {
            isDisposed = true;
            Store.Dispose();
        }
    }
}
