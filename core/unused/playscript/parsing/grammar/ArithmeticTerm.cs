/*
 * Implements the operators of the Product precedence level: multiplication, division, remainder
 * and integer division. Parse hands the token stream to the shared precedence parser and casts the
 * node it returns. Apply calculates a value from two evaluated operands, while GetOperationType
 * derives the result type without calculating, so both must handle the same operator tokens.
 * SignedFactor and SecondaryArithmeticTerm are other names for First and Secondary, so a write to
 * either changes the operand used here.
 */
using System.Diagnostics.CodeAnalysis;

namespace QuenbyCore.PlayScript.Parsing.Grammar;

/// <summary>A multiplication, division or remainder.</summary>
public sealed class ArithmeticTerm(ASTNode first, ASTNode? secondary = null, Token @operator = default)
    : ValueLevel(first, secondary, @operator)
{
    public ASTNode SignedFactor
    {
        get => First;
        set => First = value;
    }

    public ASTNode? SecondaryArithmeticTerm
    {
        get => Secondary;
        set => Secondary = value;
    }

    public static ArithmeticTerm Parse(TokenStream tokens) => (ArithmeticTerm)Parse(tokens, Precedence.Product);
    public static bool TryParse(TokenStream tokens, [NotNullWhen(true)] out ArithmeticTerm? node) => TryParse(tokens, Parse, out node);

    protected override PlayScriptValue Apply(PlayScriptValue left, PlayScriptValue right) => Operator.Type switch
    {
        TokenType.Multiplication => PlayScriptValue.Multiply(left, right),
        TokenType.Division => PlayScriptValue.Divide(left, right),
        TokenType.Modulo => PlayScriptValue.Modulo(left, right),
        TokenType.IntegerDivision => PlayScriptValue.IntegerDivide(left, right),
        _ => throw new UnknownOperatorException(Operator, nameof(ArithmeticTerm)),
    };

    protected override PlayScriptValueType GetOperationType(Environment? environment)
    {
        // Multiplication leaves before the scalar checks below, because they would reject the
        // vector operands that it accepts.
        if (Operator.Type == TokenType.Multiplication) return GetProductType(environment);
        var left = ExpectScalar("left operand", First.GetType(environment));
        var right = ExpectScalar("right operand", Secondary!.GetType(environment));
        // Only the remainder's type depends on its operands. Division of two integers, such as 7 /
        // 2, has type Float, and integer division has type Int whatever the scalar types are.
        return Operator.Type switch
        {
            TokenType.Division => PlayScriptValueType.Float,
            TokenType.IntegerDivision => PlayScriptValueType.Int,
            TokenType.Modulo => PlayScriptValueTypeUtility.Combine(left, right),
            _ => throw new UnknownOperatorException(Operator, nameof(ArithmeticTerm)),
        };
    }

    // A number can be multiplied by a number or a vector, in any order.
    private PlayScriptValueType GetProductType(Environment? environment)
    {
        PlayScriptValueType right = Secondary!.GetType(environment), left = First.GetType(environment);
        if (PlayScriptValueTypeUtility.IsScalar(left))
        {
            if (PlayScriptValueTypeUtility.IsScalar(right)) return PlayScriptValueTypeUtility.Combine(left, right);
            return PlayScriptValueTypeUtility.IsVector(right)
                ? right : throw new UnexpectedTypeException("right operand", this, right, "scalar or vector");
        }

        // The left operand is no scalar here, so it must be a vector. The right one must then be a
        // scalar, which rules out a vector times a vector.
        if (!PlayScriptValueTypeUtility.IsVector(left)) throw new UnexpectedTypeException("left operand", this, left, "scalar or vector");
        ExpectScalar("right operand", right);
        return left;
    }
}
