/*
 * Verifies the easing formulas, their limits and the curve type that rescales hand-drawn keys. The
 * first test compares every listed type against a table of numbers, and the next two look at what
 * happens outside the normal input: times beyond 1, overshooting formulas and an undefined type.
 * The last one feeds ExtendedCurve with curves of various shapes and checks how their times and
 * values are mapped. A changed formula or clamping rule therefore shows up as a wrong number here.
 */
using Engine;
using QuenbyCore.Utility;
using Vimbrel.Tests.Kit;
using Xunit;

namespace QuenbyCore.Tests.Utility;

public sealed class InterpolateTests
{
    /// <summary>Compares each curve at 0.25, 0.5 and 0.75 with values calculated from its formula in double precision.</summary>
    [Theory]
    [InlineData(Interpolation.Linear, 0.25, 0.5, 0.75)]
    [InlineData(Interpolation.Logistic, 0.04742587317756678, 0.5, 0.9525741268224333)]
    [InlineData(Interpolation.SineEaseIn, 0.07612046748871326, 0.2928932188134524, 0.6173165676349102)]
    [InlineData(Interpolation.SineEaseOut, 0.3826834323650898, 0.7071067811865475, 0.9238795325112867)]
    [InlineData(Interpolation.SineEaseInOut, 0.1464466094067262, 0.5, 0.8535533905932737)]
    [InlineData(Interpolation.QuadraticEaseIn, 0.0625, 0.25, 0.5625)]
    [InlineData(Interpolation.QuadraticEaseOut, 0.4375, 0.75, 0.9375)]
    [InlineData(Interpolation.QuadraticEaseInOut, 0.125, 0.5, 0.875)]
    [InlineData(Interpolation.CubicEaseIn, 0.015625, 0.125, 0.421875)]
    [InlineData(Interpolation.CubicEaseOut, 0.578125, 0.875, 0.984375)]
    [InlineData(Interpolation.CubicEaseInOut, 0.0625, 0.5, 0.9375)]
    [InlineData(Interpolation.QuarticEaseIn, 0.00390625, 0.0625, 0.31640625)]
    [InlineData(Interpolation.QuarticEaseOut, 0.68359375, 0.9375, 0.99609375)]
    [InlineData(Interpolation.QuarticEaseInOut, 0.03125, 0.5, 0.96875)]
    [InlineData(Interpolation.QuinticEaseIn, 0.0009765625, 0.03125, 0.2373046875)]
    [InlineData(Interpolation.QuinticEaseOut, 0.7626953125, 0.96875, 0.9990234375)]
    [InlineData(Interpolation.QuinticEaseInOut, 0.015625, 0.5, 0.984375)]
    [InlineData(Interpolation.ExpoEaseIn, 0.005524271728019903, 0.03125, 0.1767766952966369)]
    [InlineData(Interpolation.ExpoEaseOut, 0.8232233047033631, 0.96875, 0.9944757282719801)]
    [InlineData(Interpolation.ExpoEaseInOut, 0.015625, 0.5, 0.984375)]
    [InlineData(Interpolation.CircularEaseIn, 0.03175416344814647, 0.1339745962155614, 0.3385621722338523)]
    [InlineData(Interpolation.CircularEaseOut, 0.6614378277661477, 0.8660254037844386, 0.9682458365518535)]
    [InlineData(Interpolation.CircularEaseInOut, 0.0669872981077807, 0.5, 0.9330127018922193)]
    [InlineData(Interpolation.BackEaseIn, -0.0641365625, -0.0876975, 0.1825903125)]
    [InlineData(Interpolation.BackEaseOut, 0.8174096875, 1.0876975, 1.0641365625)]
    [InlineData(Interpolation.BackEaseInOut, -0.04384875, 0.5, 1.04384875)]
    [InlineData(Interpolation.ElasticEaseIn, -0.005524271728019903, -0.015625, 0.08838834764831845)]
    [InlineData(Interpolation.ElasticEaseOut, 0.9116116523516816, 1.015625, 1.0055242717280199)]
    [InlineData(Interpolation.ElasticEaseInOut, -0.0078125, 0.5, 1.0078125)]
    [InlineData(Interpolation.BounceEaseIn, 0.02734375, 0.234375, 0.52734375)]
    [InlineData(Interpolation.BounceEaseOut, 0.47265625, 0.765625, 0.97265625)]
    [InlineData(Interpolation.BounceEaseInOut, 0.1171875, 0.5, 0.8828125)]
    public void Each_interpolation_type_returns_the_correct_values(Interpolation curve, double quarter, double half, double threeQuarters)
    {
        // Get returns a float that is widened to double for the comparison, so the tolerance has
        // to leave room for single precision.
        Assert.Equal(quarter, Interpolate.Get(0.25f, curve), 5e-6);
        Assert.Equal(half, Interpolate.Get(0.5f, curve), 5e-6);
        Assert.Equal(threeQuarters, Interpolate.Get(0.75f, curve), 5e-6);
        // The start is checked loosely because 2^(10(t - 1)), which matches the ExpoEaseIn row, is
        // still 2^-10, about 0.00098, at t = 0.
        Assert.Equal(0.0, Interpolate.Get(0f, curve), 1e-3);
        // The end is checked tightly. A formula that only approaches 1, such as 1 - 2^-10 for
        // ExpoEaseOut, would fail, so the end point has to be met.
        Assert.Equal(1.0, Interpolate.Get(1f, curve), 1e-6);
    }

