using Engine;

/// <summary>Shows the gauges while they matter.</summary>
public sealed class BarUIFading : Component
{
    public void ShowUI()
    {
    }
}
