using System.Runtime.InteropServices;
using SkiaSharp;

namespace engine;

/// <summary>The memory that the libraries under the engine take from the system themselves, for pixels above all.</summary>
internal static partial class SystemMemory
{
    // What the C library of most Linux systems calls M_TRIM_THRESHOLD and M_MMAP_THRESHOLD.
    private const int TrimFrom = -1;
    private const int MapFrom = -3;

    private const int Large = 1 << 20;

    /// <summary>
    /// Left to itself, that library keeps more and more of what is free, for each thread apart: after sixty changes of
    /// place 140 MB. The other systems give large blocks back by themselves.
    /// </summary>
    public static void GiveLargeBlocksBack()
    {
        if (!OperatingSystem.IsLinux()) return;
        try
        {
            _ = SetOption(TrimFrom, Large);
            _ = SetOption(MapFrom, Large);
        }
        catch (Exception error) when (error is DllNotFoundException or EntryPointNotFoundException)
        {
            // A smaller system has another C library, and no such habit.
        }
    }

    /// <summary>
    /// Gives back what is left when many pictures have been drawn: shadows and blurs that the drawing library keeps for a next time,
    /// which never comes, and what is free between blocks in use. Takes some milliseconds, on whatever thread.
    /// </summary>
    public static void Tidy()
    {
        SKGraphics.PurgeAllCaches();
        if (!OperatingSystem.IsLinux()) return;
        try
        {
            _ = Trim(0);
        }
        catch (Exception error) when (error is DllNotFoundException or EntryPointNotFoundException)
        {
            // As above.
        }
    }

    [LibraryImport("libc.so.6", EntryPoint = "mallopt")]
    private static partial int SetOption(int option, int value);

    [LibraryImport("libc.so.6", EntryPoint = "malloc_trim")]
    private static partial int Trim(nuint keep);
}
