/*
 * Compares curves and colour gradients with values worked out by hand. Each test builds its own
 * object, samples it with Evaluate and, for duplicate keys, also checks what AddKey returns. The
 * tests share no state, so their order doesn't matter.
 */
using System;
using Xunit;

namespace Engine.Tests;

public sealed class CurveTests
{
    /// <summary>
    /// The curve is 3t² - 2t³, so 0.25 gives 0.1875 - 0.03125 = 0.15625. PingPong runs backwards in
    /// odd repetitions: 7.25 becomes 0.75, which gives 0.84375.
    /// </summary>
    [Theory]
    [InlineData(CurveWrap.Hold, -0.25f, 0f)]
    [InlineData(CurveWrap.Hold, 0.25f, 0.15625f)]
    [InlineData(CurveWrap.Hold, 7f, 1f)]
    [InlineData(CurveWrap.Loop, -0.75f, 0.15625f)]
    [InlineData(CurveWrap.Loop, 7.25f, 0.15625f)]
    [InlineData(CurveWrap.PingPong, -0.25f, 0.15625f)]
    [InlineData(CurveWrap.PingPong, 7.25f, 0.84375f)]
    public void Curve_can_repeat_or_mirror_its_values_beyond_its_ends(CurveWrap wrap, float time, float value)
    {
        var curve = Curve.EaseInOut(0f, 0f, 1f, 1f);
        curve.wrapBefore = curve.wrapAfter = wrap;
        Assert.Equal(value, curve.Evaluate(time), 5);
    }

    [Fact]
    public void Curve_without_tangents_is_flat_at_each_key()
    {
        var curve = new Curve(new CurveKey(0f, 1f), new CurveKey(1f, 0f));
        foreach (var t in new[] { 0f, 0.2f, 0.5f, 0.9f, 1f })
            Assert.Equal(1f - 3f * t * t + 2f * t * t * t, curve.Evaluate(t), 5);
    }

    [Fact]
    public void Looping_curve_still_returns_exact_values_after_an_hour()
    {
        var flicker = new Curve(new CurveKey(0f, 0f), new CurveKey(0.125f, 1f), new CurveKey(0.25f, 0.2f),
            new CurveKey(0.75f, 0f)) { wrapAfter = CurveWrap.Loop };
        // 3600 s are exactly 4800 periods of 0.75 s, and multiples of 1/16 s are exact in a float
        // at this size, so the test's own times add no error.
        for (var time = 0f; time < 60f; time += 0.0625f)
            Assert.Equal(flicker.Evaluate(time), flicker.Evaluate(time + 3600f), 3);
    }

    [Fact]
    public void Curve_rejects_a_second_key_at_the_same_time()
    {
        // Keys are sorted by time, and the first of two at the same time stays, so 99 is dropped.
        var curve = new Curve(new CurveKey(1f, 10f), new CurveKey(0f, 0f), new CurveKey(1f, 99f));
        Assert.Equal(-1, curve.AddKey(new CurveKey(0f, 5f)));
        Assert.Equal(1, curve.AddKey(new CurveKey(0.5f, 3f)));
        Assert.Equal([0f, 3f, 10f], Array.ConvertAll(curve.Keys.ToArray(), static key => key.value));
        Assert.Equal(0f, new Curve().Evaluate(5f));
    }

    [Fact]
    public void Colour_gradient_is_constant_before_its_first_and_after_its_last_key()
    {
        // At 0.5, red is halfway between its keys at 0.25 and 0.75, and alpha halfway between 0
        // and 1.
        var gradient = new Gradient([new Gradient.ColorKey(new Color(4f, 0f, 0f), 0.75f),
            new Gradient.ColorKey(new Color(0f, 0f, 0f), 0.25f)], [new Gradient.AlphaKey(1f, 0f), new Gradient.AlphaKey(0f, 1f)]);
        Assert.Equal(new Color(0f, 0f, 0f, 1f), gradient.Evaluate(0f));
        Assert.Equal(new Color(2f, 0f, 0f, 0.5f), gradient.Evaluate(0.5f));
        Assert.Equal(new Color(4f, 0f, 0f, 0f), gradient.Evaluate(1f));
    }
}
