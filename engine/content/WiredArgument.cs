namespace Engine;

/// <summary>Which field of a <see cref="WiredCall"/> is handed over.</summary>
public enum WiredArgument
{
    None = 0,
    Truth = 1,

    /// <summary>Also enumerations.</summary>
    Integer = 2,
    Number = 3,
    Text = 4,
    Reference = 5,
}
