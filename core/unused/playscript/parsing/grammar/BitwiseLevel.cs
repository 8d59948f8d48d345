namespace QuenbyCore.PlayScript.Parsing.Grammar;

/// <summary>Base class of the bitwise operations.</summary>
public abstract class BitwiseLevel(ASTNode first, ASTNode? secondary, Token @operator) : ValueLevel(first, secondary, @operator)
{
    protected override PlayScriptValueType GetOperationType(Environment? environment)
    {
        Expect("left operand", First.GetType(environment), PlayScriptValueType.Int);
        Expect("right operand", Secondary!.GetType(environment), PlayScriptValueType.Int);
        return PlayScriptValueType.Int;
    }

    // An operation with constant operands is only calculated in advance if both are integers. Otherwise, the type check couldn't report the
    // invalid operands.
    protected override bool IsOperationConstant() =>
        base.IsOperationConstant() && First.Evaluate(null).Type == PlayScriptValueType.Int
            && Secondary!.Evaluate(null).Type == PlayScriptValueType.Int;
}
