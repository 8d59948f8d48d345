using System;
using System.Diagnostics;
using System.IO;
using System.Runtime.InteropServices;
using System.Threading;

namespace Engine;

/// <summary>
/// Replaces files safely: the new content is written to a temporary file, flushed to disk and renamed. Even after a crash, the file is
/// either the old or the new version. Several programs can write at the same time.
/// </summary>
public static class WholeFile
{
    private const string Unfinished = ".new";

    private const double LongestPatience = 4.0;

    /// <summary>Minimum age at which a temporary file counts as left behind and is deleted.</summary>
    private static readonly TimeSpan LongestWrite = TimeSpan.FromMinutes(1.0);

    private static int count;

    static WholeFile() => CleanStart.Register(static () => Patience = LongestPatience);

    /// <summary>Seconds to wait while another program, such as a virus scanner, has locked the file.</summary>
    internal static double Patience { get; set; } = LongestPatience;

    /// <summary>Replaces a file. Throws an <see cref="IOException"/> if this fails; the old file is then unchanged.</summary>
    /// <param name="create">Opens the new file for writing. Tests can simulate a disk failure here.</param>
    /// <param name="move">Renames the new file. Tests can simulate a lock by another program here.</param>
    public static void Write(string path, ReadOnlySpan<byte> content, Func<string, Stream>? create = null,
        Action<string, string>? move = null)
    {
        // The name is unique, so that no other program writes to the same file.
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

    /// <summary>
    /// Replaces one file by another. Some systems don't allow this while the file is being read, so it is tried again for some time.
    /// </summary>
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
            // A leftover temporary file only takes up disk space.
        }
    }

    private static string FolderOf(string path) => Path.GetDirectoryName(Path.GetFullPath(path))!;

    /// <summary>Flushes the folder to disk. On Linux, the new file name could otherwise be lost in a power failure.</summary>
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
