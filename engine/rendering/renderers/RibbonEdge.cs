namespace Engine;

/// <summary>A crossing line of a ribbon: its two ends, its colour, and how far along it lies from 0 to 1.</summary>
internal struct RibbonEdge(Vector3 low, Vector3 high, Color32 color, float along)
{
    public Vector3 Low = low;
    public Vector3 High = high;
    public Color32 Color = color;
    public float Along = along;
}
