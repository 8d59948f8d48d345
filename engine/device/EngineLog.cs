using System;
using System.IO;

namespace Engine;

/// <summary>The engine's log, which is written to the console. Can be used on any thread.</summary>
public static class EngineLog
{
    /// <summary>Raised for every entry, on the thread that writes it.</summary>
    public static event Action<LogEntry>? Written;

    public static void Info(string message, object? context = null) => Write(new LogEntry(LogLevel.Info, message, context));
    public static void Warning(string message, object? context = null) => Write(new LogEntry(LogLevel.Warning, message, context));
    public static void Error(string message, object? context = null) => Write(new LogEntry(LogLevel.Error, message, context));
    public static void Exception(Exception error, object? context = null) => Write(new LogEntry(LogLevel.Error, error.ToString(), context));

    private static void Write(LogEntry entry)
    {
        try
        {
            (entry.Level == LogLevel.Info ? Console.Out : Console.Error).WriteLine(entry.ToString());
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            // The console was closed, or is redirected to a file on a full disk. The game continues without it.
        }

        Written?.Invoke(entry);
    }
}
