namespace Engine;

/// <summary>What a director does at its timeline's end. Saves carry these numbers.</summary>
public enum DirectorWrap
{
    /// <summary>Stays there, playing.</summary>
    Hold = 0,
    Loop = 1,

    /// <summary>Stops.</summary>
    None = 2,
}
