using System.Runtime.InteropServices;
using SkiaSharp;

namespace engine;

/// <summary>Memory that native libraries allocate outside of the .NET runtime, mostly for pixels.</summary>
internal static partial class SystemMemory
{
    // M_TRIM_THRESHOLD and M_MMAP_THRESHOLD of glibc, the C library of most Linux systems.
    private const int TrimThresholdOption = -1;
    private const int MapThresholdOption = -3;

    private const int LargeBlockBytes = 1 << 20;

    /// <summary>
    /// Makes glibc return large free blocks to the system. By default it keeps more and more of them for each thread: 140 MB
    /// after sixty changes of place. Other systems return them by themselves.
    /// </summary>
    public static void ReturnLargeBlocksToSystem()
    {
        if (!OperatingSystem.IsLinux()) return;
        try
        {
            _ = SetOption(TrimThresholdOption, LargeBlockBytes);
            _ = SetOption(MapThresholdOption, LargeBlockBytes);
        }
        catch (Exception error) when (error is DllNotFoundException or EntryPointNotFoundException)
        {
            // Not glibc, so there is nothing to change.
        }
    }

    /// <summary>
    /// Returns free memory to the system after many pictures have been drawn: gaps between blocks in use, and shadows and blurs
    /// that Skia caches but never uses again. Takes some milliseconds, and can run on any thread.
    /// </summary>
    public static void ReturnFreeMemoryToSystem()
    {
        SKGraphics.PurgeAllCaches();
        if (!OperatingSystem.IsLinux()) return;
        try
        {
            _ = Trim(0);
        }
        catch (Exception error) when (error is DllNotFoundException or EntryPointNotFoundException)
        {
            // Not glibc, so there is nothing to trim.
        }
    }

    [LibraryImport("libc.so.6", EntryPoint = "mallopt")]
    private static partial int SetOption(int option, int value);

    [LibraryImport("libc.so.6", EntryPoint = "malloc_trim")]
    private static partial int Trim(nuint keep);
}
