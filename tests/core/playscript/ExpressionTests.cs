/*
 * Runs expressions through the steps of the language: Tokenizer.GetTokens, AST.Parse, Reduce,
 * GetType and Evaluate. Compile covers the steps up to the type check, so errors are expected from
 * there without evaluation. The shared environment Names holds the common functions and the
 * members of Things, and the tests only read it. The tables also serve as the description of
 * operator rules, so a change of grammar shows up as changed rows.
 */
using System;
using System.Globalization;
using Engine;
using QuenbyCore.PlayScript;
using QuenbyCore.PlayScript.Parsing;
using QuenbyCore.PlayScript.Parsing.Grammar;
using Xunit;
using Environment = QuenbyCore.PlayScript.Environment;

namespace QuenbyCore.Tests.PlayScript;

/// <summary>Checks the expression language with tables of expressions and their types, values or errors.</summary>
public sealed class ExpressionTests
{
    /// <summary>
    /// Created once for the class and shared by all rows.
    /// </summary>
    private static readonly Environment Names = MakeNames();

    /// <summary>
    /// Operators of equal rank group from the right: 8 - 4 - 2 is 8 - (4 - 2) = 6, 1 - 2 + 3 is 1 -
    /// (2 + 3) = -4, and 2 * 3 % 4 is 2 * (3 % 4) = 6. The operator / gives Float even for two
    /// Ints, while // cuts towards zero. Integer division by zero gives 0, and a remainder by zero
    /// gives the left operand. A member call binds tighter than the sign, so -1.Abs is -(1.Abs).
    /// </summary>
    [Theory]
    [InlineData("7 / 2", PlayScriptValueType.Float, "3.5")]
    [InlineData("7 // 2", PlayScriptValueType.Int, "3")]
    [InlineData("-7 // 2", PlayScriptValueType.Int, "-3")]
    [InlineData("7.9 // 2", PlayScriptValueType.Int, "3")]
    [InlineData("-7 % 2", PlayScriptValueType.Int, "-1")]
    [InlineData("7.5 % 2", PlayScriptValueType.Float, "1.5")]
    [InlineData("5 // 0", PlayScriptValueType.Int, "0")]
    [InlineData("5 % 0", PlayScriptValueType.Int, "5")]
    [InlineData("(-2147483647 - 1) // -1", PlayScriptValueType.Int, "-2147483648")]
    [InlineData("(-2147483647 - 1) % -1", PlayScriptValueType.Int, "0")]
    [InlineData("2147483647 + 1", PlayScriptValueType.Int, "-2147483648")]
    [InlineData("1 + 2.5", PlayScriptValueType.Float, "3.5")]
    [InlineData("1 + 2 * 3", PlayScriptValueType.Int, "7")]
    [InlineData("8 - 4 - 2", PlayScriptValueType.Int, "6")]
    [InlineData("1 - 2 + 3", PlayScriptValueType.Int, "-4")]
    [InlineData("8 / 4 / 2", PlayScriptValueType.Float, "4")]
    [InlineData("2 * 3 % 4", PlayScriptValueType.Int, "6")]
    [InlineData("--1", PlayScriptValueType.Int, "1")]
    [InlineData("1 | 2 & 3", PlayScriptValueType.Int, "3")]
    [InlineData("6 ^ 3", PlayScriptValueType.Int, "5")]
    [InlineData("1 == 1.0", PlayScriptValueType.Bool, "true")]
    [InlineData("1 < 2 == true", PlayScriptValueType.Bool, "true")]
    [InlineData("2 >= 3", PlayScriptValueType.Bool, "false")]
    [InlineData("Vector3(1, 2, 3) == Vector3(1, 2, 3.000001)", PlayScriptValueType.Bool, "true")]
    [InlineData("Vector3(1, 2, 3) != Vector3(1, 2, 3.0001)", PlayScriptValueType.Bool, "true")]
    [InlineData("Vector2(1, 2.5)", PlayScriptValueType.Vector2, "(1.00, 2.50)")]
    [InlineData("2 * Vector4(1, 2, 3, 4)", PlayScriptValueType.Vector4, "(2.00, 4.00, 6.00, 8.00)")]
    [InlineData("place * 0.5 + Vector3(1, 0, 0)", PlayScriptValueType.Vector3, "(1.50, 1.00, 1.50)")]
    [InlineData("yes && !no", PlayScriptValueType.Bool, "true")]
    [InlineData("true || nobody()", PlayScriptValueType.Bool, "true")]
    [InlineData("nobody && false", PlayScriptValueType.Bool, "false")]
    [InlineData("nobody ? 2 : 2", PlayScriptValueType.Int, "2")]
    [InlineData("(true ? 1 : nobody) == 1", PlayScriptValueType.Bool, "true")]
    [InlineData("(nobody ? 3 : 3) & 2", PlayScriptValueType.Int, "2")]
    [InlineData("yes ? 1 : 2.5", PlayScriptValueType.Float, "1")]
    [InlineData("no ? 1 : (yes ? 2 : 3)", PlayScriptValueType.Int, "2")]
    [InlineData("-1.Abs", PlayScriptValueType.Float, "-1")]
    [InlineData("(-1).Abs", PlayScriptValueType.Float, "1")]
    [InlineData("Max(2, 1)", PlayScriptValueType.Int, "2")]
    [InlineData("Max(2, 1.5)", PlayScriptValueType.Float, "2")]
    [InlineData("Clamp(count, 0, 3) + Max(Min(1, 2), Sign(-5))", PlayScriptValueType.Float, "4")]
    [InlineData("PI()", PlayScriptValueType.Float, "3.1415927")]
    public void Expression_is_evaluated_to_the_correct_type_and_value(string code, PlayScriptValueType type, string value)
    {
        var tree = AST.Parse(Tokenizer.GetTokens(code));
        // Simplification must change neither type nor value. Expressions with the unknown name "nobody" are excluded, because they only
        // become valid when simplification removes it.
        if (!code.Contains("nobody", StringComparison.Ordinal)) Assert.Equal((type, value), (tree.GetType(Names), Show(tree)));
        // Changes the tree in place, so the comparison with the unreduced tree had to be made
        // before. Here "nobody && false" becomes false and the unknown name disappears.
        tree.Reduce();
        Assert.Equal((type, value), (tree.GetType(Names), Show(tree)));
    }

