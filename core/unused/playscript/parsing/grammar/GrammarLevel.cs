using System;
using System.Diagnostics.CodeAnalysis;

namespace QuenbyCore.PlayScript.Parsing.Grammar;

/// <summary>
/// A precedence level of the grammar. A level without an operation only holds a node of the next level and forwards all members to it.
/// </summary>
public abstract class GrammarLevel : ASTNode
{
    // Cached, because all higher levels query these values repeatedly.
    private bool? isConstant;
    private SimpleLiteral? constant;

    /// <summary>The operand if the level has no operation, otherwise null.</summary>
    protected abstract ASTNode? Only { get; }

    /// <summary>
    /// The inner node to which this node forwards its members. Found in a loop instead of recursively, because each pair of parentheses
    /// adds a dozen levels to the tree.
    /// </summary>
    private ASTNode? Operand
    {
        get
        {
            var node = Only;
            while (node is GrammarLevel { Only: { } next }) node = next;
            return node;
        }
    }

    public override PlayScriptValue Evaluate(Environment? environment) => isConstant == true ? Fold().Value : WorkOut(environment);

    public override PlayScriptValueType GetType(Environment? environment)
    {
        EnsureStack();
        return Operand is { } operand ? operand.GetType(environment) : GetOperationType(environment);
    }

    public override string PrettyPrint()
    {
        EnsureStack();
        return Operand is { } operand ? operand.PrettyPrint() : PrintOperation();
    }

    public override int GetIndex() => Operand is { } operand ? operand.GetIndex() : OperationIndex;

    public override bool GetIsConstant()
    {
        if (isConstant is { } known) return known;
        EnsureStack();
        known = Operand is { } operand ? operand.GetIsConstant() : IsOperationConstant();
        isConstant = known;
        return known;
    }

    public override ASTNode Reduce()
    {
        EnsureStack();
        if (GetIsConstant()) return Fold();
        return Operand is { } operand ? operand.Reduce() : ReduceOperation();
    }

    protected abstract PlayScriptValue EvaluateOperation(Environment? environment);
    protected abstract PlayScriptValueType GetOperationType(Environment? environment);
    protected abstract string PrintOperation();
    protected abstract int OperationIndex { get; }
    protected abstract bool IsOperationConstant();

    /// <summary>Simplifies the operands if the operation as a whole isn't constant.</summary>
    protected abstract ASTNode ReduceOperation();

    protected void Expect(string context, PlayScriptValueType type, PlayScriptValueType desired)
    {
        if (type != desired) throw new UnexpectedTypeException(context, this, type, desired);
    }

    private SimpleLiteral Fold() => constant ??= new SimpleLiteral(WorkOut(null));

    private PlayScriptValue WorkOut(Environment? environment)
    {
        EnsureStack();
        return Operand is { } operand ? operand.Evaluate(environment) : EvaluateOperation(environment);
    }

    /// <summary>Parses a node if the current token can start one. The possible first tokens are the same for all levels.</summary>
    internal static bool TryParse<TNode>(TokenStream tokens, Func<TokenStream, TNode> parse, [NotNullWhen(true)] out TNode? node)
        where TNode : ASTNode
    {
        var canBegin = tokens.Current is { Type: TokenType.Minus or TokenType.Not or TokenType.OpenParenthesis or TokenType.Identifier
            or TokenType.IntLiteral or TokenType.FloatLiteral or TokenType.BooleanLiteral or TokenType.Vector2 or TokenType.Vector3
                or TokenType.Vector4 };
        node = canBegin ? parse(tokens) : null;
        return node is not null;
    }
}
