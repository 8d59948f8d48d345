namespace Vimbrel.Content;

/// <summary>The parts of a piece of music that can be heard by themselves.</summary>
public enum Stem
{
    /// <summary>Leads the others and has the beat file.</summary>
    Drums,

    /// <summary>Bass and chords.</summary>
    Strings,

    Melody,
    Colour,
}
