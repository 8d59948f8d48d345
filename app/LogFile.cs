using System;
using System.IO;
using Engine;

namespace Vimbrel.App;

/// <summary>The log of the last run, stored next to the saves. Used when the game has no terminal.</summary>
internal static class LogFile
{
    private const string Name = "log.txt";

    /// <summary>Creates or replaces the log file. If that fails, the game runs without a log.</summary>
    public static void Open(string folder)
    {
        try
        {
            Directory.CreateDirectory(folder);
            // Only the first running instance of the game can write the log.
            var file = new StreamWriter(new FileStream(Path.Combine(folder, Name), FileMode.Create, FileAccess.Write, FileShare.Read));
            file.AutoFlush = true;
            var log = TextWriter.Synchronized(file);
            EngineLog.Written += entry => Write(log, entry);
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            EngineLog.Warning($"The log file can't be created: {error.Message}");
        }
    }

    private static void Write(TextWriter log, LogEntry entry)
    {
        try
        {
            log.WriteLine($"{DateTime.UtcNow:O} {entry}");
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            // For example, the disk is full. The game must continue, so that it can save as soon as there is space again.
        }
    }
}
