namespace QuenbyCore.PlayScript.Parsing.Grammar;

/// <summary>
/// Base class of the logical operations, in which one operand can determine the result. Evaluates a constant operand first.
/// </summary>
public abstract class LogicalLevel(ASTNode first, ASTNode? secondary, Token @operator) : TwoOperandLevel(first, secondary, @operator)
{
    /// <summary>The value with which a single operand determines the result, regardless of the other operand.</summary>
    protected abstract bool Decisive { get; }

    protected override PlayScriptValue EvaluateOperation(Environment? environment)
    {
        if (Secondary!.GetIsConstant() && !First.GetIsConstant() && Secondary.Evaluate(environment).BooleanValue == Decisive)
            return new PlayScriptValue(Decisive);
        return new PlayScriptValue(First.Evaluate(environment).BooleanValue == Decisive
            ? Decisive : Secondary.Evaluate(environment).BooleanValue);
    }

    protected override PlayScriptValueType GetOperationType(Environment? environment)
    {
        Expect("left operand", First.GetType(environment), PlayScriptValueType.Bool);
        Expect("right operand", Secondary!.GetType(environment), PlayScriptValueType.Bool);
        return PlayScriptValueType.Bool;
    }

    protected override bool IsOperationConstant()
    {
        bool isFirst = First.GetIsConstant(), isSecondary = Secondary!.GetIsConstant();
        return (isFirst && isSecondary) || (isFirst && Decides(First)) || (isSecondary && Decides(Secondary));
    }

    private bool Decides(ASTNode constant) =>
        constant.Evaluate(null) is { Type: PlayScriptValueType.Bool } value && value.BooleanValue == Decisive;
}
