namespace Engine;

/// <summary>The result of checking an encounter in a physics step.</summary>
internal enum EncounterNews
{
    /// <summary>One of the colliders no longer exists, or no callback needs the encounter. The encounter ends without an event.</summary>
    Forgotten,

    /// <summary>The visitor is disabled. No events are raised until it is enabled again.</summary>
    Rest,

    Exit,
    Enter,
    Stay,
}
