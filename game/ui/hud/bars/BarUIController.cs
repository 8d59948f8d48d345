/*
 * Holds references to the gauges and their faders, without logic.
 */
using Engine;

public sealed class BarUIController : Component
{
    public CanvasGroupFader? fader;
    public XPBarUI? XPBar;
    public HealthBarUI? healthBar;
    public BarUIFading? fading;
}
