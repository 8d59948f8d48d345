using System;
using System.Runtime.CompilerServices;
using System.Text;
using QuenbyCore.PlayScript.Parsing.Grammar;

namespace QuenbyCore.PlayScript.Parsing;

/// <summary>A node of the syntax tree, which owns its child nodes.</summary>
public abstract class ASTNode
{
    public const string NEW_LINE = "\n";

    /// <summary>A constant node needs no environment.</summary>
    public abstract PlayScriptValue Evaluate(Environment? environment);

    /// <summary>Returns the type of the node's value without evaluating it.</summary>
    public abstract PlayScriptValueType GetType(Environment? environment);

    /// <summary>Returns the node as source text.</summary>
    public abstract string PrettyPrint();

    /// <summary>Returns the node's position in the source text.</summary>
    public abstract int GetIndex();

    public abstract bool GetIsConstant();

    /// <summary>Returns the simplest node that can replace this one.</summary>
    public abstract ASTNode Reduce();

    /// <summary>Name of the node's operation; empty if it has none.</summary>
    public abstract string OperationString { get; }

    /// <summary>Returns the lines of the DOT graph for the child nodes.</summary>
    public abstract string GetGraphwiz(Environment? environment, int indent);

    public virtual string GetGraphwiz(Environment? environment, int indent, ASTNode?[] children)
    {
        EnsureStack();
        var text = new StringBuilder();
        var self = EscapeNewLine(GetStringRepresentation(environment));
        foreach (var child in children)
            if (child is not null)
                text.Append(' ', 2 * indent)
                    .Append($"\"{self}\" -> \"{EscapeNewLine(child.GetStringRepresentation(environment))}\"{NEW_LINE}");
        foreach (var child in children) text.Append(child?.GetGraphwiz(environment, indent + 1));
        return text.ToString();
    }

    /// <summary>Returns a detailed description of the node for debugging.</summary>
    public virtual string GetStringRepresentation(Environment? environment)
    {
        var value = SafeEvaluate(environment) is { } known ? FormatValue(known) : "";
        return $"{GetType().Name}{FormatOperationString(OperationString)}{NEW_LINE}{value}Code: {PrettyPrint()}{NEW_LINE}"
            + $"Hash: {RuntimeHelpers.GetHashCode(this) % 10000}";
    }

    /// <summary>Returns null if the node can't be evaluated.</summary>
    public virtual PlayScriptValue? SafeEvaluate(Environment? environment)
    {
        try
        {
            return environment is not null || GetIsConstant() ? Evaluate(environment) : null;
        }
        catch (Exception)
        {
            return null;
        }
    }

    /// <summary>Throws if the stack is nearly full, because deep nesting would otherwise crash the program.</summary>
    protected void EnsureStack()
    {
        if (!RuntimeHelpers.TryEnsureSufficientExecutionStack()) throw new ExpressionTooDeepException(GetIndex());
    }

    /// <summary>Throws if there is no environment in which to resolve the name.</summary>
    protected static Environment Find(Environment? environment, Token identifier) =>
        environment ?? throw new MissingIdentifierException(null, identifier.Value);

    public static string EscapeNewLine(string value) => value.Replace(NEW_LINE, "\\n", StringComparison.Ordinal);
    public static string FormatOperationString(string operationString) => operationString.Length == 0 ? "" : $" [{operationString}]";
    public static string FormatValue(PlayScriptValue value) => $"Value: {value.ToValueString()} [{value.Type}]{NEW_LINE}";
}
