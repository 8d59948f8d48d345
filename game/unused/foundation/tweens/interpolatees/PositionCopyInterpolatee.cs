using Engine;

/// <summary>Lets a tween control how far an object follows another one horizontally.</summary>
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
