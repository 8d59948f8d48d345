/*
 * Parses the operators between two operands by precedence and holds what their tree nodes have in
 * common. Parse reads one factor, then walks from the tightest level to the loosest and wraps the
 * result so far in a node for each level, which Create selects. A level whose operator is absent
 * still gets a node, with Secondary null and First standing for the whole. Derived classes add the
 * evaluation, while printing and reducing are done here.
 */
namespace QuenbyCore.PlayScript.Parsing.Grammar;

/// <summary>An operation with an operator between two operands. Chained operators are right-associative.</summary>
public abstract class TwoOperandLevel(ASTNode first, ASTNode? secondary, Token @operator) : GrammarLevel
{
    /// <summary>The operator; the empty token if there is only one operand.</summary>
    public Token Operator { get; set; } = @operator;

    public override string OperationString => Secondary is null ? "" : Operator.Type.ToString();

    protected ASTNode First { get; set; } = first;
    protected ASTNode? Secondary { get; set; } = secondary;
    /// <summary>
    /// Null as soon as there is an operator. The members that use Secondary with "!" rely on this
    /// distinction and are valid only for a node with two operands.
    /// </summary>
    protected override ASTNode? Only => Secondary is null ? First : null;
    protected override int OperationIndex => Operator.StartIndex;
    protected virtual string Symbol => Operator.Value;

    public override string GetGraphwiz(Environment? environment, int indent) => GetGraphwiz(environment, indent, [First, Secondary]);

    /// <summary>
    /// Parses all levels from the highest precedence down to the given one. The loop needs about a tenth of the stack of separate methods.
    /// </summary>
    internal static ASTNode Parse(TokenStream tokens, Precedence loosest)
    {
        // Each chained operator makes Parse call itself once more, so a long chain such as 1 + 1 +
        // 1 goes deeper with every sign. The check throws an exception that can be caught, which a
        // real stack overflow can't.
        tokens.EnsureStack();
        ASTNode node = SignedFactor.Parse(tokens);
        // For 2 * 3 + 4, the Product step takes "*" and 3, then the Sum step takes "+" and 4 with
        // the product as its first operand. The loop relies on the Precedence values being ordered
        // from loose to tight.
        for (var level = Precedence.Product; level >= loosest; level--)
        {
            ASTNode? secondary = null;
            Token sign = default;
            // An operator of a looser level stays in the stream until the loop, or the caller's
            // loop, reaches that level.
            if (tokens.Current is { } token && PrecedenceOf(token.Type) == level)
            {
                // Passing the same level on makes the right operand take the rest of the chain: 1
                // + 2 + 3 becomes 1 + (2 + 3).
                sign = tokens.Accept();
                // Comparisons can't be chained, so the right operand is a sum.
                secondary = Parse(tokens, level == Precedence.Relation ? Precedence.Sum : level);
            }

            node = Create(level, node, secondary, sign);
        }

        return node;
    }

    protected override string PrintOperation() => $"{First.PrettyPrint()} {Symbol} {Secondary!.PrettyPrint()}";

    /// <summary>
    /// Changes this node in place. Both operands can be replaced by simpler nodes, but the
    /// operation itself stays.
    /// </summary>
    protected override ASTNode ReduceOperation()
    {
        First = First.Reduce();
        Secondary = Secondary!.Reduce();
        return this;
    }

    /// <summary>
    /// Returns the type it has checked, so the call can stand inside a larger expression.
    /// </summary>
    protected PlayScriptValueType ExpectScalar(string context, PlayScriptValueType type) =>
        PlayScriptValueTypeUtility.IsScalar(type) ? type : throw new UnexpectedTypeException(context, this, type, "scalar");

    /// <summary>
    /// Tokens that join no operands, such as a comma or a closing parenthesis, give None and are
    /// left for the caller.
    /// </summary>
    private static Precedence PrecedenceOf(TokenType type) => type switch
    {
        TokenType.LogicalOr => Precedence.LogicalOr,
        TokenType.LogicalAnd => Precedence.LogicalAnd,
        TokenType.BitwiseOr => Precedence.BitwiseOr,
        TokenType.Xor => Precedence.BitwiseXor,
        TokenType.BitwiseAnd => Precedence.BitwiseAnd,
        TokenType.Equals or TokenType.NotEquals => Precedence.Equality,
        TokenType.LessThan or TokenType.LessThanOrEquals or TokenType.GreaterThan or TokenType.GreatherThanOrEquals => Precedence.Relation,
        TokenType.Plus or TokenType.Minus => Precedence.Sum,
        TokenType.Multiplication or TokenType.Division or TokenType.Modulo or TokenType.IntegerDivision => Precedence.Product,
        _ => Precedence.None,
    };

    /// <summary>
    /// The last arm serves Product. A null operand comes with the empty token as its sign.
    /// </summary>
    private static ASTNode Create(Precedence level, ASTNode first, ASTNode? secondary, Token sign) => level switch
    {
        Precedence.LogicalOr => new LogicalOrExpression(first, secondary, sign),
        Precedence.LogicalAnd => new LogicalAndExpression(first, secondary, sign),
        Precedence.BitwiseOr => new BitwiseOrExpression(first, secondary, sign),
        Precedence.BitwiseXor => new BitwiseXorExpression(first, secondary, sign),
        Precedence.BitwiseAnd => new BitwiseAndExpression(first, secondary, sign),
        Precedence.Equality => new EqualityExpression(first, secondary, sign),
        Precedence.Relation => new RelationalExpression(first, secondary, sign),
        Precedence.Sum => new ArithmeticExpression(first, secondary, sign),
        _ => new ArithmeticTerm(first, secondary, sign),
    };
}
