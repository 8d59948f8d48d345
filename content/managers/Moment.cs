namespace Vimbrel.Content;

/// <summary>What goes on while something is heard; for each the mixer has a setting for the calm and one for a fight.</summary>
public enum Moment
{
    /// <summary>The hero walks or fights.</summary>
    Play,

    /// <summary>Somebody speaks.</summary>
    Speech,

    /// <summary>A picture is found, or a tower chimes.</summary>
    Chime,

    /// <summary>The item wheel, the menu or a photograph covers the stage.</summary>
    Still,

    LastHeart,

    /// <summary>A dark wave, and no shelter.</summary>
    DarkWave,
}
