using System.Collections.Generic;
using System.Runtime.CompilerServices;

namespace QuenbyCore.PlayScript.Parsing.Grammar;

/// <summary>Gives the parser the tokens of an expression one at a time.</summary>
public sealed class TokenStream
{
    public TokenStream(IEnumerable<Token> tokens)
    {
        Tokens = tokens.GetEnumerator();
        HasToken = true;
        MoveNext();
    }

    public IEnumerator<Token> Tokens { get; }
    public bool HasToken { get; private set; }
    public Token? Current => HasToken ? Tokens.Current : null;

    public bool MoveNext() => HasToken = HasToken && Tokens.MoveNext();
    public bool IsCurrent(TokenType type) => HasToken && Tokens.Current.Type == type;

    public Token Accept()
    {
        var token = Current ?? throw new UnexpectedEndOfStreamException();
        MoveNext();
        return token;
    }

    /// <summary>Returns the current token and moves to the next one. Throws if the current token has another type.</summary>
    public Token Accept(TokenType type)
    {
        var token = Current ?? throw new UnexpectedEndOfStreamException(type);
        if (token.Type != type) throw new UnexpectedTokenException(type, token);
        MoveNext();
        return token;
    }

    /// <summary>Throws if the stack is nearly full. Called by every recursive grammar rule.</summary>
    internal void EnsureStack()
    {
        if (!RuntimeHelpers.TryEnsureSufficientExecutionStack()) throw new ExpressionTooDeepException(Current?.StartIndex ?? 0);
    }
}
