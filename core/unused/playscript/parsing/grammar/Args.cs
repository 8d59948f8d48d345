/*
 * Holds the arguments of a call as a linked list with one node per argument. Parse builds it from
 * left to right; a caller can size a parameter list with GetParameterCount and fill it with
 * GetTypes or GetValues. Parsing, counting, typing and evaluation loop over the nodes instead of
 * recursing along the list, so that many arguments don't deepen the stack.
 */
using System;
using System.Diagnostics.CodeAnalysis;
using System.Text;

namespace QuenbyCore.PlayScript.Parsing.Grammar;

/// <summary>An argument of a function call, and the remaining arguments.</summary>
public sealed class Args(ASTNode expression, Token comma = default, Args? secondaryArgs = null) : ASTNode
{
    public ASTNode Expression { get; set; } = expression;

    /// <summary>The comma after this argument, or an empty token if this is the last argument.</summary>
    public Token Comma { get; set; } = comma;
    public Args? SecondaryArgs { get; set; } = secondaryArgs;
    public override string OperationString => "";

    public static Args Parse(TokenStream tokens)
    {
        // Grammar.Expression is the type; Expression alone would mean the property.
        var first = new Args(Grammar.Expression.Parse(tokens));
        // For "1, 2, 3" the loop runs twice and leaves three nodes, the last with an empty comma.
        for (var last = first; tokens.IsCurrent(TokenType.Comma); last = last.SecondaryArgs)
        {
            last.Comma = tokens.Accept();
            last.SecondaryArgs = new Args(Grammar.Expression.Parse(tokens));
        }

        return first;
    }

    public static bool TryParse(TokenStream tokens, [NotNullWhen(true)] out Args? node) => GrammarLevel.TryParse(tokens, Parse, out node);

    public int GetParameterCount()
    {
        var count = 0;
        for (var args = this; args is not null; args = args.SecondaryArgs) count++;
        return count;
    }

    /// <summary>
    /// The list must have room for index plus the number of arguments.
    /// </summary>
    public void GetTypes(PlayScriptParameterTypeList parameterTypes, Environment? environment, int index = 0)
    {
        for (var args = this; args is not null; args = args.SecondaryArgs) parameterTypes[index++] = args.Expression.GetType(environment);
    }

    public void GetValues(PlayScriptParameterValueList parameterValues, Environment? environment, int index = 0)
    {
        for (var args = this; args is not null; args = args.SecondaryArgs) parameterValues[index++] = args.Expression.Evaluate(environment);
    }

    /// <summary>
    /// Changes the nodes in place and doesn't merge them, since the call still needs each argument.
    /// </summary>
    public Args ReduceArg()
    {
        for (var args = this; args is not null; args = args.SecondaryArgs) args.Expression = args.Expression.Reduce();
        return this;
    }

    public override PlayScriptValue Evaluate(Environment? environment) => throw new InvalidOperationException("Can not evaluate args");
    /// <summary>
    /// The base method would call Evaluate for constant arguments and catch its exception; this
    /// gives the same result directly.
    /// </summary>
    public override PlayScriptValue? SafeEvaluate(Environment? environment) => null;

    public override PlayScriptValueType GetType(Environment? environment)
    {
        // The types are dropped, but asking for them lets a type error in any argument surface.
        for (var args = this; args is not null; args = args.SecondaryArgs) args.Expression.GetType(environment);
        return PlayScriptValueType.None;
    }

    public override string PrettyPrint()
    {
        var text = new StringBuilder(Expression.PrettyPrint());
        for (var args = SecondaryArgs; args is not null; args = args.SecondaryArgs) text.Append(", ").Append(args.Expression.PrettyPrint());
        return text.ToString();
    }

    public override int GetIndex() => Expression.GetIndex();

    public override bool GetIsConstant()
    {
        for (var args = this; args is not null; args = args.SecondaryArgs)
            if (!args.Expression.GetIsConstant()) return false;
        return true;
    }

    public override ASTNode Reduce() => ReduceArg();
    public override string GetGraphwiz(Environment? environment, int indent) =>
        GetGraphwiz(environment, indent, [Expression, SecondaryArgs]);
}
