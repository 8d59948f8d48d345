using System;
using System.Diagnostics.CodeAnalysis;

namespace QuenbyCore.PlayScript.Parsing.Grammar;

/// <summary>A level of the grammar: an operation, or nothing but the operand of the next level, for
/// which it then stands in everything.</summary>
public abstract class GrammarLevel : ASTNode
{
    // What never changes is worked out once: the levels above ask for it again and again, and each of theirs asks in turn.
    private bool? isConstant;
    private SimpleLiteral? constant;

    /// <summary>The operand of a level without an operation.</summary>
    protected abstract ASTNode? Only { get; }

    /// <summary>The node that this one stands for. A dozen levels lie between two parentheses; a loop costs no stack.</summary>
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

    /// <summary>Reduces the operands of an operation that is not constant.</summary>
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

    /// <summary>Parses a node if the current token can begin one: the first token decides for all levels alike.</summary>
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
