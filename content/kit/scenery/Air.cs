namespace Vimbrel.Content;

/// <summary>What floats before the viewer's eyes all over a world.</summary>
public enum Air
{
    Clear,

    /// <summary>Golden puffs that rise and sink.</summary>
    Pollen,

    /// <summary>Brass dust that glitters as it turns.</summary>
    Filings,

    /// <summary>Small lights that come and go in the dark.</summary>
    Glimmer,

    /// <summary>What rises from many lamps.</summary>
    Sparks,
}
