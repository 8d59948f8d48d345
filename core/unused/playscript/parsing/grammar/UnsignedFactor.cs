/*
 * Parses and represents the innermost part of an expression, which binds tighter than any
 * operator. An opening parenthesis makes Parse read a complete nested expression, and any other
 * token goes to ParseValue. Whether OpenParenthesis is set then decides if the node counts as an
 * operation of its own or merely passes on Value.
 */
using System.Diagnostics.CodeAnalysis;

namespace QuenbyCore.PlayScript.Parsing.Grammar;

/// <summary>A literal, a function call, or an expression in parentheses.</summary>
public sealed class UnsignedFactor(ASTNode value, Token? openParenthesis = null, Token closeParenthesis = default) : GrammarLevel
{
    public ASTNode Value { get; set; } = value;
    public Token? OpenParenthesis { get; set; } = openParenthesis;
    public Token CloseParenthesis { get; set; } = closeParenthesis;

    public override string OperationString => OpenParenthesis is null ? "" : "(EXPRESSION)";
    protected override ASTNode? Only => OpenParenthesis is null ? Value : null;
    /// <summary>
    /// Valid only with parentheses; without them the nullable token has no value and this throws.
    /// </summary>
    protected override int OperationIndex => OpenParenthesis!.Value.StartIndex;

    public static UnsignedFactor Parse(TokenStream tokens)
    {
        if (!tokens.IsCurrent(TokenType.OpenParenthesis)) return new UnsignedFactor(ParseValue(tokens));
        var open = tokens.Accept();
        var expression = Expression.Parse(tokens);
        // The closing parenthesis is read after the nested expression. If it is missing, Accept
        // throws for the wrong token or for the end of the stream.
        return new UnsignedFactor(expression, open, tokens.Accept(TokenType.CloseParenthesis));
    }

    public static bool TryParse(TokenStream tokens, [NotNullWhen(true)] out UnsignedFactor? node)
    {
        node = null;
        // A leading minus or "!" is refused before anything is consumed. The assignment above is
        // needed because "&&" can skip the call that sets node.
        return !tokens.IsCurrent(TokenType.Minus) && !tokens.IsCurrent(TokenType.Not) && TryParse(tokens, Parse, out node);
    }

    public override string GetGraphwiz(Environment? environment, int indent) => GetGraphwiz(environment, indent, [Value]);

    /// <summary>
    /// Simplifies the expression inside the parentheses, but keeps the parentheses. If the expression is constant, the parent node replaces
    /// both.
    /// </summary>
    public override ASTNode Reduce()
    {
        Value = Value.Reduce();
        // A bare value needs no wrapper. Parentheses must stay for printing, because operators
        // print their operands without adding any: 2 * (3 + 4) would become 2 * 3 + 4.
        return OpenParenthesis is null ? Value : this;
    }

    protected override PlayScriptValue EvaluateOperation(Environment? environment) => Value.Evaluate(environment);
    protected override PlayScriptValueType GetOperationType(Environment? environment) => Value.GetType(environment);
    protected override string PrintOperation() => $"({Value.PrettyPrint()})";
    protected override bool IsOperationConstant() => Value.GetIsConstant();
    protected override ASTNode ReduceOperation() => Reduce();

    private static ASTNode ParseValue(TokenStream tokens)
    {
        // Both attempts leave the stream untouched if another kind of token is next, so
        // FunctionInvocation still sees that token.
        if (SimpleLiteral.TryParse(tokens, out var literal)) return literal;
        return VectorLiteral.TryParse(tokens, out var vector) ? vector : FunctionInvocation.Parse(tokens);
    }
}
