namespace Engine;

/// <summary>A cross-section of a ribbon: both ends, the colour, and the position along the ribbon from 0 to 1.</summary>
internal struct RibbonEdge(Vector3 low, Vector3 high, Color32 color, float along)
{
    public Vector3 Low = low;
    public Vector3 High = high;
    public Color32 Color = color;
    public float Along = along;
}
