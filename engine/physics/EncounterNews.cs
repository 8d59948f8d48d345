namespace Engine;

/// <summary>What a step finds out about a touch.</summary>
internal enum EncounterNews
{
    /// <summary>One of the two is gone; nobody is told.</summary>
    Forgotten,

    /// <summary>The visitor is switched off; nobody is told until it is on again.</summary>
    Rest,

    Exit,
    Enter,
    Stay,
}
