using System.Collections.Generic;
using QuenbyCore.PlayScript.Parsing.Grammar;

namespace QuenbyCore.PlayScript.Parsing;

/// <summary>The syntax tree of an expression. Parsed and simplified once, then evaluated any number of times.</summary>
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

    /// <summary>Replaces constant parts of the expression by their values.</summary>
    public void Reduce() => RootNode = RootNode.Reduce();

    /// <summary>Returns the tree as a graph in the DOT language.</summary>
    public string GetGraphwiz(Environment? environment) =>
        $"digraph G {{\n\"{ASTNode.EscapeNewLine(RootNode.GetStringRepresentation(environment))}\"\n"
        + $"{RootNode.GetGraphwiz(environment, 1)}}}";
}
