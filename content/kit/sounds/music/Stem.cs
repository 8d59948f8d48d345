namespace Vimbrel.Content;

/// <summary>The parts of a piece of music that can be played separately.</summary>
public enum Stem
{
    /// <summary>The drums, which lead the other stems and have the beat file.</summary>
    Drums,

    /// <summary>The bass and the chords.</summary>
    Strings,

    Melody,
    Colour,
}
