namespace Engine;

/// <summary>The size that an object needs on one axis: the minimum, the preferred size, and its share of the remaining space.</summary>
internal struct LayoutSize
{
    public float Min;
    public float Preferred;
    public float Flexible;

    /// <summary>Whether the object has no layout requirements, so that the other values are only its current size.</summary>
    public bool IsOwnSize;

    public readonly bool Same(in LayoutSize other) =>
        Min == other.Min && Preferred == other.Preferred && Flexible == other.Flexible && IsOwnSize == other.IsOwnSize;
}
