using Engine;

/// <summary>Gives access to the gauges of the HUD.</summary>
public sealed class BarUIController : Component
{
    public CanvasGroupFader? fader;
    public XPBarUI? XPBar;
    public HealthBarUI? healthBar;
    public BarUIFading? fading;
}
