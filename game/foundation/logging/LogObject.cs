/*
 * Holds the values that Log.GetLogObject collects, in read-only fields set by the constructor.
 */
using System;

/// <summary>A log entry with all details about its sender.</summary>
[Serializable]
public sealed class LogObject(
    int? objectInstanceID, string? uID, string? transformName, Type? objectType, int frames, string sessionID, string? logMessage,
    string stackTrace)
{
    public readonly int? objectInstanceID = objectInstanceID;
    /// <summary>
    /// Null without a sender, or if the sender isn't IIdentifiable.
    /// </summary>
    public readonly string? uID = uID;
    public readonly string? transformName = transformName;
    public readonly Type? objectType = objectType;
    public readonly int frames = frames;
    /// <summary>
    /// Filled from Log.instanceUID, so entries of one run share it.
    /// </summary>
    public readonly string sessionID = sessionID;
    public readonly string? logMessage = logMessage;
    public readonly string stackTrace = stackTrace;
}
