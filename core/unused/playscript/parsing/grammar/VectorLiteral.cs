/*
 * Parses, evaluates and simplifies vectors written as a type name with two to four components in
 * parentheses. The type token sets the number of components during parsing and selects the result
 * type during evaluation, so it has to agree with Z and W, which are null for shorter vectors.
 * Evaluate, PrettyPrint, GetIsConstant and Reduce call themselves through nested components and
 * therefore check the stack first.
 */
using System.Diagnostics.CodeAnalysis;
using Engine;

namespace QuenbyCore.PlayScript.Parsing.Grammar;

/// <summary>A vector whose components are expressions.</summary>
public sealed class VectorLiteral(
    ASTNode x, ASTNode y, ASTNode? z, ASTNode? w, Token vectorType, Token openParenthesis, Token closeParenthesis, Token firstComma,
    Token secondComma = default, Token thirdComma = default)
    : ASTNode
{
    private const string Description = "VECTOR";

    public ASTNode X { get; set; } = x;
    public ASTNode Y { get; set; } = y;
    public ASTNode? Z { get; set; } = z;
    public ASTNode? W { get; set; } = w;
    public Token VectorType { get; set; } = vectorType;
    public Token OpenParenthesis { get; set; } = openParenthesis;
    public Token CloseParenthesis { get; set; } = closeParenthesis;
    public Token FirstComma { get; set; } = firstComma;
    public Token SecondComma { get; set; } = secondComma;
    public Token ThirdComma { get; set; } = thirdComma;
    public override string OperationString => VectorType.Type.ToString();

    public static VectorLiteral Parse(TokenStream tokens)
    {
        var found = tokens.Current ?? throw new UnexpectedEndOfStreamException(Description);
        return TryParse(tokens, out var literal) ? literal : throw new UnexpectedTokenException(Description, found);
    }

    public static bool TryParse(TokenStream tokens, [NotNullWhen(true)] out VectorLiteral? node)
    {
        node = null;
        if (tokens.Current is not { Type: TokenType.Vector2 or TokenType.Vector3 or TokenType.Vector4 }) return false;
        // From here on the rule is committed: a mistake in the components or signs throws instead
        // of returning false.
        var vector = tokens.Accept();
        var open = tokens.Accept(TokenType.OpenParenthesis);
        ASTNode x = Expression.Parse(tokens);
        var firstComma = tokens.Accept(TokenType.Comma);
        ASTNode y = Expression.Parse(tokens);
        ASTNode? z = null, w = null;
        Token secondComma = default, thirdComma = default;
        // Vector2 ends after y, Vector3 adds z, and Vector4 adds z and w.
        if (vector.Type != TokenType.Vector2)
        {
            secondComma = tokens.Accept(TokenType.Comma);
            z = Expression.Parse(tokens);
        }

        if (vector.Type == TokenType.Vector4)
        {
            thirdComma = tokens.Accept(TokenType.Comma);
            w = Expression.Parse(tokens);
        }

        // A surplus component is found here: Vector2(1, 2, 3) fails because a comma stands where
        // the closing parenthesis is expected.
        node = new VectorLiteral(x, y, z, w, vector, open, tokens.Accept(TokenType.CloseParenthesis), firstComma, secondComma, thirdComma);
        return true;
    }

    public override PlayScriptValue Evaluate(Environment? environment)
    {
        EnsureStack();
        // SingleValue also converts integers, so Vector2(1, 2) needs no decimal points.
        float x = X.Evaluate(environment).SingleValue, y = Y.Evaluate(environment).SingleValue;
        if (VectorType.Type == TokenType.Vector2) return new PlayScriptValue(new Vector2(x, y));
        // Parsed nodes of the remaining types have a Z, so the 0 only matters for nodes built or
        // changed by other code.
        var z = Z?.Evaluate(environment).SingleValue ?? 0f;
        if (VectorType.Type == TokenType.Vector3) return new PlayScriptValue(new Vector3(x, y, z));
        // A Vector4 must have W. The exception is reached only if VectorType holds a token that
        // isn't a vector type.
        return VectorType.Type == TokenType.Vector4 ? new PlayScriptValue(new Vector4(x, y, z, W!.Evaluate(environment).SingleValue))
            : throw Unknown();
    }

    public override PlayScriptValueType GetType(Environment? environment) => VectorType.Type switch
    {
        TokenType.Vector2 => PlayScriptValueType.Vector2,
        TokenType.Vector3 => PlayScriptValueType.Vector3,
        TokenType.Vector4 => PlayScriptValueType.Vector4,
        _ => throw Unknown(),
    };

    /// <summary>
    /// The separators are written anew, so the spacing of the source text is lost.
    /// </summary>
    public string GetArguments()
    {
        var text = $"{X.PrettyPrint()}, {Y.PrettyPrint()}";
        if (Z is not null) text += $", {Z.PrettyPrint()}";
        return W is null ? text : $"{text}, {W.PrettyPrint()}";
    }

    public override string PrettyPrint()
    {
        EnsureStack();
        return $"{VectorType.Value}({GetArguments()})";
    }

    public override int GetIndex() => VectorType.StartIndex;

    public override bool GetIsConstant()
    {
        EnsureStack();
        // For a missing component the call gives null, and null != false is true. It therefore
        // doesn't stop a Vector2 from being constant.
        return X.GetIsConstant() && Y.GetIsConstant() && Z?.GetIsConstant() != false && W?.GetIsConstant() != false;
    }

    public override ASTNode Reduce()
    {
        EnsureStack();
        // Constant components don't need an environment, so null is enough. The new literal has
        // the empty token and loses the position in the source text.
        if (GetIsConstant()) return new SimpleLiteral(Evaluate(null));
        // Reached if at least one component isn't constant. The others are still simplified, in
        // place.
        X = X.Reduce();
        Y = Y.Reduce();
        Z = Z?.Reduce();
        W = W?.Reduce();
        return this;
    }

    public override string GetGraphwiz(Environment? environment, int indent) => GetGraphwiz(environment, indent, [X, Y, Z, W]);

    /// <summary>
    /// Creates the exception without throwing it, so that callers can use it in a throw expression.
    /// </summary>
    private UnknownOperatorException Unknown() => new(VectorType, nameof(VectorLiteral));
}