    /// <summary>
    /// Positions count characters from 0. Comparisons can't be chained, so in "1 &lt; 2 &lt; 3" the
    /// second operator at 6 is left over. In "1 == 1 != false" the right part is grouped first, so
    /// the error is at the != at 7. Some messages contain full type names, and renaming or moving
    /// those grammar classes changes these rows.
    /// </summary>
    [Theory]
    [InlineData("", -1, "Unexpected end of stream. Expected token-type 'Identifier'")]
    [InlineData("1 + ", -1, "Unexpected end of stream. Expected token-type 'Identifier'")]
    [InlineData("f(", -1, "Unexpected end of stream. Expected token-type 'CloseParenthesis'")]
    [InlineData("1 #", 2, "Expected digit or identifier-start got #")]
    [InlineData("x = 1", 3, "Expected = got  ")]
    [InlineData("x =", 3, "Unexpected end of input. Expected =")]
    [InlineData("1 2", 2, "Expected end of stream. Got token-type: 'IntLiteral'")]
    [InlineData("(1))", 3, "Expected end of stream. Got token-type: 'CloseParenthesis'")]
    [InlineData("1 < 2 < 3", 6, "Expected end of stream. Got token-type: 'LessThan'")]
    [InlineData("1 << 2", 2, "Expected end of stream. Got token-type: 'BitshiftLeft'")]
    [InlineData("yes ? no ? 1 : 2 : 3", 9, "Expected token-type 'ElseTernaryOperator' got 'ThenTernaryOperator'")]
    [InlineData("f(1,)", 4, "Expected token-type 'Identifier' got 'CloseParenthesis'")]
    [InlineData("Vector3(1, 2)", 12, "Expected token-type 'Comma' got 'CloseParenthesis'")]
    [InlineData("count.f(1)", 7, "Expected end of stream. Got token-type: 'OpenParenthesis'")]
    [InlineData("1 + true", -1, "Can not apply operator '+' to operands 'Int' and 'Bool'")]
    [InlineData("!1", -1, "Can not apply operator '!' to operand 'Int'")]
    [InlineData("yes && 1", -1, "Cannot convert type 'Int' to 'Bool'")]
    [InlineData("Vector2(true, 1)", -1, "Cannot convert type 'Bool' to 'Float'")]
    [InlineData("count == (1 & true)", 12,
        "Invalid type for right operand on QuenbyCore.PlayScript.Parsing.Grammar.BitwiseAndExpression. Got 'Bool' expected 'Int'")]
    [InlineData("1 == 1 != false", 7,
        "Invalid type for right operand on QuenbyCore.PlayScript.Parsing.Grammar.EqualityExpression. Got 'Bool' expected 'Int'")]
    [InlineData("1 + -yes", 4,
        "Invalid type for factor on QuenbyCore.PlayScript.Parsing.Grammar.SignedFactor. Got 'Bool' expected 'scalar or vector'")]
    [InlineData("yes ? place : 1", 0,
        "Invalid type for else-expression on QuenbyCore.PlayScript.Parsing.Grammar.Expression. Got 'Int' expected 'Vector3'")]
    [InlineData("1 / place", 2,
        "Invalid type for right operand on QuenbyCore.PlayScript.Parsing.Grammar.ArithmeticTerm. Got 'Vector3' expected 'scalar'")]
    [InlineData("nobody + 1", -1, "Environment does not contain identifier 'nobody'")]
    [InlineData("Abs(yes)", -1, "Missing overload for Abs(Bool)")]
    [InlineData("PI(1)", -1, "Missing overload for PI(Int)")]
    public void Error_in_an_expression_is_reported_with_its_position(string code, int position, string message)
    {
        // ThrowsAny also accepts derived exceptions, as the rows end in several different types.
        var error = Assert.ThrowsAny<Exception>(() => Compile(code));
        Assert.Equal(message, error.Message);
        // Each exception type names its position differently. Types without a case here count as
        // -1, the value that their rows give.
        Assert.Equal(position, error switch
        {
            TokenizerException tokenizer => tokenizer.Index,
            TokenException token => token.StartIndex,
            ExpectedEndOfStreamException left => left.StartIndex,
            UnexpectedTypeException type => type.Index,
            _ => -1,
        });
    }

