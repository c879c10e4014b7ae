using System.Text;

namespace Kestrin.Engine;

/// <summary>
/// Fetches a file from a server, or from the disk when the address is a plain path. Its state changes between frames only. It
/// may take as long as it likes, unless the server falls silent; whoever waits can give up earlier and disposes it.
/// </summary>
public sealed class Transfer : Operation, IDisposable
{
    static readonly HttpClient http = new() { Timeout = Timeout.InfiniteTimeSpan };
    static readonly List<Transfer> running = [];

    /// <summary>How long a repeatable world stands still for an answer before frames go on without it.</summary>
    static readonly TimeSpan LongestHalt = TimeSpan.FromSeconds(10);

    /// <summary>How long a server may send nothing. After that it is taken for lost, so that nobody waits for ever.</summary>
    public static TimeSpan Patience { get; set; } = TimeSpan.FromSeconds(25);

    readonly CancellationTokenSource stop = new();
    readonly Task<byte[]?> work;
    readonly Hash128? keptAs;
    byte[]? bytes;
    long received,
        expected;
    Picture? picture;
    Bundle? bundle;

    Transfer(string address, Hash128? keptAs)
    {
        Address = address;
        this.keptAs = keptAs;
        work = Task.Run(() => keptAs is { } hash ? FetchAndKeep(hash) : Fetch());
        running.Add(this);
    }

    public string Address { get; }

    public static Transfer Get(string address) => new(address, null);

    /// <summary>
    /// Taken from the <see cref="DownloadCache"/> when that holds this content, and kept there otherwise. What arrives with another
    /// hash is an error.
    /// </summary>
    public static Transfer GetCached(string address, Hash128 hash) => new(address, hash);

    /// <summary>Empty until it is done, and after an error.</summary>
    public byte[] Bytes => bytes ??= IsDone && Error == null && keptAs is { } hash ? DownloadCache.Read(Address, hash) ?? [] : [];

    public string Text => Encoding.UTF8.GetString(Bytes.AsSpan().StartsWith(Encoding.UTF8.Preamble) ? Bytes.AsSpan(3) : Bytes);

    public Picture? Picture => picture ??= Engine.Picture.Decode(Bytes);

    /// <summary>There is no room on the device to keep it.</summary>
    public bool LacksRoom { get; private set; }

    /// <summary>What is kept on the device is read from there in parts.</summary>
    public Bundle? Bundle =>
        bundle ??=
            !IsDone || Error != null ? null
            : keptAs is { } hash && DownloadCache.Open(Address, hash) is { } kept
                ? Engine.Bundle.Load(kept, DownloadCache.LastSegment(Address))
            : Engine.Bundle.Load(Bytes, DownloadCache.LastSegment(Address));

    /// <summary>Holds the caller until it is done, for whoever can't go on without it; but no longer than this.</summary>
    public void Await(TimeSpan longest)
    {
        Task.WaitAny([work], longest);
        Look();
    }

    /// <summary>Ends it; what it has fetched stays readable.</summary>
    public void Dispose()
    {
        running.Remove(this);
        stop.Cancel();
    }

    internal static int Pending => running.Count;

    internal static void Step()
    {
        for (var i = running.Count - 1; i >= 0; i--)
            running[i].Look();
    }

    internal static void Reset()
    {
        foreach (var transfer in running.ToArray())
            transfer.Dispose();
    }

    void Look()
    {
        if (World.Settings.Repeatable && !work.IsCompleted)
            Task.WaitAny([work], LongestHalt);
        var all = Interlocked.Read(ref expected);
        if (!work.IsCompleted)
        {
            if (all > 0)
                Progress = Math.Min(0.99f, Interlocked.Read(ref received) / (float)all);
            return;
        }
        running.Remove(this);
        if (work.IsCompletedSuccessfully)
        {
            bytes = work.Result;
            if (keptAs is { } hash)
                DownloadCache.MarkUsed(Address, hash);
            Finish();
        }
        else
            Finish(work.Exception?.GetBaseException().Message ?? "The server has fallen silent");
    }

    /// <summary>Nothing: it lies in the cache then, and large files need not be in memory.</summary>
    async Task<byte[]?> FetchAndKeep(Hash128 hash)
    {
        if (DownloadCache.HoldsSound(Address, hash))
            return null;
        var content = (await Fetch())!;
        if (hash != default && Hash128.Of(content) != hash)
            throw new InvalidDataException($"{DownloadCache.LastSegment(Address)} arrived damaged");
        try
        {
            DownloadCache.Write(Address, hash, content);
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            LacksRoom = true;
            throw;
        }
        return null;
    }

    async Task<byte[]?> Fetch()
    {
        if (!Uri.TryCreate(Address, UriKind.Absolute, out var uri) || uri.IsFile)
            return await File.ReadAllBytesAsync(uri?.LocalPath ?? Address, stop.Token);
        using var silence = CancellationTokenSource.CreateLinkedTokenSource(stop.Token);
        silence.CancelAfter(Patience);
        using var answer = await http.GetAsync(uri, HttpCompletionOption.ResponseHeadersRead, silence.Token);
        if ((int)answer.StatusCode >= 400)
            throw new HttpRequestException($"{(int)answer.StatusCode} {answer.ReasonPhrase}");
        Interlocked.Exchange(ref expected, answer.Content.Headers.ContentLength ?? 0);
        await using var stream = await answer.Content.ReadAsStreamAsync(silence.Token);
        var content = new MemoryStream();
        var part = new byte[65536];
        for (int read; (read = await stream.ReadAsync(part, silence.Token)) > 0; )
        {
            silence.CancelAfter(Patience);
            content.Write(part, 0, read);
            Interlocked.Add(ref received, read);
        }
        return content.ToArray();
    }
}
