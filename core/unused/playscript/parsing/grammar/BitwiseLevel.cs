namespace QuenbyCore.PlayScript.Parsing.Grammar;

/// <summary>What the operations on the bits of whole numbers have in common.</summary>
public abstract class BitwiseLevel(ASTNode first, ASTNode? secondary, Token @operator) : ValueLevel(first, secondary, @operator)
{
    protected override PlayScriptValueType GetOperationType(Environment? environment)
    {
        Expect("left operand", First.GetType(environment), PlayScriptValueType.Int);
        Expect("right operand", Secondary!.GetType(environment), PlayScriptValueType.Int);
        return PlayScriptValueType.Int;
    }

    // Operands of other types are left for the types to be reported.
    protected override bool IsOperationConstant() =>
        base.IsOperationConstant() && First.Evaluate(null).Type == PlayScriptValueType.Int
            && Secondary!.Evaluate(null).Type == PlayScriptValueType.Int;
}
