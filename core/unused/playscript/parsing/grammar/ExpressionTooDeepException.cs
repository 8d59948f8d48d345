using System;

namespace QuenbyCore.PlayScript.Parsing.Grammar;

/// <summary>Thrown when an expression is nested so deeply that evaluating it would overflow the stack.</summary>
public sealed class ExpressionTooDeepException(int index) : Exception("Expression is nested too deeply")
{
    /// <summary>Position in the source text.</summary>
    public int Index { get; } = index;
}
