/*
 * Forwards to the Log methods that take a sender, with the component as that sender.
 */
using Engine;

/// <summary>Log methods that components call on themselves: <c>this.Warning("…")</c>.</summary>
public static partial class EngineExtensions
{
    public static void Debug(this Component sender, object? message) => Log.Debug(sender, message);
    /// <summary>
    /// A lone string binds here rather than to the object overload; Log then leaves its braces
    /// unformatted.
    /// </summary>
    public static void Debug(this Component sender, string format, params object?[] args) => Log.Debug(sender, format, args);
    public static void Warning(this Component sender, string format, params object?[] args) => Log.Warning(sender, format, args);
    public static void Error(this Component sender, string format, params object?[] args) => Log.Error(sender, format, args);
}
