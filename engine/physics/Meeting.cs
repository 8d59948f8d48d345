namespace Engine;

/// <summary>Whether a moving shape touches a collider, and whether it already does so before it moves.</summary>
internal enum Meeting
{
    None,

    /// <summary>The shapes touch before the movement starts.</summary>
    AtStart,

    Ahead,
}
