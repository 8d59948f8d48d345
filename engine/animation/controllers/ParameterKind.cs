namespace Engine;

/// <summary>The type of an animator parameter. The numbers are stored in saves and must not change.</summary>
public enum ParameterKind
{
    Float = 1,
    Integer = 3,
    Bool = 4,

    /// <summary>A bool that is reset when a transition uses it.</summary>
    Trigger = 9,
}
