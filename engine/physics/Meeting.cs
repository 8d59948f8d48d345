namespace Engine;

/// <summary>How a moved shape stands to a collider.</summary>
internal enum Meeting
{
    None,

    /// <summary>They touch before anything has moved.</summary>
    AtStart,

    Ahead,
}
