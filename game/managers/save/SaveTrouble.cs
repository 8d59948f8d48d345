/// <summary>Reasons why a saved game can't be continued.</summary>
public enum SaveTrouble
{
    None = 0,
    Damaged = 1,

    /// <summary>The save was written by a later version of the game.</summary>
    TooNew = 2,

    /// <summary>Another program currently locks the save.</summary>
    Held = 3,

    /// <summary>Another running instance of the game uses the save.</summary>
    OpenElsewhere = 4,
}
