/// <summary>Why nobody can go on with a game that has been saved.</summary>
public enum SaveTrouble
{
    None = 0,
    Damaged = 1,

    /// <summary>A later version of the game has written it.</summary>
    TooNew = 2,

    /// <summary>Another program keeps it to itself just now.</summary>
    Held = 3,

    /// <summary>Another running copy of the game uses it.</summary>
    OpenElsewhere = 4,
}
