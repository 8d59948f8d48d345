/*
 * Looks up a name in the environment and invokes it with the values of its arguments, or asks it
 * for its type with the argument types. A bare name and a call with empty parentheses both have
 * null Args and are treated alike, with an empty parameter list. Evaluate and GetType fill lists
 * that belong to the node and are reused by later calls, so their contents only hold until the
 * next call.
 */
using System.Diagnostics.CodeAnalysis;

namespace QuenbyCore.PlayScript.Parsing.Grammar;

/// <summary>The use of a name from the environment, with arguments if it is a function.</summary>
public sealed class FunctionInvocation(Token identifier, Args? args = null, Token openParenthesis = default,
    Token closeParenthesis = default) : ASTNode
{
    // Reused to avoid allocations.
    private PlayScriptParameterValueList? parametervalueList;
    private PlayScriptParameterTypeList? parameterTypeList;

    public Token Identifier { get; set; } = identifier;
    public Args? Args { get; set; } = args;
    public Token OpenParenthesis { get; set; } = openParenthesis;
    public Token CloseParenthesis { get; set; } = closeParenthesis;

    /// <summary>
    /// The list is kept while its size fits. It is replaced on first use, when the field is null,
    /// and when a new Args changes the parameter count.
    /// </summary>
    public PlayScriptParameterValueList ParameterValueList =>
        parametervalueList?.Count == GetParameterCount()
            ? parametervalueList : parametervalueList = new PlayScriptParameterValueList(GetParameterCount());

    public PlayScriptParameterTypeList ParameterTypeList =>
        parameterTypeList?.Count == GetParameterCount()
            ? parameterTypeList : parameterTypeList = new PlayScriptParameterTypeList(GetParameterCount());

    public override string OperationString => $"{Identifier.Value}()";

    public static FunctionInvocation Parse(TokenStream tokens)
    {
        var identifier = tokens.Accept(TokenType.Identifier);
        if (!tokens.IsCurrent(TokenType.OpenParenthesis)) return new FunctionInvocation(identifier);
        var open = tokens.Accept();
        // The result is ignored because "f()" is valid: args is then null, and the closing
        // parenthesis is accepted next.
        Args.TryParse(tokens, out var args);
        return new FunctionInvocation(identifier, args, open, tokens.Accept(TokenType.CloseParenthesis));
    }

    public static bool TryParse(TokenStream tokens, [NotNullWhen(true)] out FunctionInvocation? node)
    {
        // Looks at the current token before parsing, so a failed attempt consumes nothing.
        node = tokens.IsCurrent(TokenType.Identifier) ? Parse(tokens) : null;
        return node is not null;
    }

    public int GetParameterCount() => Args?.GetParameterCount() ?? 0;

    public PlayScriptParameterValueList GetParameterValues(Environment? environment)
    {
        // Returns the node's own list, not a copy; a caller that keeps it will see the values of a
        // later call.
        var values = ParameterValueList;
        Args?.GetValues(values, environment);
        return values;
    }

    public PlayScriptParameterTypeList GetParameterTypes(Environment? environment)
    {
        var types = ParameterTypeList;
        Args?.GetTypes(types, environment);
        return types;
    }

    public override PlayScriptValue Evaluate(Environment? environment)
    {
        EnsureStack();
        return Find(environment, Identifier).Invoke(Identifier.Value, GetParameterValues(environment));
    }

    public override PlayScriptValueType GetType(Environment? environment)
    {
        EnsureStack();
        return Find(environment, Identifier).GetType(Identifier.Value, GetParameterTypes(environment));
    }

    public override string PrettyPrint()
    {
        EnsureStack();
        // Null Args prints the name alone, which evaluates the same way as the name with empty
        // parentheses.
        return Args is null ? Identifier.Value : $"{Identifier.Value}({Args.PrettyPrint()})";
    }

    public override int GetIndex() => Identifier.StartIndex;
    /// <summary>
    /// The result comes from the environment, so the levels above must not fold it by evaluating
    /// with null.
    /// </summary>
    public override bool GetIsConstant() => false;

    public override ASTNode Reduce()
    {
        EnsureStack();
        Args?.ReduceArg();
        return this;
    }

    public override string GetGraphwiz(Environment? environment, int indent) => GetGraphwiz(environment, indent, [Args]);
}
