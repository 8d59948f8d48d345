using Engine;

/// <summary>Sets how far something follows another object over the ground.</summary>
public sealed class PositionCopyInterpolatee : Component, ITInterpolatee
{
    public PositionCopy positionCopy = null!;

    public float T
    {
        get => positionCopy.xzInfluence;
        set => positionCopy.xzInfluence = value;
    }

    protected override void OnReset() => positionCopy = Get<PositionCopy>()!;
}
