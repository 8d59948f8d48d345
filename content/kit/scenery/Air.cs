namespace Vimbrel.Content;

/// <summary>The particles that float in front of the camera in all rooms of a world.</summary>
public enum Air
{
    Clear,

    /// <summary>Golden pollen that rises and sinks.</summary>
    Pollen,

    /// <summary>Brass dust that glitters while it rotates.</summary>
    Filings,

    /// <summary>Small lights that appear and fade in the dark.</summary>
    Glimmer,

    /// <summary>Sparks that rise from many lamps.</summary>
    Sparks,
}
