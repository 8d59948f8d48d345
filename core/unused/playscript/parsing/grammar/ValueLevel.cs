namespace QuenbyCore.PlayScript.Parsing.Grammar;

/// <summary>A level whose operation works on the values of both operands.</summary>
public abstract class ValueLevel(ASTNode first, ASTNode? secondary, Token @operator) : TwoOperandLevel(first, secondary, @operator)
{
    protected override PlayScriptValue EvaluateOperation(Environment? environment) =>
        Apply(First.Evaluate(environment), Secondary!.Evaluate(environment));
    protected override bool IsOperationConstant() => First.GetIsConstant() && Secondary!.GetIsConstant();

    protected abstract PlayScriptValue Apply(PlayScriptValue left, PlayScriptValue right);
}
