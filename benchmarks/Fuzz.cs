/*
 * Throws damaged and random bytes at the readers of web bodies, packed bytes and frames, and fails
 * if one of them breaks the rules for errors, time or memory. Run starts several workers, each
 * with its own seed, random numbers and result, so that they share nothing that changes. A worker
 * picks a road, lets it write a valid body, and hands the road's reader variants of it from
 * Damage, mixed with bytes from Noise. A timer in each worker ends the process if a single input
 * takes too long.
 */
using System.Diagnostics;
using Kestrin.Data;
using Kestrin.Data.Tests;

namespace Kestrin.Benchmarks;

/// <summary>
/// Reads random and damaged bodies and frames, as they may come from the network. Each must give a message or an
/// <see cref="InvalidDataException"/>, at once and without taking more memory than a fixed multiple of its size.
/// </summary>
static class Fuzz
{
    const int MemoryPerByte = 100; // packed bytes may stand for ninety times as many
    /// <summary>
    /// Granted to each input on top of its share, so that short ones may allocate too: 50 bytes may
    /// take 65,536 + 5,000 = 70,536.
    /// </summary>
    const int MemoryAlways = 1 << 16;
    /// <summary>
    /// Both the limit and the period of the timer, so a hang is noticed 10 to 20 seconds after it
    /// began.
    /// </summary>
    static readonly TimeSpan Patience = TimeSpan.FromSeconds(10);

    /// <summary>
    /// Writers and readers use the same key, so a body deciphers up to the damage and the code
    /// behind the cipher is reached as well.
    /// </summary>
    static readonly XXTEA Key = new(1, 2, 3, 4);

    /// <summary>
    /// Each road pairs a writer of valid bodies with the reader that has to cope with their damaged
    /// forms. The name is printed with a fault.
    /// </summary>
    static readonly (string Name, Func<Protocol, byte[]> Write, Action<byte[]> Read)[] Roads =
    [
        ("answer", message => WebBody.WriteAnswer(Answer(message)), ReadAnswer),
        ("enciphered answer", message => WebBody.WriteAnswer(Answer(message), CipherMode.SessionKey, Key), ReadAnswer),
        (
            "request",
            message => WebBody.WriteRequest(default, new ProtocolReq { Protocol = message }, null),
            body => WebBody.ReadRequest(body, null)
        ),
        (
            "enciphered request",
            message => WebBody.WriteRequest(default, new ProtocolReq { Protocol = message }, Key),
            body => WebBody.ReadRequest(body, Key)
        ),
        ("packed bytes", message => QuickLz.Compress(WebBody.WriteAnswer(Answer(message))), body => QuickLz.Decompress(body)),
        (
            "frames to the client",
            message => Frame(() => new DataWriter(ResultCode.Success, message)),
            body => ReadFrames(body, frame => Frames.ReadAnswer(frame))
        ),
        (
            "frames to the server",
            message => Frame(() => new DataWriter(message, 5)),
            body => ReadFrames(body, frame => Frames.ReadRequest(frame))
        ),
    ];

    static ProtocolRes Answer(Protocol message) =>
        new()
        {
            UserNo = 5,
            PacketNo = 6,
            Protocol = message,
        };

    static void ReadAnswer(byte[] body) => WebBody.ReadAnswer(body, Key, Key);

    /// <summary>A message may be too large for a frame; then its place is taken by bytes that are none.</summary>
    static byte[] Frame(Func<DataWriter> write)
    {
        try
        {
            return write().GetStream();
        }
        catch (InvalidOperationException)
        {
            return new byte[Frames.Largest];
        }
    }

    /// <summary>
    /// Feeds the body in pieces as large as the buffer has room for. The whole frames are taken out
    /// after each piece, which makes room for the next; an unfinished frame at the end is dropped.
    /// </summary>
    static void ReadFrames(byte[] body, Action<ArraySegment<byte>> read)
    {
        var buffer = new BufferStream();
        for (var sent = 0; sent < body.Length; )
        {
            var count = Math.Min(buffer.Writable, body.Length - sent);
            buffer.Write(body.AsSpan(sent, count));
            sent += count;
            while (buffer.TryTake(out var frame))
                read(frame);
        }
    }

