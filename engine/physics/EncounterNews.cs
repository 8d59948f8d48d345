namespace Engine;

/// <summary>The result of checking an encounter in a physics step.</summary>
internal enum EncounterNews
{
    /// <summary>
    /// The encounter ends without an event, because one of the colliders no longer exists or no callback is interested in the encounter.
    /// </summary>
    Forgotten,

    /// <summary>The collider that touches the receiver is disabled. No events are raised until it is enabled again.</summary>
    Rest,

    Exit,
    Enter,
    Stay,
}
