using System;
using System.Runtime;
using System.Runtime.InteropServices;

namespace Engine;

/// <summary>
/// Software drivers borrow memory for the corners of each mesh and return it at once. On Linux the C library would hand it back to the
/// system every time, which clears it page by page for the next mesh: in large rooms a frame took five times as long.
/// </summary>
internal static class NativeMemory
{
    private const int MostKept = -1, TakenAhead = -2, LargestFromHeap = -3;
    private const int Megabyte = 1 << 20;

    /// <summary>Called before anybody draws.</summary>
    public static void Keep()
    {
        if (!OperatingSystem.IsLinux()) return;
        try
        {
            // Whoever sets one of them switches off the library's own guesses, so all three.
            _ = SetMalloc(LargestFromHeap, 32 * Megabyte);
            _ = SetMalloc(MostKept, 256 * Megabyte);
            _ = SetMalloc(TakenAhead, 16 * Megabyte);
        }
        catch (Exception error) when (error is EntryPointNotFoundException or DllNotFoundException)
        {
            // Not every C library has this door.
        }
    }

    /// <summary>What was only needed to open a level goes back to the system. Takes a moment: for the time behind a curtain.</summary>
    public static void TidyUp()
    {
        GCSettings.LargeObjectHeapCompactionMode = GCLargeObjectHeapCompactionMode.CompactOnce;
        GC.Collect(GC.MaxGeneration, GCCollectionMode.Aggressive, blocking: true, compacting: true);
        GiveBack();
    }

    /// <summary>What the C library has kept goes back to the system: some ten milliseconds, and in a room's first seconds a tenth of all
    /// memory.</summary>
    public static void GiveBack()
    {
        if (!OperatingSystem.IsLinux()) return;
        try
        {
            _ = TrimMalloc(0);
        }
        catch (Exception error) when (error is EntryPointNotFoundException or DllNotFoundException)
        {
            // As above.
        }
    }

    [DllImport("libc", EntryPoint = "malloc_trim")]
    private static extern int TrimMalloc(nint kept);

    [DllImport("libc", EntryPoint = "mallopt")]
    private static extern int SetMalloc(int setting, int value);
}
