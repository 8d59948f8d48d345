/*
 * Orders two scalars with <, <=, > or >= and yields a Bool. Parse enters the shared precedence
 * parser at the Relation level, Apply picks the comparison from the operator token, and
 * GetOperationType rejects operands that aren't scalars. PrimaryArithmeticExpression and
 * SecondaryArithmeticExpression are other names for First and Secondary.
 */
using System.Diagnostics.CodeAnalysis;

namespace QuenbyCore.PlayScript.Parsing.Grammar;

/// <summary>A comparison of two numbers by size.</summary>
public sealed class RelationalExpression(ASTNode first, ASTNode? secondary = null, Token @operator = default)
    : ValueLevel(first, secondary, @operator)
{
    public ASTNode PrimaryArithmeticExpression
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
    /// Empty when there is no second operand, since the node then has no operation of its own.
    /// </summary>
    public override string OperationString => Secondary is null ? "" : Operator.Value;

    public static RelationalExpression Parse(TokenStream tokens) => (RelationalExpression)Parse(tokens, Precedence.Relation);
    public static bool TryParse(TokenStream tokens, [NotNullWhen(true)] out RelationalExpression? node) =>
        TryParse(tokens, Parse, out node);

    protected override PlayScriptValue Apply(PlayScriptValue left, PlayScriptValue right) => Operator.Type switch
    {
        TokenType.LessThan => PlayScriptValue.LessThan(left, right),
        TokenType.LessThanOrEquals => PlayScriptValue.LessThanEquals(left, right),
        TokenType.GreaterThan => PlayScriptValue.GreaterThan(left, right),
        TokenType.GreatherThanOrEquals => PlayScriptValue.GreaterThanEquals(left, right),
        _ => throw new UnknownOperatorException(Operator, nameof(RelationalExpression)),
    };

    protected override PlayScriptValueType GetOperationType(Environment? environment)
    {
        // Each operand is checked alone and not against the other, so two different scalar types
        // can be compared. The types returned are dropped because the result is Bool in any case.
        ExpectScalar("left operand", First.GetType(environment));
        ExpectScalar("right operand", Secondary!.GetType(environment));
        return PlayScriptValueType.Bool;
    }
}
