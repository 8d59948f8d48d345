namespace Engine;

/// <summary>What a <see cref="Director"/> does at the end of its timeline. The numbers are stored in saves and must not change.</summary>
public enum DirectorWrap
{
    /// <summary>The director stays at the end of the timeline and remains in the playing state.</summary>
    Hold = 0,
    Loop = 1,

    /// <summary>The director stops and returns to the start of the timeline.</summary>
    None = 2,
}
