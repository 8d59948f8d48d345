/*
 * Parses and evaluates the top of the grammar, a condition with optional ? and : branches. Without
 * branches, the node forwards everything to PrimaryOrExpression through Only. With them,
 * GrammarLevel calls the operation methods, which pick one branch and leave the other unevaluated.
 * IsOperationConstant and EvaluateOperation must agree, because a node reported as constant is
 * evaluated with a null environment.
 */
using System.Diagnostics.CodeAnalysis;

namespace QuenbyCore.PlayScript.Parsing.Grammar;

/// <summary>A complete expression: a single value, or a condition with two alternatives.</summary>
public sealed class Expression(ASTNode primaryOrExpression, ASTNode? thenOrExpression = null, ASTNode? elseOrExpression = null,
    Token thenOperator = default, Token elseOperator = default)
    : GrammarLevel
{
    public ASTNode PrimaryOrExpression { get; set; } = primaryOrExpression;
    public ASTNode? ThenOrExpression { get; set; } = thenOrExpression;
    public ASTNode? ElseOrExpression { get; set; } = elseOrExpression;
    public Token ThenOperator { get; set; } = thenOperator;
    public Token ElseOperator { get; set; } = elseOperator;

    public override string OperationString => "";
    /// <summary>
    /// ThenOrExpression alone decides whether this is a conditional, so ElseOrExpression must be
    /// set together with it; the operation methods expect both.
    /// </summary>
    protected override ASTNode? Only => ThenOrExpression is null ? PrimaryOrExpression : null;
    protected override int OperationIndex => PrimaryOrExpression.GetIndex();

    public static Expression Parse(TokenStream tokens)
    {
        var condition = TwoOperandLevel.Parse(tokens, Precedence.LogicalOr);
        if (!tokens.IsCurrent(TokenType.ThenTernaryOperator)) return new Expression(condition);
        var thenOperator = tokens.Accept();
        // Both branches start at the LogicalOr level, below the conditional itself, so a further ?
        // directly inside a branch isn't consumed here.
        var then = TwoOperandLevel.Parse(tokens, Precedence.LogicalOr);
        var elseOperator = tokens.Accept(TokenType.ElseTernaryOperator);
        return new Expression(condition, then, TwoOperandLevel.Parse(tokens, Precedence.LogicalOr), thenOperator, elseOperator);
    }

    public static bool TryParse(TokenStream tokens, [NotNullWhen(true)] out Expression? node) => TryParse(tokens, Parse, out node);

    public override string GetGraphwiz(Environment? environment, int indent) =>
        GetGraphwiz(environment, indent, [PrimaryOrExpression, ThenOrExpression, ElseOrExpression]);

    protected override PlayScriptValue EvaluateOperation(Environment? environment)
    {
        // In "x ? 3 : 3" the result is 3 whatever x is. Such a node counts as constant, so this
        // may run with a null environment and must not evaluate x, which can depend on it.
        if (!PrimaryOrExpression.GetIsConstant() && AreBranchesConstant() && AreBranchesEqual())
            return ThenOrExpression!.Evaluate(environment);
        return (PrimaryOrExpression.Evaluate(environment).BooleanValue ? ThenOrExpression : ElseOrExpression)!.Evaluate(environment);
    }

    protected override PlayScriptValueType GetOperationType(Environment? environment)
    {
        Expect("condition", PrimaryOrExpression.GetType(environment), PlayScriptValueType.Bool);
        PlayScriptValueType then = ThenOrExpression!.GetType(environment), otherwise = ElseOrExpression!.GetType(environment);
        var both = PlayScriptValueTypeUtility.Combine(then, otherwise);
        return both != PlayScriptValueType.None ? both : throw new UnexpectedTypeException("else-expression", this, otherwise, then);
    }

    protected override string PrintOperation() =>
        $"{PrimaryOrExpression.PrettyPrint()} ? {ThenOrExpression!.PrettyPrint()} : {ElseOrExpression!.PrettyPrint()}";

    protected override bool IsOperationConstant()
    {
        // With a constant condition only the chosen branch has to be constant: "true ? 1 : x"
        // folds to 1. A constant condition that isn't Bool blocks folding, since Reduce would
        // otherwise replace the node with a literal and hide the mistake from the type check.
        if (!PrimaryOrExpression.GetIsConstant()) return AreBranchesConstant() && AreBranchesEqual();
        return PrimaryOrExpression.Evaluate(null) is { Type: PlayScriptValueType.Bool } condition
            && (condition.BooleanValue ? ThenOrExpression : ElseOrExpression)!.GetIsConstant();
    }

    protected override ASTNode ReduceOperation()
    {
        // Reduce can return a different node, so each result has to be stored back.
        PrimaryOrExpression = PrimaryOrExpression.Reduce();
        ThenOrExpression = ThenOrExpression!.Reduce();
        ElseOrExpression = ElseOrExpression!.Reduce();
        return this;
    }

    private bool AreBranchesConstant() => ThenOrExpression!.GetIsConstant() && ElseOrExpression!.GetIsConstant();
    /// <summary>
    /// Evaluates without an environment, so AreBranchesConstant must have returned true first.
    /// </summary>
    private bool AreBranchesEqual() => PlayScriptValue.StrictEquals(ThenOrExpression!.Evaluate(null), ElseOrExpression!.Evaluate(null));
}
