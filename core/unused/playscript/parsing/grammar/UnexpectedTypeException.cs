using System;

namespace QuenbyCore.PlayScript.Parsing.Grammar;

/// <summary>A piece of an expression has a type that does not belong there.</summary>
public sealed class UnexpectedTypeException(string context, ASTNode node, PlayScriptValueType actual, string desired)
    : Exception($"Invalid type for {context} on {node.GetType().FullName}. Got '{actual}' expected '{desired}'")
{
    public UnexpectedTypeException(string context, ASTNode node, PlayScriptValueType actual, PlayScriptValueType desired)
        : this(context, node, actual, desired.ToString())
    {
    }

    /// <summary>Where in the text.</summary>
    public int Index { get; } = node.GetIndex();
}
