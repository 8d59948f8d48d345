/*
 * Calculates the | of two operands, for example 6 | 3 = 7, and leaves the check that both are Int
 * to BitwiseLevel.
 */
using System.Diagnostics.CodeAnalysis;

namespace QuenbyCore.PlayScript.Parsing.Grammar;

/// <summary>The bitwise OR of two integers.</summary>
public sealed class BitwiseOrExpression(ASTNode first, ASTNode? secondary = null, Token @operator = default)
    : BitwiseLevel(first, secondary, @operator)
{
    /// <summary>
    /// Another name for First. It is typed as ASTNode and not as the class of the same name, so it
    /// can also hold other nodes such as a SimpleLiteral.
    /// </summary>
    public ASTNode BitwiseXorExpression
    {
        get => First;
        set => First = value;
    }

    public ASTNode? SecondaryBitwiseOrExpression
    {
        get => Secondary;
        set => Secondary = value;
    }

    protected override string Symbol => "|";

    public static BitwiseOrExpression Parse(TokenStream tokens) => (BitwiseOrExpression)Parse(tokens, Precedence.BitwiseOr);
    public static bool TryParse(TokenStream tokens, [NotNullWhen(true)] out BitwiseOrExpression? node) => TryParse(tokens, Parse, out node);

    protected override PlayScriptValue Apply(PlayScriptValue left, PlayScriptValue right) => PlayScriptValue.BitwiseOr(left, right);
}
