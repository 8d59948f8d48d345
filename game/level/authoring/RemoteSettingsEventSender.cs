using Engine;

/// <summary>A switch that used to be set from afar, and what hung on it. Levels still carry it; nobody sets it any more.</summary>
public sealed class RemoteSettingsEventSender : Component
{
    public string key = "";
    public bool defaultValue;
    public WiredCalls onTrue = new();
    public WiredCalls onFalse = new();
}
