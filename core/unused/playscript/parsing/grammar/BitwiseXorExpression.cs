/*
 * Calculates the ^ of two operands, for example 6 ^ 3 = 5, and leaves the check that both are Int
 * to BitwiseLevel.
 */
using System.Diagnostics.CodeAnalysis;

namespace QuenbyCore.PlayScript.Parsing.Grammar;

/// <summary>The bitwise exclusive OR of two integers.</summary>
public sealed class BitwiseXorExpression(ASTNode first, ASTNode? secondary = null, Token @operator = default)
    : BitwiseLevel(first, secondary, @operator)
{
    public ASTNode BitwiseAndExpression
    {
        get => First;
        set => First = value;
    }

    /// <summary>
    /// Another name for Secondary. Null means that there is no operation, so the type check in
    /// BitwiseLevel may only run when this is set.
    /// </summary>
    public ASTNode? SecondaryBitwiseXorExpression
    {
        get => Secondary;
        set => Secondary = value;
    }

    protected override string Symbol => "^";

    public static BitwiseXorExpression Parse(TokenStream tokens) => (BitwiseXorExpression)Parse(tokens, Precedence.BitwiseXor);
    public static bool TryParse(TokenStream tokens, [NotNullWhen(true)] out BitwiseXorExpression? node) =>
        TryParse(tokens, Parse, out node);

    protected override PlayScriptValue Apply(PlayScriptValue left, PlayScriptValue right) => PlayScriptValue.Xor(left, right);
}
