using System;
using System.Globalization;
using System.IO;
using System.Text;
using Engine;
using QuenbyCore.Identifiable;

/// <summary>The game's log. Messages have one of three levels and can name their sender.</summary>
public static class Log
{
    /// <summary>Identifies this run of the program, so that its log entries can be distinguished from those of other runs.</summary>
    internal static readonly string instanceUID = Guid.NewGuid().ToString();

    private const string logFolder = "Logs";

    public static string LogPath { get; } =
        Path.Combine(Path.GetDirectoryName(Path.GetFullPath(AppContext.BaseDirectory.TrimEnd(Path.DirectorySeparatorChar)))!, logFolder);

    public static void Debug(Component sender, object? message) => DebugInternal(message, sender);
    public static void Debug(Component sender, string format, params object?[] args) => DebugInternal(Text(format, args), sender);
    public static void Warning(EngineObject? context, object? message) => WarningInternal(message, context);
    public static void Warning(EngineObject? context, string format, params object?[] args) => WarningInternal(Text(format, args), context);
    public static void Error(EngineObject? context, object? message) => ErrorInternal(message, context);
    public static void Error(EngineObject? sender, string format, params object?[] args) => ErrorInternal(Text(format, args), sender);

    public static void DebugNoContext(object? message) => DebugInternal(message);
    public static void DebugNoContext(string format, params object?[] args) => DebugInternal(Text(format, args));
    public static void WarningNoContext(object? message) => WarningInternal(message);
    public static void WarningNoContext(string format, params object?[] args) => WarningInternal(Text(format, args));
    public static void ErrorNoContext(object? message) => ErrorInternal(message);
    public static void ErrorNoContext(string format, params object?[] args) => ErrorInternal(Text(format, args));

    // All log messages pass through the following three methods.
    public static void DebugInternal(object? message, EngineObject? context = null) => EngineLog.Info($"{message}", context);
    public static void WarningInternal(object? message, EngineObject? context = null) => EngineLog.Warning($"{message}", context);
    public static void ErrorInternal(object? message, EngineObject? context = null) => EngineLog.Error($"{message}", context);

    /// <summary>Returns a log entry with all details about the sender.</summary>
    public static LogObject GetLogObject(Component? sender, object? message) => new(
        sender?.InstanceId,
        (sender as IIdentifiable)?.Identifier.ToString(CultureInfo.InvariantCulture),
        sender?.Object.Name,
        sender?.GetType(),
        Time.FrameCount,
        instanceUID,
        message?.ToString(),
        Environment.StackTrace);

    /// <summary>Returns an object's fields as Base64 text.</summary>
    public static string ObjectToString(object value) => Convert.ToBase64String(Encoding.UTF8.GetBytes(FieldJson.Write(value)));

    /// <summary>Appends a line to today's log file. For tools only; the game itself doesn't call this.</summary>
    public static void AppendToLogFile(string line)
    {
        Directory.CreateDirectory(LogPath);
        var today = DateTime.UtcNow.ToLocalTime().ToString("yyyyMMdd", CultureInfo.InvariantCulture);
        File.AppendAllText(Path.Combine(LogPath, today + ".log"), line + Environment.NewLine);
    }

    // A message without arguments isn't formatted, because it may contain braces.
    private static string Text(string format, object?[] args) =>
        args.Length == 0 ? format : string.Format(CultureInfo.InvariantCulture, format, args);
}
