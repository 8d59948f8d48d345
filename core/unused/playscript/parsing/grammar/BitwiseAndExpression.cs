/*
 * Calculates the & of two operands, where BitwiseLevel demands Int on both sides and this class
 * adds the symbol, the parser entry and the calculation.
 */
using System.Diagnostics.CodeAnalysis;

namespace QuenbyCore.PlayScript.Parsing.Grammar;

/// <summary>The bitwise AND of two integers.</summary>
public sealed class BitwiseAndExpression(ASTNode first, ASTNode? secondary = null, Token @operator = default)
    : BitwiseLevel(first, secondary, @operator)
{
    public ASTNode EqualityExpression
    {
        get => First;
        set => First = value;
    }

    public ASTNode? SecondaryBitwiseAndExpression
    {
        get => Secondary;
        set => Secondary = value;
    }

    protected override string Symbol => "&";

    /// <summary>
    /// The cast relies on the shared parser returning this class for the BitwiseAnd level; any
    /// other node would raise an InvalidCastException.
    /// </summary>
    public static BitwiseAndExpression Parse(TokenStream tokens) => (BitwiseAndExpression)Parse(tokens, Precedence.BitwiseAnd);
    public static bool TryParse(TokenStream tokens, [NotNullWhen(true)] out BitwiseAndExpression? node) =>
        TryParse(tokens, Parse, out node);

    protected override PlayScriptValue Apply(PlayScriptValue left, PlayScriptValue right) => PlayScriptValue.BitwiseAnd(left, right);
}
