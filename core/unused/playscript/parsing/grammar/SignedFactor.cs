/*
 * Applies a minus sign or "not" to a factor, or forwards to the factor when there is no operator.
 * Parse calls itself after each sign, so a chain such as "--x" becomes nested nodes with the
 * innermost sign applied first. The dot call is parsed below the sign, so "-a.f" means the
 * negative of "a.f".
 */
using System.Diagnostics.CodeAnalysis;

namespace QuenbyCore.PlayScript.Parsing.Grammar;

/// <summary>A factor with an optional minus sign or "not".</summary>
public sealed class SignedFactor(ASTNode factor, Token? @operator = null) : GrammarLevel
{
    public ASTNode Factor { get; set; } = factor;
    public Token? Operator { get; set; } = @operator;

    public override string OperationString => Operator?.Type.ToString() ?? "";
    protected override ASTNode? Only => Operator is null ? Factor : null;
    /// <summary>
    /// Only read when Operator is set, because GrammarLevel asks the factor for its index
    /// otherwise.
    /// </summary>
    protected override int OperationIndex => Operator!.Value.StartIndex;

    public static SignedFactor Parse(TokenStream tokens)
    {
        if (!tokens.IsCurrent(TokenType.Minus) && !tokens.IsCurrent(TokenType.Not))
            return new SignedFactor(FunctionInvocationDotSyntax.Parse(tokens));
        // Each sign adds a level of recursion, so the stack is checked before the sign is consumed
        // and Parse calls itself.
        tokens.EnsureStack();
        var sign = tokens.Accept();
        return new SignedFactor(Parse(tokens), sign);
    }

    public static bool TryParse(TokenStream tokens, [NotNullWhen(true)] out SignedFactor? node) => TryParse(tokens, Parse, out node);

    public override string GetGraphwiz(Environment? environment, int indent) => GetGraphwiz(environment, indent, [Factor]);

    protected override PlayScriptValue EvaluateOperation(Environment? environment)
    {
        var value = Factor.Evaluate(environment);
        return Operator!.Value.Type switch
        {
            TokenType.Minus => PlayScriptValue.Minus(value),
            TokenType.Not => PlayScriptValue.Not(value),
            _ => throw new UnknownOperatorException(Operator.Value, nameof(SignedFactor)),
        };
    }

    protected override PlayScriptValueType GetOperationType(Environment? environment)
    {
        var type = Factor.GetType(environment);
        switch (Operator!.Value.Type)
        {
            case TokenType.Minus:
                // Minus keeps the type of its operand, so a negated vector remains a vector of the
                // same type.
                if (PlayScriptValueTypeUtility.IsScalar(type) || PlayScriptValueTypeUtility.IsVector(type)) return type;
                throw new UnexpectedTypeException("factor", this, type, "scalar or vector");
            case TokenType.Not:
                Expect("factor", type, PlayScriptValueType.Bool);
                return type;
            default:
                throw new UnknownOperatorException(Operator.Value, nameof(SignedFactor));
        }
    }

    protected override string PrintOperation() => $"{Operator!.Value.Value}{Factor.PrettyPrint()}";
    /// <summary>
    /// The operator needs nothing from the environment, so the factor alone decides: "-5" can be
    /// folded, "-x" can't.
    /// </summary>
    protected override bool IsOperationConstant() => Factor.GetIsConstant();

    protected override ASTNode ReduceOperation()
    {
        // Reached only if the factor isn't constant, so the sign has to stay and just the factor
        // is replaced.
        Factor = Factor.Reduce();
        return this;
    }
}
