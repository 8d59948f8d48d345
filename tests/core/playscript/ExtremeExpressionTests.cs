/*
 * Feeds very long, deeply nested and random texts to the expression language and checks that the
 * outcome is a value or one of the accepted errors. The nesting tests build their text with Repeat
 * and run the process in OnStack, on a thread with a chosen stack size, because a real stack
 * overflow can't be caught in .NET and would end the whole test run. Things supplies the names yes
 * and count to those tests that pass it to AddPublicMembers.
 */
using System;
using System.Linq;
using System.Text;
using System.Threading;
using QuenbyCore.PlayScript;
using QuenbyCore.PlayScript.Parsing.Grammar;
using Xunit;
using Environment = QuenbyCore.PlayScript.Environment;

namespace QuenbyCore.Tests.PlayScript;

/// <summary>Any text must quickly result in a value or an error of the expression language.</summary>
public sealed class ExtremeExpressionTests
{
    // The middle part of each expression is enclosed in repetitions of the outer parts, about 10,000 characters in total.
    [Theory]
    [InlineData("1+", "1", "", 5000)]
    [InlineData("1-", "1", "", 0)]
    [InlineData("(", "1", ")", 1)]
    [InlineData("yes||", "false", "", 1)]
    [InlineData("yes&&(", "yes", ")", 1)]
    [InlineData("yes?1:(", "1", ")", 1)]
    [InlineData("yes?(", "1", "):2", 1)]
    [InlineData("yes?(", "1", "):1", 1)]
    [InlineData("1|(", "1", ")", 1)]
    [InlineData("1==(1|", "1", ")", null)]
    [InlineData("Max(1,", "1", ")", 1)]
    public void Expression_of_ten_thousand_characters_is_evaluated(string before, string middle, string after, int? value)
    {
        // For "1+" around "1" this gives (10,000 - 1) / 2 = 4999 repetitions, hence 5000 ones and
        // the sum 5000. With "1-" the expected 0 holds because operators group from the right,
        // 1-(1-(1-...)), and the number of ones is even; grouping from the left would give -4998.
        var repetitions = (10_000 - middle.Length) / (before.Length + after.Length);
        var process = new PlayScriptProcess { code = Repeat(before, repetitions) + middle + Repeat(after, repetitions) };
        process.Environment.AddCommon();
        process.Environment.AddPublicMembers(typeof(Things));
        // A stack of 16 MB must be enough for expressions of this length.
        OnStack(16, () =>
        {
            // Null stands for an expected error. Truth values are compared as 1 or 0, so that one
            // integer parameter serves both result types.
            if (value is null) Assert.NotEmpty(process.GetError());
            else
                Assert.Equal(value, process.Evaluate() is { Type: PlayScriptValueType.Bool } truth ? truth.BooleanValue
                    ? 1 : 0 : process.Evaluate().Int32Value);
        });
    }

    [Theory]
    [InlineData("(", ")")]
    [InlineData("1+", "")]
    [InlineData("-", "")]
    [InlineData("yes||", "")]
    [InlineData("Max(1,", ")")]
    [InlineData("Vector2(1,", ")")]
    public void Very_deeply_nested_expression_causes_no_stack_overflow(string before, string after)
    {
        // The environment isn't filled here, so the depth must be reported before Max or Vector2
        // is rejected as an unknown name.
        var process = new PlayScriptProcess { code = Repeat(before, 100_000) + "1" + Repeat(after, 100_000) };
        OnStack(1, () => Assert.True(Assert.Throws<ExpressionTooDeepException>(process.Compile).Index > 0));
        Assert.Equal("Expression is nested too deeply", process.GetError());
    }

    [Fact]
    public void Expression_with_a_thousand_nested_parentheses_is_evaluated()
    {
        var process = new PlayScriptProcess { code = Repeat("(", 1000) + "1" + Repeat(")", 1000) };
        OnStack(1.5, () => Assert.Equal(1, process.Evaluate().Int32Value));
    }

    [Theory]
    [InlineData("Abs(", ")")]
    [InlineData("Vector2(", ", 1)")]
    public void Deeply_nested_expression_is_rejected_if_the_stack_is_too_small(string before, string after)
    {
        var process = new PlayScriptProcess { code = Repeat(before, 20_000) + "count" + Repeat(after, 20_000) };
        process.Environment.AddCommon();
        process.Environment.AddPublicMembers(typeof(Things));
        // Compiling first with plenty of stack gives the three calls below a finished tree, so
        // that they have to notice the small stack themselves.
        OnStack(256, process.Compile);
        OnStack(0.5, () =>
        {
            Assert.Throws<ExpressionTooDeepException>(() => process.Evaluate());
            Assert.Throws<ExpressionTooDeepException>(() => process.AST.PrettyPrint());
            Assert.Throws<ExpressionTooDeepException>(process.AST.Reduce);
        });
    }

    [Fact]
    public void Random_expression_never_causes_an_unexpected_exception()
    {
        string[] pieces =
        [
            "1", "2.5", "0", "true", "false", "yes", "count", "nobody", "Vector2(", "Vector3(", "Max(", "Abs", ".", ",", "(", "(", ")", ")",
            ")", "+", "-", "*", "/", "//", "%",
            "<", "<=", "<<", "==", "!=", "!", "&", "&&", "|", "||", "^", "?", ":", " ", "=", "#", "é", "٣", "\0", "\ud800",
        ];
        // The fixed seed produces the same texts again, which makes a failure repeatable.
        var random = new Random(7);
        var names = new Environment();
        names.AddCommon();
        names.AddPublicMembers(typeof(Things));
        int values = 0, errors = 0;
        for (var round = 0; round < 30_000; round++)
        {
            var code = new StringBuilder();
            // The upper bound of Next is exclusive, so a text consists of 1 to 8 pieces.
            for (var i = random.Next(1, 9); i > 0; i--) code.Append(pieces[random.Next(pieces.Length)]);
            var process = new PlayScriptProcess { code = code.ToString() };
            try
            {
                // The tree is requested inside the try, so syntax errors are counted too. An
                // exception that the filter doesn't accept, such as a NullReferenceException,
                // leaves the loop and fails the test.
                process.AST.Evaluate(names);
                values++;
            }
            catch (Exception error) when (error.GetType().Namespace!.StartsWith("QuenbyCore.PlayScript", StringComparison.Ordinal)
                || error is FormatException)
            {
                errors++;
            }
        }

        // Without these minimums the test could pass even if nearly all texts failed in the
        // parser.
        Assert.True(values > 500 && errors > 500, $"{values} values, {errors} errors");
    }

    private static string Repeat(string text, int times) => string.Concat(Enumerable.Repeat(text, times));

    private static void OnStack(double megabytes, Action work)
    {
        // An unhandled exception on a thread would end the process, so it is recorded there and
        // checked here after Join. As a background thread, work that hangs can't keep the test
        // process alive after the timeout.
        Exception? failure = null;
        var thread = new Thread(() => failure = Record.Exception(work), (int)(megabytes * 1024 * 1024)) { IsBackground = true };
        thread.Start();
        Assert.True(thread.Join(TimeSpan.FromSeconds(30)), "The expression takes too long.");
        Assert.Null(failure);
    }

    private static class Things
    {
        public const bool yes = true;
        public static int count => 7;
    }
}
