using System;

namespace QuenbyCore.PlayScript;

/// <summary>The text of an expression holds something that is no part of the language.</summary>
public class TokenizerException(string message, int index) : Exception(message)
{
    /// <summary>Where in the text.</summary>
    public int Index { get; } = index;
}
