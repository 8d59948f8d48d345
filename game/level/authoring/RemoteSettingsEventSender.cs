using Engine;

/// <summary>Formerly made calls depending on a remote setting. Unused, but old levels still contain this component.</summary>
public sealed class RemoteSettingsEventSender : Component
{
    public string key = "";
    public bool defaultValue;
    public WiredCalls onTrue = new();
    public WiredCalls onFalse = new();
}
