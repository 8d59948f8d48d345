namespace Engine;

/// <summary>One line of the log with the object that it is about.</summary>
public readonly record struct LogEntry(LogLevel Level, string Message, object? Context)
{
    public override string ToString() =>
        Context is EngineObject { Name.Length: > 0 } engineObject ? $"{Level}: {Message} [{engineObject.Name}]" : $"{Level}: {Message}";
}
