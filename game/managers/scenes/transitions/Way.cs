/// <summary>Types of transitions that cover the screen. Only one can run at a time.</summary>
internal enum Way
{
    None,

    /// <summary>A request for another scene, for which the scene manager covers the screen.</summary>
    Gate,

    // For the following transitions, the code that requests the next scene covers the screen itself beforehand.
    Door,
    NewGame,
    Continue,
    Restart,
    MainMenu,

    // The following two transitions don't leave the level.
    Death,
    LoadCheckpoint,
}
