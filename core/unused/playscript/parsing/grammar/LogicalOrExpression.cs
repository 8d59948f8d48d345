/*
 * Supplies the || symbol and the deciding value true to LogicalLevel, which does the evaluation,
 * type check and constant test.
 */
using System.Diagnostics.CodeAnalysis;

namespace QuenbyCore.PlayScript.Parsing.Grammar;

/// <summary>The logical OR of two Boolean values. If one is true, the other isn't evaluated.</summary>
public sealed class LogicalOrExpression(ASTNode first, ASTNode? secondary = null, Token @operator = default)
    : LogicalLevel(first, secondary, @operator)
{
    public ASTNode LogicalAndExpression
    {
        get => First;
        set => First = value;
    }

    public ASTNode? SecondaryLogicalOrExpression
    {
        get => Secondary;
        set => Secondary = value;
    }

    protected override string Symbol => "||";
    /// <summary>
    /// One true operand settles the result: "true || x" is constant even if x isn't, while "false
    /// || x" still depends on x.
    /// </summary>
    protected override bool Decisive => true;

    public static LogicalOrExpression Parse(TokenStream tokens) => (LogicalOrExpression)Parse(tokens, Precedence.LogicalOr);
    public static bool TryParse(TokenStream tokens, [NotNullWhen(true)] out LogicalOrExpression? node) => TryParse(tokens, Parse, out node);
}
