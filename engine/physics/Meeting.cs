namespace Engine;

/// <summary>How a moving shape meets a collider.</summary>
internal enum Meeting
{
    None,

    /// <summary>The shapes touch before the movement starts.</summary>
    AtStart,

    Ahead,
}
