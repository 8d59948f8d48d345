/*
 * Represents one plus or minus between two operands, which ValueLevel holds as First and
 * Secondary. Parse asks for the Sum precedence, Apply computes the value, and GetOperationType
 * finds the type without computing it. The last two must agree, because callers can ask for the
 * type alone.
 */
using System.Diagnostics.CodeAnalysis;

namespace QuenbyCore.PlayScript.Parsing.Grammar;

/// <summary>An addition or subtraction.</summary>
public sealed class ArithmeticExpression(ASTNode first, ASTNode? secondary = null, Token @operator = default)
    : ValueLevel(first, secondary, @operator)
{
    public ASTNode ArithmeticTerm
    {
        get => First;
        set => First = value;
    }

    public ASTNode? SecondaryArithmeticExpression
    {
        get => Secondary;
        set => Secondary = value;
    }

    /// <summary>
    /// The cast needs the inherited Parse to return this class for Precedence.Sum.
    /// </summary>
    public static ArithmeticExpression Parse(TokenStream tokens) => (ArithmeticExpression)Parse(tokens, Precedence.Sum);
    public static bool TryParse(TokenStream tokens, [NotNullWhen(true)] out ArithmeticExpression? node) =>
        TryParse(tokens, Parse, out node);

    protected override PlayScriptValue Apply(PlayScriptValue left, PlayScriptValue right) => Operator.Type switch
    {
        TokenType.Plus => PlayScriptValue.Plus(left, right),
        TokenType.Minus => PlayScriptValue.Minus(left, right),
        _ => throw new UnknownOperatorException(Operator, nameof(ArithmeticExpression)),
    };

    protected override PlayScriptValueType GetOperationType(Environment? environment)
    {
        var left = First.GetType(environment);
        if (left == PlayScriptValueType.Bool) throw new UnexpectedTypeException("left operand", this, left, "scalar or vector");
        // Secondary must be set here; a node without a second operand has no operation to type.
        var right = Secondary!.GetType(environment);
        // None means that the two types can't be combined; the error then names the right operand
        // and gives the left type as the expected one.
        var both = PlayScriptValueTypeUtility.Combine(left, right);
        return both != PlayScriptValueType.None ? both : throw new UnexpectedTypeException("right operand", this, right, left);
    }
}
