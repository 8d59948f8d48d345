namespace Engine;

/// <summary>What something answers for one axis: at least, preferably, and its share of what is left over.</summary>
internal struct LayoutSize
{
    public float Min;
    public float Preferred;
    public float Flexible;

    /// <summary>Nobody has answered: the object keeps the size that it has.</summary>
    public bool IsOwnSize;

    public readonly bool Same(in LayoutSize other) =>
        Min == other.Min && Preferred == other.Preferred && Flexible == other.Flexible && IsOwnSize == other.IsOwnSize;
}
