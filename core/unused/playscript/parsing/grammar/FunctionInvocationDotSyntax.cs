/*
 * Handles a factor with an optional dot and function name, invoking the function with the factor
 * as its single argument. Without a name, Only exposes the factor and GrammarLevel forwards
 * everything to it. With one, evaluation and type check each put their result for the factor into
 * a one-element list owned by the node, then look the name up in the environment.
 */
using System.Diagnostics.CodeAnalysis;

namespace QuenbyCore.PlayScript.Parsing.Grammar;

/// <summary>A factor, optionally followed by a function name: "a.f" is equivalent to "f(a)".</summary>
public sealed class FunctionInvocationDotSyntax(ASTNode unsignedFactor, Token? identifier = null, Token @operator = default) : GrammarLevel
{
    private PlayScriptParameterValueList? parameterValueList;
    private PlayScriptParameterTypeList? parameterTypeList;

    public ASTNode UnsignedFactor { get; set; } = unsignedFactor;
    public Token? Identifier { get; set; } = identifier;

    /// <summary>The dot between the factor and the function name.</summary>
    public Token Operator { get; set; } = @operator;

    /// <summary>
    /// The parameter count is fixed at one, so unlike in FunctionInvocation the list never has to
    /// be replaced.
    /// </summary>
    public PlayScriptParameterValueList ParameterValueList => parameterValueList ??= new PlayScriptParameterValueList(1);
    public PlayScriptParameterTypeList ParameterTypeList => parameterTypeList ??= new PlayScriptParameterTypeList(1);
    public override string OperationString => Identifier is { } identifier ? $"FACTOR.{identifier.Value}" : "";
    protected override ASTNode? Only => Identifier is null ? UnsignedFactor : null;
    protected override int OperationIndex => Operator.StartIndex;

    public static FunctionInvocationDotSyntax Parse(TokenStream tokens)
    {
        // The namespace qualifier is needed because the UnsignedFactor property hides the class of
        // the same name here.
        var factor = Grammar.UnsignedFactor.Parse(tokens);
        // At most one dot is taken: after "a.f", a second dot stays in the token stream for the
        // caller.
        if (!tokens.IsCurrent(TokenType.Dot)) return new FunctionInvocationDotSyntax(factor);
        var dot = tokens.Accept();
        return new FunctionInvocationDotSyntax(factor, tokens.Accept(TokenType.Identifier), dot);
    }

    public static bool TryParse(TokenStream tokens, [NotNullWhen(true)] out FunctionInvocationDotSyntax? node)
    {
        // Assigned first because the conditions below can end the method before the inner TryParse
        // sets node. They exclude minus and "not", which that method accepts as first tokens but
        // which belong to SignedFactor.
        node = null;
        return !tokens.IsCurrent(TokenType.Minus) && !tokens.IsCurrent(TokenType.Not) && TryParse(tokens, Parse, out node);
    }

    public override string GetGraphwiz(Environment? environment, int indent) => GetGraphwiz(environment, indent, [UnsignedFactor]);

    protected override PlayScriptValue EvaluateOperation(Environment? environment)
    {
        ParameterValueList[0] = UnsignedFactor.Evaluate(environment);
        return Find(environment, Identifier!.Value).Invoke(Identifier.Value.Value, ParameterValueList);
    }

    protected override PlayScriptValueType GetOperationType(Environment? environment)
    {
        ParameterTypeList[0] = UnsignedFactor.GetType(environment);
        return Find(environment, Identifier!.Value).GetType(Identifier.Value.Value, ParameterTypeList);
    }

    protected override string PrintOperation() => $"{UnsignedFactor.PrettyPrint()}.{Identifier!.Value.Value}";
    /// <summary>
    /// Not constant even for a constant factor, because the function itself comes from the
    /// environment. ReduceOperation can still simplify the factor.
    /// </summary>
    protected override bool IsOperationConstant() => false;

    protected override ASTNode ReduceOperation()
    {
        UnsignedFactor = UnsignedFactor.Reduce();
        return this;
    }
}
