/*
 * Listens on a TCP port and passes each complete request to a delegate that supplies the answer.
 * The constructor starts Accept, which gives every connection a Serve task of its own; that task
 * reads, answers and writes one request after the other until the client closes, a time limit
 * passes or a request is refused. Connection holds the received bytes of one client and is used by
 * its Serve task alone. All tasks share the stop token, which Dispose cancels.
 */
using System.Globalization;
using System.Net;
using System.Net.Sockets;
using System.Text;
using Kestrin.Engine;

namespace Kestrin.Server;

/// <param name="Host">
/// The name or address under which the client reached this server. Behind a router or in a rented machine that isn't the server's
/// own address, so the client's word counts.
/// </param>
public sealed record HttpRequest(string Method, string Path, IPAddress From, string Host, byte[] Body);

/// <param name="File">Sent behind the body, for answers that are too large for memory. The server closes it.</param>
public sealed record HttpAnswer(HttpStatusCode Status, byte[] Body, Stream? File = null)
{
    public static HttpAnswer Ok(byte[] body) => new(HttpStatusCode.OK, body);

    /// <summary>An error without a body.</summary>
    public static HttpAnswer Error(HttpStatusCode status) => new(status, []);
}

/// <summary>
/// A small web server on plain sockets: requests with a stated length, connections that stay open. It works alike on every
/// system and needs no rights, which HttpListener does on some.
/// </summary>
public sealed class HttpServer : IDisposable
{
    /// <summary>
    /// Also the size of a connection's buffer, so a head must fit into it together with its closing
    /// blank line.
    /// </summary>
    const int LargestHead = 16 << 10;
    const int LongestHost = 255;
    static readonly TimeSpan IdleTime = TimeSpan.FromMinutes(2);
    static readonly TimeSpan RequestTime = TimeSpan.FromSeconds(30);

    readonly TcpListener listener;
    readonly Func<HttpRequest, HttpAnswer> answer;
    readonly int largestBody;
    readonly CancellationTokenSource stop = new();

    /// <param name="port">0 chooses a free one.</param>
    /// <param name="answer">Called on any thread, for several requests at a time.</param>
    public HttpServer(IPAddress address, int port, int largestBody, Func<HttpRequest, HttpAnswer> answer)
    {
        this.answer = answer;
        this.largestBody = largestBody;
        listener = new TcpListener(address, port);
        listener.Start();
        // Comes last, because connections use the fields set above as soon as they are accepted. A
        // port that can't be opened has already thrown from Start.
        _ = Accept();
    }

    /// <summary>
    /// Gives the port really in use, also when 0 was asked for.
    /// </summary>
    public IPEndPoint Address => (IPEndPoint)listener.LocalEndpoint;

    public void Dispose()
    {
        // Cancelled first, so that Answer can tell an ObjectDisposedException caused by closing
        // from a real error. Running connections are not waited for.
        stop.Cancel();
        listener.Dispose();
    }