    [Fact]
    public void Decimal_point_is_accepted_even_if_the_system_language_uses_decimal_commas()
    {
        var before = CultureInfo.CurrentCulture;
        // German uses the point to group digits, so a number parser that follows the current
        // culture would read 2.5 as 25.
        CultureInfo.CurrentCulture = CultureInfo.GetCultureInfo("de-DE");
        try
        {
            // A constant needs no names, so it can be evaluated without an environment.
            Assert.Equal(2.5f, Compile("2.5").Evaluate(null).SingleValue);
        }
        finally
        {
            // Restored even after a failure, because later tests on this thread would otherwise
            // run with the German culture.
            CultureInfo.CurrentCulture = before;
        }

        // One more than the largest int. A literal of this size is refused, whereas the sum
        // 2147483647 + 1 wraps around. The tables therefore write the smallest int as -2147483647
        // - 1.
        Assert.Throws<OverflowException>(() => Compile("2147483648"));
    }

    /// <summary>
    /// The rows also show the limits: "yes || false" stays as it is, and parentheses stay around a
    /// name but not around a computed constant. An invocation without arguments is printed without
    /// its parentheses.
    /// </summary>
    [Theory]
    [InlineData("(1 + 2)", "3")]
    [InlineData("yes && true", "yes")]
    [InlineData("true && yes", "yes")]
    [InlineData("yes || false", "yes || false")]
    [InlineData("(count) + 2*3", "(count) + 6")]
    [InlineData("Max(1 + 1, count()).Abs", "Max(2, count).Abs")]
    public void Simplifying_an_expression_evaluates_its_constant_parts(string code, string reduced) =>
        Assert.Equal(reduced, Compile(code).PrettyPrint());

    [Fact]
    public void Expression_tree_is_exported_as_a_graph()
    {
        var lines = Compile("count + 1").GetGraphwiz(Names).Split('\n');
        // The five lines are a header, the root, one edge to each of the two operands, and the
        // closing brace without a line break after it.
        Assert.Equal(5, lines.Length);
        // Compared only up to the hash, whose value isn't fixed here. The value 8 is count() + 1 =
        // 7 + 1, which the export can only know through Names.
        Assert.StartsWith("\"ArithmeticExpression [Plus]\\nValue: 8 [Int]\\nCode: count + 1\\nHash: ", lines[1], StringComparison.Ordinal);
        Assert.Contains("\" -> \"FunctionInvocation [count()]\\nValue: 7 [Int]", lines[2], StringComparison.Ordinal);
        Assert.Contains("\" -> \"SimpleLiteral\\nValue: 1 [Int]", lines[3], StringComparison.Ordinal);
        Assert.Equal("}", lines[4]);
    }

    /// <summary>
    /// Reduces before checking types, so a part with an unknown name that simplification removes
    /// causes no error.
    /// </summary>
    private static AST Compile(string code)
    {
        var tree = AST.Parse(Tokenizer.GetTokens(code));
        tree.Reduce();
        tree.GetType(Names);
        return tree;
    }

    /// <summary>
    /// Float values are formatted here with the invariant culture, which gives for example
    /// 3.1415927 in full. For the other types the pattern doesn't match, and the tree is evaluated
    /// again for its own text form.
    /// </summary>
    private static string Show(AST tree) => tree.Evaluate(Names) is { Type: PlayScriptValueType.Float } value
        ? value.SingleValue.ToString(CultureInfo.InvariantCulture)
        : tree.Evaluate(Names).ToValueString();

    private static Environment MakeNames()
    {
        var names = new Environment();
        names.AddCommon();
        // Passes the type, as a static class has no instance to register.
        names.AddPublicMembers(typeof(Things));
        return names;
    }

    /// <summary>
    /// Offers a constant, a static field, a property and a method. Expressions can use each of them
    /// by its bare name, such as count for count().
    /// </summary>
    private static class Things
    {
        public const bool yes = true;
        public static readonly Vector3 place = new(1f, 2f, 3f);
        public static bool no => false;
        public static int count() => 7;
    }
}
