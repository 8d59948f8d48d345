namespace Engine;

/// <summary>Data of an event in the interface. Instances are reused, so listeners must copy the values that they need later.</summary>
public class InterfaceEvent
{
    /// <summary>Whether a listener has handled the event. If so, the default action is skipped.</summary>
    public bool Used { get; set; }
}
