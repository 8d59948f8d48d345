/*
 * Holds a finished value at the end of a branch of the expression tree, read from a number or
 * boolean token or computed from a constant expression. TryParse decides by the type of the
 * current token, and Parse turns its refusal into an exception. Evaluation, type and printing all
 * read Value and ignore the environment.
 */
using System;
using System.Diagnostics.CodeAnalysis;
using System.Globalization;

namespace QuenbyCore.PlayScript.Parsing.Grammar;

/// <summary>A literal value, or the result of a constant expression.</summary>
public sealed class SimpleLiteral(Token token, PlayScriptValue value) : ASTNode
{
    private const string Description = "SIMPLE-LITERAL";

    /// <summary>
    /// The empty token has start index 0, so GetIndex returns 0 for a calculated value.
    /// </summary>
    public SimpleLiteral(PlayScriptValue value) : this(default, value)
    {
    }

    public PlayScriptValue Value { get; set; } = value;

    /// <summary>The literal's token; the empty token for a calculated value.</summary>
    public Token Token { get; set; } = token;
    public override string OperationString => "";

    public static SimpleLiteral Parse(TokenStream tokens)
    {
        // Read first so that the end of the stream and a wrong token give different exceptions.
        var found = tokens.Current ?? throw new UnexpectedEndOfStreamException(Description);
        return TryParse(tokens, out var literal) ? literal : throw new UnexpectedTokenException(Description, found);
    }

    public static bool TryParse(TokenStream tokens, [NotNullWhen(true)] out SimpleLiteral? node)
    {
        node = null;
        // At the end of the stream Current is null and doesn't match either. Nothing is consumed
        // on this path, so the caller can try another rule.
        if (tokens.Current is not { Type: TokenType.IntLiteral or TokenType.FloatLiteral or TokenType.BooleanLiteral }) return false;
        var token = tokens.Accept();
        // The invariant culture keeps the dot as decimal separator on every machine. No sign is
        // accepted, because a minus is a token of its own. An integer above 2147483647 throws an
        // OverflowException.
        node = new SimpleLiteral(token, token.Type switch
        {
            TokenType.IntLiteral => new PlayScriptValue(int.Parse(token.Value, NumberStyles.None, CultureInfo.InvariantCulture)),
            TokenType.FloatLiteral =>
                new PlayScriptValue(float.Parse(token.Value, NumberStyles.AllowDecimalPoint, CultureInfo.InvariantCulture)),
            _ => new PlayScriptValue(ParseBoolean(token.Value)),
        });
        return true;
    }

    /// <summary>
    /// Case matters: "True" throws.
    /// </summary>
    public static bool ParseBoolean(string value) => value switch
    {
        "true" => true,
        "false" => false,
        _ => throw new FormatException("Value is not true or false"),
    };

    public override PlayScriptValue Evaluate(Environment? environment) => Value;
    public override PlayScriptValueType GetType(Environment? environment) => Value.Type;
    public override string PrettyPrint() => Value.ToValueString();
    public override int GetIndex() => Token.StartIndex;
    public override bool GetIsConstant() => true;
    public override ASTNode Reduce() => this;
    public override string GetGraphwiz(Environment? environment, int indent) => "";
}
