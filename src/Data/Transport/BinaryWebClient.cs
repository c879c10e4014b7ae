using System.Collections.Concurrent;
using System.Diagnostics;
using System.Net;
using System.Net.Http.Headers;
using Kestrin.Engine;

namespace Kestrin.Data;

/// <summary>
/// Sends requests to the game server, one at a time in the order in which they were queued. The network works in the
/// background; all else, the handler included, runs on the main thread in <see cref="Process"/>.
/// </summary>
public sealed class BinaryWebClient : IDisposable
{
    const int DefaultRetryMax = 5;
    const int DefaultTimeOut = 10000;

    /// <summary>In milliseconds. A server that is started anew takes connections again after a moment.</summary>
    const int ReconnectPause = 500;

    static readonly TimeSpan ShortIdleTime = TimeSpan.FromSeconds(1);

    readonly HttpClient http;

    /// <summary>Requests that wait; the first one stays here while it is in flight.</summary>
    readonly Queue<ProtocolReq> readyQueue = [];

    /// <summary>With the reason why no answer could be read.</summary>
    readonly ConcurrentQueue<(ReqAndRes Exchange, Exception? Failure)> doneQueue = [];
    ReqAndRes? inFlight;
    long startTime = Stopwatch.GetTimestamp();
    Task working = Task.CompletedTask;

    /// <param name="retryMax">0 stands for the default, as in the settings.</param>
    /// <param name="timeOut">Milliseconds; 0 stands for the default.</param>
    /// <param name="enableMaxIdleTime">Closes connections that are idle for a second.</param>
    public BinaryWebClient(string url, int retryMax = 0, int timeOut = 0, bool enableMaxIdleTime = false)
    {
        URL = new Uri(url);
        RetryMax = retryMax == 0 ? DefaultRetryMax : retryMax;
        TimeOut = timeOut == 0 ? DefaultTimeOut : timeOut;
        var sockets = new SocketsHttpHandler { UseCookies = false, UseProxy = !URL.IsLoopback };
        if (enableMaxIdleTime)
            sockets.PooledConnectionIdleTimeout = ShortIdleTime;
        http = new HttpClient(sockets) { Timeout = Timeout.InfiniteTimeSpan };
    }

    public Uri URL { get; }

    /// <summary>The requests on their way and those that wait for their turn.</summary>
    public IEnumerable<Protocol> Waiting => readyQueue.Select(envelope => envelope.Protocol!);

    public int RetryMax { get; }

    public int RetryCount { get; private set; }

    /// <summary>How long an exchange may take, in milliseconds.</summary>
    public int TimeOut { get; set; }

    /// <summary>Milliseconds since the exchange in flight was started.</summary>
    public double ElapsedTime => Stopwatch.GetElapsedTime(startTime).TotalMilliseconds;

    public BinaryWebClientHandler? Handler { get; set; }

    /// <summary>The request that was last given up by <see cref="Retry"/>.</summary>
    public Protocol? CurrentRequest { get; private set; }

    /// <summary>The server couldn't keep what the last request changes, so it has done nothing.</summary>
    public bool LacksRoom { get; private set; }

    /// <summary>The server couldn't read the last request: it doesn't know the key of this session.</summary>
    public bool HasUnknownKey { get; private set; }

    public void Request(Protocol message)
    {
        var envelope = new ProtocolReq { Protocol = message };
        Stamp(envelope);
        readyQueue.Enqueue(envelope);
    }

    public void RequestHandShake()
    {
        NetGlobalData.PacketNo = 0;
        Request(new HandShakeReq { SignType = 1 });
    }

    /// <param name="nick">The nickname stored on this device.</param>
    public void RequestAuth(string deviceName, string nick)
    {
        NetGlobalData.PacketNo = 0;
        Request(
            new AuthReq
            {
                DeviceID = deviceName,
                HalvornPID = nick,
                OS = eOSType.OS_PC,
            }
        );
    }

    public void RequestAuth4PC(string nick) => RequestAuth("", nick);

    /// <summary>Holds the caller until the answer is there, or its time is over.</summary>
    public void Await()
    {
        if (inFlight != null && !working.IsCompleted && TimeOut - ElapsedTime is > 0 and var left)
            Task.WaitAny([working], (int)left + 1);
    }

    /// <summary>Once a frame: hands over the answers, notices a time-out and starts the next request.</summary>
    public void Process()
    {
        while (doneQueue.TryDequeue(out var done))
        {
            var (exchange, failure) = done;
            // An answer that comes after its time-out: the request was given up, and perhaps sent again.
            if (exchange != inFlight)
                continue;
            if (failure != null)
            {
                var status = (failure as HttpRequestException)?.StatusCode;
                LacksRoom = status == HttpStatusCode.InsufficientStorage;
                HasUnknownKey = status == HttpStatusCode.BadRequest;
                if (!exchange.HasFailed)
                {
                    Log.Warn($"{exchange.Req.Protocol!.Packet}: {failure.Message}");
                    Handler?.OnConnectionError(failure.Message);
                }
                exchange.HasFailed = true;
                if (LacksRoom || HasUnknownKey)
                {
                    // Only the player can change that.
                    GiveUp(exchange);
                    return;
                }
                if (failure is HttpRequestException { HttpRequestError: HttpRequestError.ConnectionError })
                    exchange.ConnectAgainAt = ElapsedTime + ReconnectPause;
                continue;
            }
            inFlight = null;
            RetryCount = 0;
            readyQueue.Dequeue();
            try
            {
                HandOver(exchange);
            }
            catch (Exception e)
            {
                Log.Error($"answer to {exchange.Req.Protocol!.Packet}", e);
                GiveUp(exchange);
                return;
            }
        }

        if (inFlight is not null && ElapsedTime > TimeOut)
            GiveUp(inFlight);
        if (inFlight?.ConnectAgainAt < ElapsedTime)
            Send(inFlight);
        SendNext();
    }

