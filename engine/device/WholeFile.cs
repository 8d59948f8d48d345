using System;
using System.Diagnostics;
using System.IO;
using System.Runtime.InteropServices;
using System.Threading;

namespace Engine;

/// <summary>
/// Replaces files in one stroke: the new one is written beside the old one, forced to disk and renamed over it. So whoever
/// reads it, after whatever accident, finds one whole generation, and several may write at once.
/// </summary>
public static class WholeFile
{
    private const string Unfinished = ".new";

    private const double LongestPatience = 4.0;

    /// <summary>What lies unfinished for so long belongs to a program that was ended.</summary>
    private static readonly TimeSpan LongestWrite = TimeSpan.FromMinutes(1.0);

    private static int count;

    static WholeFile() => CleanStart.Register(static () => Patience = LongestPatience);

    /// <summary>Real seconds that other programs may keep a file to themselves: one that copies it, or looks for viruses.</summary>
    internal static double Patience { get; set; } = LongestPatience;

    /// <summary>Raises an <see cref="IOException"/> when the file cannot be written; the old one is there as before.</summary>
    /// <param name="create">Opens the new file for writing; a test puts a failing disk here.</param>
    /// <param name="move">Puts the new file in the old one's place; a test puts a program here that holds it.</param>
    public static void Write(string path, ReadOnlySpan<byte> content, Func<string, Stream>? create = null,
        Action<string, string>? move = null)
    {
        // Nobody else writes under this name.
        var unfinished = FormattableString.Invariant($"{path}.{Environment.ProcessId}-{Interlocked.Increment(ref count)}{Unfinished}");
        try
        {
            using (var stream = create?.Invoke(unfinished)
                ?? new FileStream(unfinished, FileMode.Create, FileAccess.Write, FileShare.None, bufferSize: 0))
            {
                stream.Write(content);
                stream.Flush();
                (stream as FileStream)?.Flush(flushToDisk: true);
            }

            Move(unfinished, path, move);
            ForceFolderOf(path);
        }
        catch (Exception error)
        {
            TryDelete(unfinished);
            if (error is UnauthorizedAccessException) throw new IOException(error.Message, error);
            throw;
        }

        TidyUp(path);
    }

    /// <summary>On some systems nobody can replace a file while others read it: it is tried until they have done.</summary>
    internal static void Move(string from, string to, Action<string, string>? move = null)
    {
        move ??= static (from, to) => File.Move(from, to, overwrite: true);
        for (var start = Stopwatch.GetTimestamp(); ;)
        {
            try
            {
                move(from, to);
                return;
            }
            catch (Exception error) when (error is IOException or UnauthorizedAccessException && File.Exists(from) && !Directory.Exists(to)
                && Stopwatch.GetElapsedTime(start).TotalSeconds < Patience)
            {
                Thread.Sleep(2);
            }
        }
    }

    private static void TidyUp(string path)
    {
        foreach (var left in Directory.EnumerateFiles(FolderOf(path), $"{Path.GetFileName(path)}.*{Unfinished}"))
            if (DateTime.UtcNow - File.GetLastWriteTimeUtc(left) > LongestWrite) TryDelete(left);
    }

    private static void TryDelete(string path)
    {
        try
        {
            File.Delete(path);
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            // It only takes room.
        }
    }

    private static string FolderOf(string path) => Path.GetDirectoryName(Path.GetFullPath(path))!;

    /// <summary>Where folders are files, the new name lasts through a power cut only once the folder has been forced, too.</summary>
    private static void ForceFolderOf(string path)
    {
        if (!OperatingSystem.IsLinux()) return;
        var folder = Open(FolderOf(path), 0);
        if (folder < 0) return;
        _ = Force(folder);
        _ = Close(folder);
    }

    [DllImport("libc", EntryPoint = "open", CharSet = CharSet.Ansi, BestFitMapping = false, ThrowOnUnmappableChar = true)]
    private static extern int Open([MarshalAs(UnmanagedType.LPUTF8Str)] string path, int flags);

    [DllImport("libc", EntryPoint = "fsync")]
    private static extern int Force(int file);

    [DllImport("libc", EntryPoint = "close")]
    private static extern int Close(int file);
}
