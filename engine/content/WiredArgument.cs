namespace Engine;

/// <summary>The field of a <see cref="WiredCall"/> that contains the argument.</summary>
public enum WiredArgument
{
    None = 0,
    Truth = 1,

    /// <summary>The integer field, which is also used for enums.</summary>
    Integer = 2,
    Number = 3,
    Text = 4,
    Reference = 5,
}
