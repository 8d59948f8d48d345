using System;
using System.Runtime;
using System.Runtime.InteropServices;

namespace Engine;

/// <summary>
/// Configures the C library's memory allocation on Linux. Software graphics drivers allocate and free memory for each mesh. By default,
/// freed memory goes back to the system, which must clear it before it can be used again. This made frames in large rooms five times
/// slower.
/// </summary>
internal static class NativeMemory
{
    private const int MostKept = -1, TakenAhead = -2, LargestFromHeap = -3;
    private const int Megabyte = 1 << 20;

    /// <summary>Makes the C library keep freed memory. Called before anything is drawn.</summary>
    public static void Keep()
    {
        if (!OperatingSystem.IsLinux()) return;
        try
        {
            // After a change of one setting, the C library no longer adjusts any of them automatically, so all three are set.
            _ = SetMalloc(LargestFromHeap, 32 * Megabyte);
            _ = SetMalloc(MostKept, 256 * Megabyte);
            _ = SetMalloc(TakenAhead, 16 * Megabyte);
        }
        catch (Exception error) when (error is EntryPointNotFoundException or DllNotFoundException)
        {
            // Some C libraries don't have the function "mallopt".
        }
    }

    /// <summary>Returns unused memory to the system after a level was loaded. Takes a moment, so the screen should be covered.</summary>
    public static void TidyUp()
    {
        GCSettings.LargeObjectHeapCompactionMode = GCLargeObjectHeapCompactionMode.CompactOnce;
        GC.Collect(GC.MaxGeneration, GCCollectionMode.Aggressive, blocking: true, compacting: true);
        GiveBack();
    }

    /// <summary>
    /// Returns the memory kept by the C library to the system. Takes about ten milliseconds, and frees up to a tenth of all memory just
    /// after a room was loaded.
    /// </summary>
    public static void GiveBack()
    {
        if (!OperatingSystem.IsLinux()) return;
        try
        {
            _ = TrimMalloc(0);
        }
        catch (Exception error) when (error is EntryPointNotFoundException or DllNotFoundException)
        {
            // Some C libraries don't have the function "malloc_trim".
        }
    }

    [DllImport("libc", EntryPoint = "malloc_trim")]
    private static extern int TrimMalloc(nint kept);

    [DllImport("libc", EntryPoint = "mallopt")]
    private static extern int SetMalloc(int setting, int value);
}