    /// <summary>
    /// The count is split evenly and the rest dropped: 10,000,000 on 6 threads make 1,666,666 each,
    /// 9,999,996 in all. The seeds are the workers' numbers, so the same count and number of
    /// threads draw the same random numbers again.
    /// </summary>
    public static int Run(int count)
    {
        var threads = Math.Max(1, Environment.ProcessorCount / 2);
        ReadAnswer(WebBody.WriteAnswer(Answer(new EmptyRes()))); // what the first message prepares is no message's memory
        var clock = Stopwatch.StartNew();
        // Long-running tasks stay off the thread pool, which has to remain free for the timers
        // that watch them.
        var workers = Enumerable
            .Range(1, threads)
            .Select(seed => Task.Factory.StartNew(() => Work(seed, count / threads), TaskCreationOptions.LongRunning))
            .ToArray();
        var results = Task.WhenAll(workers).Result;
        Console.WriteLine(
            $"{results.Sum(r => r.Read + r.Refused):N0} inputs in {clock.Elapsed.TotalSeconds:F0} s: "
                + $"{results.Sum(r => r.Read):N0} read, {results.Sum(r => r.Refused):N0} refused, {results.Sum(r => r.Faults)} faults; "
                + $"at most {results.Max(r => r.PerByte):F0} bytes of memory for one of input"
        );
        return results.Any(r => r.Faults > 0) ? 1 : 0;
    }

    sealed class Result
    {
        /// <summary>
        /// Read and Refused are the two good ends. Faults counts other exceptions and excess
        /// memory, so an input that was read can be a fault too, and one input can make two.
        /// </summary>
        public long Read,
            Refused,
            Faults;
        public double PerByte;
    }

    static Result Work(int seed, int count)
    {
        var random = new Random(seed);
        // Only the messages whose type name is also a name in Packet.
        var types = Samples.Types.Where(type => Enum.IsDefined(typeof(Packet), type.Name)).ToList();
        var result = new Result();
        byte[] current = [];
        var started = Stopwatch.GetTimestamp();
        // It runs on another thread and sees the worker's current input through the captured
        // variables. A reader that hangs can't be stopped from outside, so the process is ended
        // with the input in its message.
        using var watch = new Timer(
            _ =>
            {
                if (Stopwatch.GetElapsedTime(started) > Patience)
                    Environment.FailFast($"no end with {Convert.ToHexString(current)}");
            },
            null,
            Patience,
            Patience
        );

        while (count > 0)
        {
            var road = Roads[random.Next(Roads.Length)];
            var valid = road.Write(Samples.Random(types[random.Next(types.Count)], random));
            // One valid body serves up to 100 rounds, 25 of noise and 75 of damage. The count
            // falls with each round, so the last body may serve fewer.
            for (var round = 0; round < 100 && count > 0; round++, count--)
            {
                current = round % 4 == 0 ? Noise(random) : Damage(valid, random);
                started = Stopwatch.GetTimestamp();
                // Taken after the input is built, so that only the reader's memory is counted. The
                // counter belongs to this thread, and other workers don't disturb it.
                var before = GC.GetAllocatedBytesForCurrentThread();
                try
                {
                    road.Read(current);
                    result.Read++;
                }
                catch (InvalidDataException)
                {
                    result.Refused++;
                }
                catch (Exception e)
                {
                    Report($"{e}");
                }
                var taken = GC.GetAllocatedBytesForCurrentThread() - before - MemoryAlways;
                // An empty input has no ratio, but the limit below still holds for it.
                if (current.Length > 0)
                    result.PerByte = Math.Max(result.PerByte, (double)taken / current.Length);
                if (taken > (long)MemoryPerByte * current.Length)
                    Report($"{taken} bytes of memory");

                // Each worker prints its first three faults only, but counts them all.
                void Report(string what)
                {
                    if (result.Faults++ < 3)
                        Console.WriteLine($"{road.Name}: {what}\n{Convert.ToHexString(current)}");
                }
            }
        }
        return result;
    }

    static byte[] Noise(Random random)
    {
        var bytes = new byte[random.Next(200)];
        random.NextBytes(bytes);
        return bytes;
    }

    /// <summary>
    /// Cuts one body in four at a random length, which may be zero, and then makes one to four
    /// hits. The range copies the array, so the valid body stays whole for the next round.
    /// </summary>
    static byte[] Damage(byte[] valid, Random random)
    {
        var bytes = valid[..(random.Next(4) == 0 ? random.Next(valid.Length + 1) : valid.Length)];
        for (var hits = random.Next(4); hits >= 0 && bytes.Length > 0; hits--)
        {
            var at = random.Next(bytes.Length);
            switch (random.Next(3))
            {
                case 0:
                    bytes[at] = (byte)random.Next(256);
                    break;
                case 1:
                    bytes[at] ^= (byte)(1 << random.Next(8));
                    break;
                default:
                    // A run of one to four bytes, all 0 or all 255, clipped at the end of the
                    // body.
                    bytes.AsSpan(at, Math.Min(random.Next(1, 5), bytes.Length - at)).Fill((byte)(random.Next(2) * 255));
                    break;
            }
        }
        return bytes;
    }
}
