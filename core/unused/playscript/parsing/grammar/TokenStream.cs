using System.Collections.Generic;
using System.Runtime.CompilerServices;

namespace QuenbyCore.PlayScript.Parsing.Grammar;

/// <summary>The tokens of an expression, of which the parser sees one at a time.</summary>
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

    /// <summary>Takes a token that has to be of this type.</summary>
    public Token Accept(TokenType type)
    {
        var token = Current ?? throw new UnexpectedEndOfStreamException(type);
        if (token.Type != type) throw new UnexpectedTokenException(type, token);
        MoveNext();
        return token;
    }

    /// <summary>Stops what would overflow the stack. Every part of the grammar that can hold itself begins with this.</summary>
    internal void EnsureStack()
    {
        if (!RuntimeHelpers.TryEnsureSufficientExecutionStack()) throw new ExpressionTooDeepException(Current?.StartIndex ?? 0);
    }
}
