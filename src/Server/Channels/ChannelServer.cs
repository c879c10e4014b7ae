using System.Collections.Concurrent;
using System.Net;
using System.Net.Sockets;
using Kestrin.Data;
using Kestrin.Engine;

namespace Kestrin.Server;

/// <summary>A server of lasting connections, on which both sides may send at any time.</summary>
public abstract class ChannelServer : IDisposable
{
    const int MostLinks = 1000;
    const int KeepAliveSeconds = 60;

    /// <summary>A client holds two at most; the rest is room for those that were lost unnoticed.</summary>
    const int MostLinksOfPlayer = 6;

    /// <summary>The client logs in some seconds after it has connected.</summary>
    static readonly TimeSpan LoginTime = TimeSpan.FromSeconds(30);

    readonly GameServer game;
    readonly TcpListener listener;
    readonly CancellationTokenSource stop = new();
    readonly ConcurrentDictionary<Link, bool> links = [];

    /// <param name="port">0 chooses a free one.</param>
    protected ChannelServer(GameServer game, IPAddress address, int port)
    {
        this.game = game;
        listener = new TcpListener(address, port);
        listener.Start();
        Port = ((IPEndPoint)listener.LocalEndpoint).Port;
        _ = Accept();
    }

    /// <summary>Known also while the server closes and the last requests are answered.</summary>
    public int Port { get; }

    protected GameServer Game => game;

    /// <summary>Those who have logged in.</summary>
    protected IEnumerable<Link> Links => links.Keys.Where(link => link.UserNo != 0);

    /// <summary>
    /// Handles a message under the server's lock, as operations do. An <see cref="InvalidDataException"/> ends the connection.
    /// </summary>
    protected abstract void Receive(Link link, Protocol message);

    /// <summary>Runs after a connection has ended, under the server's lock.</summary>
    protected virtual void Left(Link link) { }

    /// <summary>Gives a connection to the player who has logged in on it. That player's oldest ones make room.</summary>
    protected void Admit(Link link, long userNo)
    {
        if (link.UserNo != 0 && link.UserNo != userNo)
            throw new InvalidDataException($"a second login, as {userNo}");
        link.UserNo = userNo;
        foreach (
            var old in Links
                .Where(other => other.UserNo == userNo)
                .OrderByDescending(other => other.Opened)
                .Skip(MostLinksOfPlayer)
        )
            old.Close();
    }

    /// <summary>Tells several players something, as soon as what led to it is stored.</summary>
    protected void Tell(IEnumerable<Link> receivers, Protocol message, ResultCode result = ResultCode.Success)
    {
        var frame = new DataWriter(result, message).GetStream();
        var chosen = receivers.ToList();
        game.Store.AfterCommit(() => chosen.ForEach(link => link.Send(frame)));
    }

    /// <summary>A player who leaves a guild hears no more of it.</summary>
    public virtual void LeaveGuild(long userNo)
    {
        foreach (var link in Links)
            if (link.UserNo == userNo)
            {
                link.GuildNo = 0;
                link.WarNo = 0;
            }
    }

    public virtual void Dispose()
    {
        stop.Cancel();
        listener.Dispose();
        CloseLinks();
    }

    /// <summary>Ends every connection; the clients may connect again.</summary>
    public void CloseLinks()
    {
        foreach (var link in links.Keys)
            link.Close();
    }

    /// <summary>Does something again and again until the server ends.</summary>
    protected async Task Repeat(TimeSpan pause, Action work)
    {
        try
        {
            using var timer = new PeriodicTimer(pause);
            while (await timer.WaitForNextTickAsync(stop.Token))
                try
                {
                    work();
                }
                catch (Exception e) when (e is not ObjectDisposedException)
                {
                    Log.Error($"the {GetType().Name}'s regular work", e);
                }
        }
        catch (Exception e) when (e is OperationCanceledException or ObjectDisposedException)
        {
            // The server ends.
        }
    }

    async Task Accept()
    {
        while (!stop.IsCancellationRequested)
        {
            try
            {
                var socket = await listener.AcceptSocketAsync(stop.Token);
                if (links.Count < MostLinks)
                    _ = Task.Run(() => Serve(socket));
                else
                    socket.Dispose();
            }
            catch (SocketException e)
            {
                Log.Warn($"a connection was not accepted: {e.Message}");
            }
            catch (Exception e) when (e is OperationCanceledException or ObjectDisposedException)
            {
                return;
            }
        }
    }

    async Task Serve(Socket socket)
    {
        var link = new Link(socket);
        links[link] = true;
        var sending = link.SendAll();
        try
        {
            socket.NoDelay = true;
            socket.SetSocketOption(SocketOptionLevel.Socket, SocketOptionName.KeepAlive, true);
            socket.SetSocketOption(SocketOptionLevel.Tcp, SocketOptionName.TcpKeepAliveTime, KeepAliveSeconds);
            await ReceiveAll(link, socket);
        }
        catch (Exception e) when (e is InvalidDataException or SavedGamesException)
        {
            Log.Warn($"the connection of {link.UserNo} is closed: {e.Message}");
        }
        catch (Exception e) when (e is SocketException or OperationCanceledException or ObjectDisposedException)
        {
            // The client has disconnected, or never logged in.
        }
        catch (Exception e)
        {
            Log.Error($"the connection of {link.UserNo}", e);
        }
        link.Close();
        links.TryRemove(link, out _);
        await sending;
        if (link.UserNo != 0 && !stop.IsCancellationRequested)
            game.Run(() => Left(link));
    }

    async Task ReceiveAll(Link link, Socket socket)
    {
        using var patience = CancellationTokenSource.CreateLinkedTokenSource(stop.Token);
        patience.CancelAfter(LoginTime);
        var buffer = new BufferStream();
        while (await socket.ReceiveAsync(buffer.WritableArraySegment, patience.Token) is var count and > 0)
        {
            buffer.OnWrite(count);
            while (buffer.TryTake(out var content))
                if (Frames.ReadRequest(content).Protocol is { } message)
                {
                    await Task.Delay(link.WaitBeforeNextMessage(), stop.Token);
                    game.Run(() => Receive(link, message));
                }
            if (link.UserNo != 0)
                patience.CancelAfter(Timeout.InfiniteTimeSpan);
        }
    }
}
