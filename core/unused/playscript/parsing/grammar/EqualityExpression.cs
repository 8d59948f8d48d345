/*
 * Compares two operands with the equality or inequality operator and yields a Bool. Apply picks
 * the comparison from the operator token, and GetOperationType checks beforehand that the operand
 * types go together. Constant folding is stricter than that check, since it needs identical types
 * on both sides; a pair of different but combinable types is compared at evaluation instead.
 */
using System.Diagnostics.CodeAnalysis;

namespace QuenbyCore.PlayScript.Parsing.Grammar;

/// <summary>A comparison for equality or inequality.</summary>
public sealed class EqualityExpression(ASTNode first, ASTNode? secondary = null, Token @operator = default)
    : ValueLevel(first, secondary, @operator)
{
    public ASTNode RelationalExpression
    {
        get => First;
        set => First = value;
    }

    public ASTNode? SecondaryEqualityExpression
    {
        get => Secondary;
        set => Secondary = value;
    }

    public static EqualityExpression Parse(TokenStream tokens) => (EqualityExpression)Parse(tokens, Precedence.Equality);
    public static bool TryParse(TokenStream tokens, [NotNullWhen(true)] out EqualityExpression? node) => TryParse(tokens, Parse, out node);

    protected override PlayScriptValue Apply(PlayScriptValue left, PlayScriptValue right) => Operator.Type switch
    {
        TokenType.Equals => PlayScriptValue.Equals(left, right),
        TokenType.NotEquals => PlayScriptValue.NotEquals(left, right),
        _ => throw new UnknownOperatorException(Operator, nameof(EqualityExpression)),
    };

    protected override PlayScriptValueType GetOperationType(Environment? environment)
    {
        PlayScriptValueType left = First.GetType(environment), right = Secondary!.GetType(environment);
        // Combine serves only as a compatibility test here: None means that the types have no
        // common type. The error names the right operand and gives the left type as the expected
        // one.
        if (PlayScriptValueTypeUtility.Combine(left, right) == PlayScriptValueType.None)
            throw new UnexpectedTypeException("right operand", this, right, left);
        return PlayScriptValueType.Bool;
    }

    // Comparisons of different types aren't evaluated in advance, so that the type check can still find and report them.
    protected override bool IsOperationConstant() =>
        base.IsOperationConstant() && First.Evaluate(null).Type == Secondary!.Evaluate(null).Type;
}
