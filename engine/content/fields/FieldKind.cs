namespace Engine;

/// <summary>How a field's value is serialized.</summary>
internal enum FieldKind
{
    /// <summary>Not serialized: dictionaries, events, tasks, and classes that aren't marked as serializable.</summary>
    None,

    /// <summary>A number, bool or character.</summary>
    Number,
    Text,

    /// <summary>An enum, stored as an integer.</summary>
    Enumeration,

    /// <summary>
    /// A value that is stored within its owner: a serializable struct, or an instance of a serializable class that isn't shared with other
    /// objects.
    /// </summary>
    Plain,

    /// <summary>A scene object, component or asset that other objects can also refer to.</summary>
    Reference,
}
