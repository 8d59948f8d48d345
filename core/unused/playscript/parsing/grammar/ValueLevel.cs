/*
 * Evaluates First and then Secondary, and hands both values to Apply, where the derived class
 * calculates the result; the operation is constant only if both operands are.
 */
namespace QuenbyCore.PlayScript.Parsing.Grammar;

/// <summary>An operation that always evaluates both operands.</summary>
public abstract class ValueLevel(ASTNode first, ASTNode? secondary, Token @operator) : TwoOperandLevel(first, secondary, @operator)
{
    protected override PlayScriptValue EvaluateOperation(Environment? environment) =>
        Apply(First.Evaluate(environment), Secondary!.Evaluate(environment));
    protected override bool IsOperationConstant() => First.GetIsConstant() && Secondary!.GetIsConstant();

    protected abstract PlayScriptValue Apply(PlayScriptValue left, PlayScriptValue right);
}
