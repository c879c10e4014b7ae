using System.Runtime.InteropServices;

namespace Kestrin.Engine;

/// <summary>
/// Memory for a large thing that is needed only for a moment. The system has it back at once, while the collector would keep the
/// room of many pictures; and it comes in large pages, since on some machines the first touch of a page is what takes the time.
/// </summary>
sealed unsafe partial class LooseMemory : IDisposable
{
    static readonly int page = Environment.SystemPageSize;

    void* start;
    int size,
        passed;

    public LooseMemory(int size)
    {
        this.size = size;
        if (!OperatingSystem.IsLinux())
        {
            start = NativeMemory.Alloc((nuint)size);
            return;
        }
        const int readAndWrite = 3,
            ownAndEmpty = 0x22,
            largePages = 14;
        start = Map(null, (nuint)size, readAndWrite, ownAndEmpty, -1, 0);
        if (start == (void*)-1)
            throw new OutOfMemoryException();
        _ = Advise(start, (nuint)size, largePages);
    }

    public Span<byte> Bytes => new Span<byte>(start, size)[passed..];

    /// <summary>Gives back the beginning; the rest stays where it is.</summary>
    public void Shorten(int bytes)
    {
        passed += bytes;
        var whole = passed / page * page;
        if (!OperatingSystem.IsLinux() || whole == 0)
            return;
        _ = Unmap(start, (nuint)whole);
        start = (byte*)start + whole;
        size -= whole;
        passed -= whole;
    }

    public void Dispose()
    {
        Free();
        GC.SuppressFinalize(this);
    }

    ~LooseMemory() => Free();

    void Free()
    {
        if (start == null)
            return;
        if (OperatingSystem.IsLinux())
            _ = Unmap(start, (nuint)size);
        else
            NativeMemory.Free(start);
        start = null;
    }

    [LibraryImport("libc", EntryPoint = "mmap")]
    private static partial void* Map(void* at, nuint size, int use, int kind, int file, nint from);

    [LibraryImport("libc", EntryPoint = "munmap")]
    private static partial int Unmap(void* at, nuint size);

    [LibraryImport("libc", EntryPoint = "madvise")]
    private static partial int Advise(void* at, nuint size, int advice);
}