    [Fact]
    public void Interpolated_value_stays_within_its_range_unless_overshooting_is_allowed()
    {
        // The time is limited to 1 by default. With Range.Any the square of 1.5 comes through as
        // 2.25.
        Assert.Equal(1f, Interpolate.Get(1.5f, Interpolation.QuadraticEaseIn));
        Assert.Equal(2.25f, Interpolate.Get(1.5f, Interpolation.QuadraticEaseIn, Interpolate.Range.Any));
        // BackEaseIn is about -0.088 at 0.5. The number overload limits that to 0 and returns the
        // start value 3, while the vector overload below lets the undershoot through.
        Assert.Equal(3f, Interpolate.Get(3f, 5f, 0.5f, Interpolation.BackEaseIn));
        Assert.Equal(-0.0876975f, Interpolate.Get(Vector3.Zero, Vector3.One, 0.5f, Interpolation.BackEaseIn).y, 1e-6f);
    }

    [Fact]
    public void Unknown_interpolation_type_is_treated_as_linear_and_logged()
    {
        using var game = new SteppedGame();
        // 32 is not a known type, so the time itself comes back, and the log must hold exactly one
        // message.
        Assert.Equal(0.3f, Interpolate.Get(0.3f, (Interpolation)32));
        Assert.Equal("Interpolation: 32 is unhandled. Defaulting to linear.", Assert.Single(game.Log).Message);
    }

    [Fact]
    public void Times_and_values_of_a_curve_are_scaled_to_the_range_from_zero_to_one()
    {
        var rise = new ExtendedCurve(Curve.Linear(2f, 10f, 4f, 20f));
        // 0.5 is mapped to time 3, where the curve is 15, and (15 - 10) / (20 - 10) = 0.5.
        Assert.Equal(0.5f, rise.Get(0.5f), 1e-5f);
        var fall = new ExtendedCurve(Curve.Linear(0f, 1f, 1f, 0f));
        // A falling curve is turned round, since its first value maps to 0 and its last to 1:
        // (0.25 - 1) / (0 - 1) = 0.75.
        Assert.Equal(0.75f, fall.Get(0.75f), 1e-5f);
        // First and last value are equal here, so they cannot define the scale. The peak of 5
        // becomes 1 instead.
        var hill = new ExtendedCurve(new Curve(new CurveKey(0f, 0f), new CurveKey(0.5f, 5f), new CurveKey(1f, 0f)));
        Assert.Equal(1f, hill.Get(0.5f), 1e-5f);
        Assert.Equal(1f, new ExtendedCurve(Curve.Constant(5f)).Get(0.3f));
        // The exact results are 2.5 and 3.5, and halves go to the even integer.
        Assert.Equal((2, 4), (new ExtendedCurve().Get(0, 10, 0.25f), new ExtendedCurve().Get(0, 14, 0.25f)));
        // An empty curve is given usable keys, the second with the value 1.
        Assert.Equal(0.5f, new ExtendedCurve(new Curve()).KeyFrames[1].value - 0.5f);
    }
}
