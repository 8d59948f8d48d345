using Engine;

/// <summary>Specifies the material of a piece of ground.</summary>
public sealed class Substance : Component
{
    public SubstanceType substance;
}
