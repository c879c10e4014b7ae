using System.Runtime.InteropServices;

namespace Kestrin.Engine;

/// <summary>Hands memory that is no longer needed back to the system; a download or a load leaves hundreds of megabytes behind.</summary>
public static partial class SpareMemory
{
    /// <summary>Stops the game for about a tenth of a second, so it is for loading screens.</summary>
    public static void Release()
    {
        Graphics.Device.SpareMemory();
        Resources.ForgetPixels();
        GC.Collect(GC.MaxGeneration, GCCollectionMode.Aggressive, blocking: true, compacting: true);
        // Pictures and meshes that were collected post the release of their part on the device; the trimming comes after these.
        GC.WaitForPendingFinalizers();
        World.Post(TrimNativeHeap);
    }

    static void TrimNativeHeap()
    {
        if (!OperatingSystem.IsLinux())
            return;
        try
        {
            Trim(0);
        }
        catch (EntryPointNotFoundException)
        {
            // Only the usual C library knows this.
        }
    }

    [LibraryImport("libc", EntryPoint = "malloc_trim")]
    private static partial int Trim(nuint keep);
}
