namespace Engine;

/// <summary>The result of checking an encounter in a physics step.</summary>
internal enum EncounterNews
{
    /// <summary>A collider no longer exists, or no callback needs the encounter, which ends without an event.</summary>
    Forgotten,

    /// <summary>The visitor is disabled. No events are raised until it is enabled again.</summary>
    Rest,

    Exit,
    Enter,
    Stay,
}
