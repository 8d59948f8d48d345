/// <summary>What leads behind the black screen. Only one at a time is under way.</summary>
internal enum Way
{
    None,

    /// <summary>Somebody asks for another scene, and the scene manager covers the screen.</summary>
    Gate,

    // Who begins these covers the screen, and then hands over to the scene manager.
    Door,
    NewGame,
    Continue,
    Restart,
    MainMenu,

    // These two stay in the level.
    Death,
    LoadCheckpoint,
}
