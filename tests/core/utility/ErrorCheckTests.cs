/*
 * Exercises the chained checks that gather error messages in a StringBuilder. A chain may start
 * from null, because the checks are extension methods, and each one hands the builder on to the
 * next. Valid input leaves it null, so callers can test for null to learn whether anything went
 * wrong, while failures add lines in the order of the calls.
 */
using System.Text;
using Engine;
using QuenbyCore.Utility;
using Vimbrel.Tests.Kit;
using Xunit;

namespace QuenbyCore.Tests.Utility;

public sealed class ErrorCheckTests
{
    /// <summary>
    /// Borderline values that must pass: infinity counts as positive, zero satisfies the second
    /// number check, and a null list has no missing entry.
    /// </summary>
    [Fact]
    public void Checking_valid_values_produces_no_error_message() => Assert.Null(((StringBuilder?)null)
        .AddToBuilderNotNull("x").AddToBuilderNotNullOrEmpty("x", "Name").AddToBuilderPositive(float.PositiveInfinity, "Speed")
        .AddToBuilderPositiveOrZero(0f, "Speed")
        .AddToBuilderHasEntry(["a"], "List").AddToBuilderNoMissingEntry<string>(null, "List")
        .AddToBuilderTypeAssignableFrom(typeof(Component), typeof(Transform))
        .AddToBuilderUnique([1, 2], number => number).AddToBuilder(new ExtendedCurve()));

    [Fact]
    public void Each_invalid_value_adds_one_line_to_the_error_message()
    {
        using var game = new SteppedGame();
        var gone = new SceneObject("Gone");
        // The variable still holds a reference after this, yet the check must report the destroyed
        // object as missing.
        gone.Destroy();
        // Blank text counts as empty, and a list holding only null as having no entry. Two nulls
        // in one list give a single line, whereas the uniqueness check writes one line per group
        // of equal lengths. The curve fails because it ends at 0.9 and its setting stretches
        // values, not time.
        var messages = ((StringBuilder?)null)
            .AddToBuilderNotNull(gone)
            .AddToBuilderNotNullOrEmpty("  ", "Name")
            .AddToBuilderPositive(0f, "Speed")
            .AddToBuilderPositiveOrZero(-1, "Count")
            .AddToBuilderEnum((Clock)9)
            .AddToBuilderHasEntry(new string?[] { null }, "List")
            .AddToBuilderNoMissingEntry(new string?[] { null, "a", null }, "List")
            .AddToBuilderTypeAssignableFrom(typeof(Transform), typeof(Component))
            .AddToBuilderUnique(["one", "two", "six", "four", "nine"], word => word.Length)
            .AddToBuilder(new ExtendedCurve(Curve.Linear(0f, 0f, 0.9f, 1f), ExtendedCurve.AnimationCurveSettings.StretchValue));
        Assert.Equal(
            """
            Missing SceneObject
            Name must be not empty
            Speed must be positve
            Count must be positve
            Invalid Clock
            List must have at least one entry
            One or more entries of List is null
            Transform is not assignable from Component
            one, two, six has property 3
            four, nine has property 4
            Keyframes must cover time from zero to one without time stretching.
            """,
            messages!.ToString());
        // An empty builder must be treated like null: there must be no line break in front of the first message.
        Assert.Equal("Missing Type\nMissing Type", new StringBuilder().AddToBuilderTypeAssignableFrom(null, null)!.ToString(),
            ignoreLineEndingDifferences: true);
    }
}