    async Task Accept()
    {
        while (!stop.IsCancellationRequested)
        {
            try
            {
                var socket = await listener.AcceptSocketAsync(stop.Token);
                // Runs on the thread pool, since the answer delegate is synchronous and would
                // otherwise hold up the accepting of others.
                _ = Task.Run(() => Serve(socket));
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
        using var stream = new NetworkStream(socket, ownsSocket: true);
        var from = ((IPEndPoint)socket.RemoteEndPoint!).Address;
        try
        {
            socket.NoDelay = true;
            // The local end of this very connection, not the listener's address, which may stand
            // for all interfaces.
            var connection = new Connection(stream, largestBody, ((IPEndPoint)socket.LocalEndPoint!).Address);
            // Null, when the client has closed between requests, doesn't match the pattern and
            // ends the loop. A time limit arrives as OperationCanceledException instead.
            while (await Read(connection, from) is var (request, refusal))
            {
                var reply = request is null ? HttpAnswer.Error(refusal) : Answer(request);
                // What follows a refused request can't be told from its rest.
                await Write(stream, reply, isLast: request is null);
                if (request is not null)
                    continue;
                await DrainRequest(socket);
                return;
            }
        }
        catch (Exception e) when (e is IOException or SocketException or OperationCanceledException or ObjectDisposedException)
        {
            // The client is gone.
        }
        catch (Exception e)
        {
            Log.Error($"connection from {from}", e);
        }
    }

    HttpAnswer Answer(HttpRequest request)
    {
        // An error here costs only this request: its body has been read in full, so the connection
        // can go on after the 500.
        try
        {
            return answer(request);
        }
        // What comes while the server closes stays without an answer.
        catch (Exception e) when (e is not ObjectDisposedException || !stop.IsCancellationRequested)
        {
            Log.Error($"{request.Method} {request.Path}", e);
            return HttpAnswer.Error(HttpStatusCode.InternalServerError);
        }
    }

    async Task<(HttpRequest? Request, HttpStatusCode Refusal)?> Read(Connection connection, IPAddress from)
    {
        using var time = CancellationTokenSource.CreateLinkedTokenSource(stop.Token);
        time.CancelAfter(IdleTime);
        if (!await connection.HasMore(time.Token))
            return null;
        // Replaces the idle limit: if the first bytes come after 110 seconds, the whole request
        // must be there by second 140.
        time.CancelAfter(RequestTime);
        try
        {
            return (await connection.Read(from, time.Token), default);
        }
        catch (HttpRefusal refusal)
        {
            Log.Warn($"request from {from} refused: {refusal.Message}");
            return (null, refusal.Status);
        }
    }

    async Task Write(NetworkStream stream, HttpAnswer reply, bool isLast)
    {
        // Taken over before anything is sent, so the file is closed even when the client is gone.
        await using var file = reply.File;
        // The file must stand at its beginning: CopyToAsync sends from the current position, while
        // Length counts everything.
        var length = reply.Body.Length + (file?.Length ?? 0);
        var head = Encoding.ASCII.GetBytes(
            $"HTTP/1.1 {(int)reply.Status} {reply.Status}\r\nContent-Type: application/octet-stream\r\n"
                + $"Content-Length: {length}\r\n{(isLast ? "Connection: close\r\n" : "")}\r\n"
        );
        // One packet for a small answer.
        await stream.WriteAsync((byte[])[.. head, .. reply.Body], stop.Token);
        if (file is not null)
            await file.CopyToAsync(stream, stop.Token);
    }

    /// <summary>
    /// Reads the rest of a refused request: a client that is cut off while it still sends would never get the answer.
    /// </summary>
    async Task DrainRequest(Socket socket)
    {
        // Tells the client that the answer is complete, while receiving still works.
        socket.Shutdown(SocketShutdown.Send);
        using var time = CancellationTokenSource.CreateLinkedTokenSource(stop.Token);
        time.CancelAfter(TimeSpan.FromSeconds(2));
        var rest = new byte[LargestHead];
        // Bounded in bytes as well as in time, so a client that keeps sending can't hold the
        // connection: with a largestBody of 1 MB, it ends after about 4 MB.
        for (var left = 4 * largestBody; left > 0; )
        {
            var count = await socket.ReceiveAsync(rest, time.Token);
            if (count == 0)
                return;
            left -= count;
        }
    }

    /// <summary>
    /// Carries the status for the client; the message goes to the log only.
    /// </summary>
    sealed class HttpRefusal(HttpStatusCode status, string why) : Exception(why)
    {
        public HttpStatusCode Status => status;
    }

    /// <summary>Cuts the received bytes into requests.</summary>
    sealed class Connection(NetworkStream stream, int largestBody, IPAddress to)
    {
        /// <summary>
        /// Bytes from start up to end are received but not yet used. They may already belong to the
        /// next request, so they are kept between calls.
        /// </summary>
        readonly byte[] buffer = new byte[LargestHead];
        int start,
            end;

        /// <summary>Waits for the next request; false when the client has closed.</summary>
        public async Task<bool> HasMore(CancellationToken stop) => start < end || await Receive(stop);

        public async Task<HttpRequest> Read(IPAddress from, CancellationToken stop)
        {
            int length;
            // Searches all unused bytes again after each Receive, as the blank line may arrive in
            // two pieces.
            while ((length = buffer.AsSpan(start, end - start).IndexOf("\r\n\r\n"u8)) < 0)
                if (!await Receive(stop))
                    throw new HttpRefusal(HttpStatusCode.BadRequest, "it ends within its head");
            var lines = Encoding.ASCII.GetString(buffer, start, length).Split("\r\n");
            start += length + 4;

            if (lines[0].Split(' ') is not [var method, var path, "HTTP/1.1" or "HTTP/1.0"])
                throw new HttpRefusal(HttpStatusCode.BadRequest, "it is no web request");
            // Only Content-Length tells where a body ends; the chunks of any other coding would be
            // taken for the next request.
            if (Header(lines, "Transfer-Encoding") is not null)
                throw new HttpRefusal(HttpStatusCode.LengthRequired, "it doesn't state its length");
            // NumberStyles.None admits digits only, so the size can't be negative. A missing
            // header means an empty body.
            if (!long.TryParse(Header(lines, "Content-Length") ?? "0", NumberStyles.None, null, out var size))
                throw new HttpRefusal(HttpStatusCode.BadRequest, "its length is no number");
            // Checked before the client is told to continue, and it makes the cast to int below
            // lossless.
            if (size > largestBody)
                throw new HttpRefusal(HttpStatusCode.RequestEntityTooLarge, $"{size} bytes are too many");
            if (Header(lines, "Expect") is not null)
                await stream.WriteAsync("HTTP/1.1 100 Continue\r\n\r\n"u8.ToArray(), stop);
            return new HttpRequest(method, path, from, Host(lines), await Body((int)size, stop));
        }

        /// <summary>
        /// The URI parser strips the port and the brackets of IPv6: "gamehost:8080" gives
        /// "gamehost". A missing, malformed or overlong name gives the server's own address.
        /// </summary>
        string Host(string[] lines) =>
            Uri.TryCreate($"http://{Header(lines, "Host")}", UriKind.Absolute, out var named)
            && named.DnsSafeHost is { Length: <= LongestHost } host
            && Uri.CheckHostName(host) is UriHostNameType.Dns or UriHostNameType.IPv4 or UriHostNameType.IPv6
                ? host
                : $"{to}";

        /// <summary>
        /// The first of several equal headers counts; null when there is none.
        /// </summary>
        static string? Header(string[] lines, string name) =>
            lines
                .FirstOrDefault(line => line.StartsWith(name + ":", StringComparison.OrdinalIgnoreCase))
                ?[(name.Length + 1)..].Trim();

        async Task<byte[]> Body(int size, CancellationToken stop)
        {
            // The stated size is only a claim, so memory beyond the first 16 KB is taken as bytes
            // really arrive.
            var body = new MemoryStream(Math.Min(size, LargestHead));
            while (body.Length < size)
            {
                if (start == end && !await Receive(stop))
                    throw new HttpRefusal(HttpStatusCode.BadRequest, $"it ends after {body.Length} of {size} bytes");
                // With 100 bytes waiting and 60 missing, 60 are taken and 40 stay for the next
                // request.
                var part = Math.Min(end - start, size - (int)body.Length);
                body.Write(buffer, start, part);
                start += part;
            }
            return body.ToArray();
        }

        async Task<bool> Receive(CancellationToken stop)
        {
            // Moves the unused bytes to the front to make room behind them.
            if (start > 0)
            {
                buffer.AsSpan(start, end - start).CopyTo(buffer);
                (start, end) = (0, end - start);
            }
            // Only a head can fill the buffer, as Body calls this when it is empty. Reading into
            // no space would return 0 and look like a closed connection.
            if (end == buffer.Length)
                throw new HttpRefusal(HttpStatusCode.RequestHeaderFieldsTooLarge, "its head is too long");
            var count = await stream.ReadAsync(buffer.AsMemory(end), stop);
            end += count;
            return count > 0;
        }
    }
}
