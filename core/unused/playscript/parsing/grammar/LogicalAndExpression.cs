/*
 * Supplies the && symbol, the deciding value false and a simplification to LogicalLevel, which
 * does the evaluation and type check.
 */
using System.Diagnostics.CodeAnalysis;

namespace QuenbyCore.PlayScript.Parsing.Grammar;

/// <summary>The logical AND of two Boolean values. If one is false, the other isn't evaluated.</summary>
public sealed class LogicalAndExpression(ASTNode first, ASTNode? secondary = null, Token @operator = default)
    : LogicalLevel(first, secondary, @operator)
{
    public ASTNode BitwiseOrExpression
    {
        get => First;
        set => First = value;
    }

    public ASTNode? SecondaryAndExpression
    {
        get => Secondary;
        set => Secondary = value;
    }

    protected override string Symbol => "&&";
    /// <summary>
    /// One false operand settles the result, so even "x &amp;&amp; false" gives false without
    /// evaluating x if the right side is constant.
    /// </summary>
    protected override bool Decisive => false;

    public static LogicalAndExpression Parse(TokenStream tokens) => (LogicalAndExpression)Parse(tokens, Precedence.LogicalAnd);
    public static bool TryParse(TokenStream tokens, [NotNullWhen(true)] out LogicalAndExpression? node) =>
        TryParse(tokens, Parse, out node);

    /// <summary>Removes operands that are always true.</summary>
    protected override ASTNode ReduceOperation()
    {
        First = First.Reduce();
        // A constant true can't change the result, so "x && true" becomes x. Callers must use the
        // returned node, since it may be an operand instead of this one.
        if (Secondary!.GetIsConstant() && Secondary.Evaluate(null).BooleanValue) return First;
        Secondary = Secondary.Reduce();
        return First.GetIsConstant() && First.Evaluate(null).BooleanValue ? Secondary : this;
    }
}
