using Engine;

/// <summary>The way to the gauges of the display.</summary>
public sealed class BarUIController : Component
{
    public CanvasGroupFader? fader;
    public XPBarUI? XPBar;
    public HealthBarUI? healthBar;
    public BarUIFading? fading;
}
