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

    // Only operations on integers are calculated in advance, so that the type check can report other operands.
    protected override bool IsOperationConstant() =>
        base.IsOperationConstant() && First.Evaluate(null).Type == PlayScriptValueType.Int
            && Secondary!.Evaluate(null).Type == PlayScriptValueType.Int;
}
