namespace Engine;

/// <summary>What a <see cref="Director"/> does at the end of its timeline. The numbers are stored in saves and must not change.</summary>
public enum DirectorWrap
{
    /// <summary>Stays at the end and remains in the playing state.</summary>
    Hold = 0,
    Loop = 1,

    /// <summary>Stops and returns to the start.</summary>
    None = 2,
}
