using System;
using System.Runtime.CompilerServices;
using System.Text;
using QuenbyCore.PlayScript.Parsing.Grammar;

namespace QuenbyCore.PlayScript.Parsing;

/// <summary>A piece of an expression. It owns the pieces that it is made of.</summary>
public abstract class ASTNode
{
    public const string NEW_LINE = "\n";

    /// <summary>The value. A constant node needs no environment.</summary>
    public abstract PlayScriptValue Evaluate(Environment? environment);

    /// <summary>The type that the value will have, found without working it out.</summary>
    public abstract PlayScriptValueType GetType(Environment? environment);

    /// <summary>The piece as it could be written.</summary>
    public abstract string PrettyPrint();

    /// <summary>Where in the text it stands.</summary>
    public abstract int GetIndex();

    public abstract bool GetIsConstant();

    /// <summary>The simplest node that can stand in this one's place.</summary>
    public abstract ASTNode Reduce();

    /// <summary>What the node does, in a word; empty when it does nothing.</summary>
    public abstract string OperationString { get; }

    /// <summary>The lines of a DOT picture below this node.</summary>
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

    /// <summary>All about the node, for people who look into a tree.</summary>
    public virtual string GetStringRepresentation(Environment? environment)
    {
        var value = SafeEvaluate(environment) is { } known ? FormatValue(known) : "";
        return $"{GetType().Name}{FormatOperationString(OperationString)}{NEW_LINE}{value}Code: {PrettyPrint()}{NEW_LINE}"
            + $"Hash: {RuntimeHelpers.GetHashCode(this) % 10000}";
    }

    /// <summary>The value if there is one; nothing instead of an error.</summary>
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

    /// <summary>Stops what would overflow the stack: how deep an expression nests is up to whoever wrote it, and how much stack
    /// is left up to whoever asks.</summary>
    protected void EnsureStack()
    {
        if (!RuntimeHelpers.TryEnsureSufficientExecutionStack()) throw new ExpressionTooDeepException(GetIndex());
    }

    /// <summary>The environment that knows a name.</summary>
    protected static Environment Find(Environment? environment, Token identifier) =>
        environment ?? throw new MissingIdentifierException(null, identifier.Value);

    public static string EscapeNewLine(string value) => value.Replace(NEW_LINE, "\\n", StringComparison.Ordinal);
    public static string FormatOperationString(string operationString) => operationString.Length == 0 ? "" : $" [{operationString}]";
    public static string FormatValue(PlayScriptValue value) => $"Value: {value.ToValueString()} [{value.Type}]{NEW_LINE}";
}
