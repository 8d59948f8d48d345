using System;

namespace QuenbyCore.PlayScript;

/// <summary>Thrown when the text of an expression contains invalid characters.</summary>
public class TokenizerException(string message, int index) : Exception(message)
{
    /// <summary>Position in the source text.</summary>
    public int Index { get; } = index;
}
