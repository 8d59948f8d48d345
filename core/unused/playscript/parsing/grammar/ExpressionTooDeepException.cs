using System;

namespace QuenbyCore.PlayScript.Parsing.Grammar;

/// <summary>An expression holds so much within itself that going on would end the program.</summary>
public sealed class ExpressionTooDeepException(int index) : Exception("Expression is nested too deeply")
{
    /// <summary>Where in the text.</summary>
    public int Index { get; } = index;
}
