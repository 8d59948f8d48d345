using Engine;

/// <summary>Says what a piece of ground is made of.</summary>
public sealed class Substance : Component
{
    public SubstanceType substance;
}
