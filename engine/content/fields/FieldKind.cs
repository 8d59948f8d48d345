namespace Engine;

/// <summary>What a serialised value is.</summary>
internal enum FieldKind
{
    /// <summary>Not stored: maps, events, tasks, and classes that are not marked as serialisable.</summary>
    None,

    /// <summary>A number, a truth value or a character.</summary>
    Number,
    Text,

    /// <summary>Stored as its integer.</summary>
    Enumeration,

    /// <summary>A serialisable structure, or a serialisable class that belongs to its holder alone.</summary>
    Plain,

    /// <summary>A scene object, a component or an asset, shared with whoever else refers to it.</summary>
    Reference,
}
