namespace Engine;

/// <summary>Owns the touch controls below it: one switch builds or tears down all of them.</summary>
public sealed class TouchManager : Component
{
    public bool ControlsEnabled { get; set; } = true;
}
