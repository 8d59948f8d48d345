using System;
using System.IO;
using Engine;

namespace Vimbrel.App;

/// <summary>The log of the last start, beside the saves: a game without a terminal has no other place to tell what happened.</summary>
internal static class LogFile
{
    private const string Name = "log.txt";

    /// <summary>Begins anew. Without a place to write the game goes on all the same.</summary>
    public static void Open(string folder)
    {
        try
        {
            Directory.CreateDirectory(folder);
            // Several copies of the game may run: the later one then keeps no log.
            var file = new StreamWriter(new FileStream(Path.Combine(folder, Name), FileMode.Create, FileAccess.Write, FileShare.Read));
            file.AutoFlush = true;
            var log = TextWriter.Synchronized(file);
            EngineLog.Written += entry => log.WriteLine($"{DateTime.UtcNow:O} {entry}");
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            EngineLog.Warning($"There is no log file: {error.Message}");
        }
    }
}
