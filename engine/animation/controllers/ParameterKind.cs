namespace Engine;

/// <summary>What an animator parameter holds. Saves carry these numbers.</summary>
public enum ParameterKind
{
    Float = 1,
    Integer = 3,
    Bool = 4,

    /// <summary>A bool that the transition which tests it takes back.</summary>
    Trigger = 9,
}
