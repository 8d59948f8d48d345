using System.Collections.Generic;
using QuenbyCore.PlayScript.Parsing.Grammar;

namespace QuenbyCore.PlayScript.Parsing;

/// <summary>An expression as a tree: read once, simplified once, then evaluated as often as needed.</summary>
public sealed class AST(ASTNode rootNode)
{
    public ASTNode RootNode { get; private set; } = rootNode;

    public static AST Parse(IEnumerable<Token> tokens) => Parse(new TokenStream(tokens));

    public static AST Parse(TokenStream tokens)
    {
        var root = Expression.Parse(tokens);
        return tokens.Current is { } left ? throw new ExpectedEndOfStreamException(left) : new AST(root);
    }

    public PlayScriptValue Evaluate(Environment? environment) => RootNode.Evaluate(environment);
    public PlayScriptValueType GetType(Environment? environment) => RootNode.GetType(environment);
    public string PrettyPrint() => RootNode.PrettyPrint();
    public bool GetIsConstant() => RootNode.GetIsConstant();

    /// <summary>Works out all that never changes.</summary>
    public void Reduce() => RootNode = RootNode.Reduce();

    /// <summary>The tree as a picture in the DOT language.</summary>
    public string GetGraphwiz(Environment? environment) =>
        $"digraph G {{\n\"{ASTNode.EscapeNewLine(RootNode.GetStringRepresentation(environment))}\"\n"
        + $"{RootNode.GetGraphwiz(environment, 1)}}}";
}
