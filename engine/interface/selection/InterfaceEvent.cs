namespace Engine;

/// <summary>What has happened in the interface. One event serves again and again: keep what you need of it, not the event.</summary>
public class InterfaceEvent
{
    /// <summary>Whoever acts on the event marks it, and nothing else comes of it.</summary>
    public bool Used { get; set; }
}
