using System;

namespace QuenbyCore.PlayScript.Parsing.Grammar;

/// <summary>Thrown when part of an expression has an unsupported type.</summary>
public sealed class UnexpectedTypeException(string context, ASTNode node, PlayScriptValueType actual, string desired)
    : Exception($"Invalid type for {context} on {node.GetType().FullName}. Got '{actual}' expected '{desired}'")
{
    public UnexpectedTypeException(string context, ASTNode node, PlayScriptValueType actual, PlayScriptValueType desired)
        : this(context, node, actual, desired.ToString())
    {
    }

    /// <summary>Position in the source text.</summary>
    public int Index { get; } = node.GetIndex();
}
