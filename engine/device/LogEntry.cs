namespace Engine;

/// <summary>A log message with the object that it refers to.</summary>
public readonly record struct LogEntry(LogLevel Level, string Message, object? Context)
{
    public override string ToString() =>
        Context is EngineObject { Name.Length: > 0 } engineObject ? $"{Level}: {Message} [{engineObject.Name}]" : $"{Level}: {Message}";
}