    /// <summary>Starts the next request, unless one is in flight. <see cref="Process"/> does so, too.</summary>
    public void SendNext()
    {
        if (inFlight is null && RetryCount <= RetryMax && readyQueue.TryPeek(out var next))
            Start(next);
    }

    /// <summary>Drops the exchange in flight and everything queued.</summary>
    public void Reset()
    {
        AbortExchange();
        RetryCount = 0;
        readyQueue.Clear();
    }

    /// <summary>Starts the exchange in flight anew, as long as retries remain.</summary>
    public void Retry()
    {
        CurrentRequest = inFlight?.Req.Protocol;
        AbortExchange();
        if (RetryCount < RetryMax)
        {
            RetryCount++;
            Handler?.OnRetry(RetryCount);
        }
        else
        {
            Reset();
            Handler?.OnError();
        }
    }

    public void ResetRetry() => RetryCount = 0;

    public void Dispose()
    {
        Reset();
        http.Dispose();
    }

    /// <summary>An answer's envelope that stands enciphered among other bytes; nothing when it can't be read.</summary>
    [Obsolete(Uncalled.SoFar)]
    public static ProtocolRes? DecryptAndDeserialize(XXTEA key, byte[] buffer, int offset, int count)
    {
        try
        {
            return WebBody.ReadEnvelope(key.Decrypt(buffer.AsSpan(offset, count)));
        }
        catch (Exception e) when (e is InvalidDataException or ArgumentException)
        {
            Log.Warn($"an answer that can't be read: {e.Message}");
            return null;
        }
    }

    void GiveUp(ReqAndRes exchange)
    {
        Reset();
        Handler?.OnProcessTimeOut(exchange.Req.Protocol!);
    }

    void AbortExchange()
    {
        inFlight?.Abort.Cancel();
        inFlight = null;
        startTime = Stopwatch.GetTimestamp();
    }

    /// <summary>Requests queued together get their number only now, when the answers before them have been counted.</summary>
    static void Stamp(ProtocolReq envelope)
    {
        envelope.UserNo = NetGlobalData.Suid;
        envelope.PacketNo = (uint)NetGlobalData.PacketNo;
    }

    void Start(ProtocolReq request)
    {
        Stamp(request);
        inFlight = new ReqAndRes(request);
        startTime = Stopwatch.GetTimestamp();
        Send(inFlight);
    }

    void Send(ReqAndRes exchange)
    {
        exchange.ConnectAgainAt = null;
        LacksRoom = false;
        HasUnknownKey = false;
        try
        {
            var head = new RequestHead(
                exchange.Encrypted,
                NetGlobalData.Suid,
                DEFINE_COMMON.VersionMajor,
                DEFINE_COMMON.VersionBuild,
                DEFINE_COMMON.VersionPatch
            );
            var body = WebBody.WriteRequest(
                head,
                exchange.Req,
                exchange.Encrypted switch
                {
                    CipherMode.Plain => null,
                    CipherMode.HandshakeKey => NetGlobalData.xxtea1,
                    _ => NetGlobalData.xxtea2,
                }
            );
            working = Task.Run(() => Exchange(exchange, body));
        }
        catch (Exception e)
        {
            Finish(exchange, e);
        }
    }

    async Task Exchange(ReqAndRes exchange, byte[] body)
    {
        try
        {
            using var request = new HttpRequestMessage(HttpMethod.Post, URL) { Content = new ByteArrayContent(body) };
            request.Content.Headers.ContentType = new MediaTypeHeaderValue("application/octet-stream");
            request.Headers.ExpectContinue = false;
            var abort = exchange.Abort.Token;
            using var response = await http.SendAsync(request, HttpCompletionOption.ResponseHeadersRead, abort);
            response.EnsureSuccessStatusCode();
            if (response.Content.Headers.ContentLength is not (>= 0 and <= WebBody.LargestAnswer) and var length)
                throw new InvalidDataException($"an answer of {length?.ToString() ?? "unknown"} bytes");
            var answer = await response.Content.ReadAsByteArrayAsync(abort);
            exchange.Res = WebBody.ReadAnswer(answer, NetGlobalData.xxtea1, NetGlobalData.xxtea2);
            if (exchange.Res.Protocol is null)
                throw new InvalidDataException("an answer without a known message");
            Finish(exchange, null);
        }
        catch (Exception e)
        {
            Finish(exchange, e);
        }
    }

    void Finish(ReqAndRes exchange, Exception? failure) => doneQueue.Enqueue((exchange, failure));

    void HandOver(ReqAndRes exchange)
    {
        var result = exchange.Res.Result;
        switch (exchange.Res.Protocol)
        {
            case HandShakeRes response:
                NetGlobalData.SetHandshakeKey(new XXTEA(response.Key1, response.Key2, response.Key3, response.Key4));
                Handler?.OnHandShaked(response, result, response.KestrinDateTime);
                break;
            case AuthRes response:
                Handler?.OnAuthenticated(response, result);
                break;
            case LogInRes response:
                NetGlobalData.Suid = response.UserNo;
                NetGlobalData.SetHash(response.Hash);
                Handler?.OnProcess(exchange);
                break;
            default:
                Handler?.OnProcess(exchange);
                break;
        }
    }
}
