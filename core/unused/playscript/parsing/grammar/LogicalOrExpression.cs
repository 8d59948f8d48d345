using System.Diagnostics.CodeAnalysis;

namespace QuenbyCore.PlayScript.Parsing.Grammar;

/// <summary>Either of two truths. Once one is true the other is not asked.</summary>
public sealed class LogicalOrExpression(ASTNode first, ASTNode? secondary = null, Token @operator = default)
    : LogicalLevel(first, secondary, @operator)
{
    public ASTNode LogicalAndExpression
    {
        get => First;
        set => First = value;
    }

    public ASTNode? SecondaryLogicalOrExpression
    {
        get => Secondary;
        set => Secondary = value;
    }

    protected override string Symbol => "||";
    protected override bool Decisive => true;

    public static LogicalOrExpression Parse(TokenStream tokens) => (LogicalOrExpression)Parse(tokens, Precedence.LogicalOr);
    public static bool TryParse(TokenStream tokens, [NotNullWhen(true)] out LogicalOrExpression? node) => TryParse(tokens, Parse, out node);
}
