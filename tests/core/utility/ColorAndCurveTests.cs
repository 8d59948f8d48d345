/*
 * Checks colour parsing, formatting, conversion and blending, then the curves made from audio
 * samples and their clean-up. Colours that went through arithmetic are mostly compared by the
 * length of their four-component difference, so opacity counts as much as the other channels. The
 * curve tests use short hand-made inputs whose expected keys can be worked out on paper.
 */
using System;
using System.Linq;
using Engine;
using QuenbyCore.Utility;
using Xunit;

namespace QuenbyCore.Tests.Utility;

public sealed class ColorAndCurveTests
{
    [Theory]
    [InlineData("#ff8000", true)]
    [InlineData("FF8000ff", true)]
    [InlineData("  #  ff8000", true)]
    [InlineData("#ff800", false)]
    [InlineData("#ff8000f", false)]
    [InlineData("ff8000 ", false)]
    [InlineData(" red", false)]
    [InlineData(null, false)]
    public void Hexadecimal_text_is_parsed_as_a_colour(string? text, bool readable)
    {
        // Blanks are allowed before and after the #, but not at the end or before a name. Five or
        // seven digits are refused.
        Assert.Equal(readable, ColorUtility.TryParse(text, out var color));
        if (readable) Assert.True(color == new Color(1f, 128f / 255f, 0f));
    }

    [Fact]
    public void Colour_is_formatted_as_hexadecimal_text()
    {
        // 0.5 × 255 = 127.5 is rounded up to 128, which is 80 in hexadecimal. The argument decides
        // whether the opacity digits are appended.
        Assert.Equal("#ff8000", new Color(1f, 0.5f, 0f).ToHexValue(false));
        Assert.Equal("#000a0010", ((Color)new Color32(0, 10, 0, 16)).ToHexValue(true));
        Assert.True(ColorUtility.TryParse("GREY", out var grey) && grey == Color.Gray);
    }

    [Theory]
    [InlineData(ColorSpace.Hsva)]
    [InlineData(ColorSpace.Hsla)]
    [InlineData(ColorSpace.Rgba)]
    public void Colour_converted_to_any_colour_space_and_back_is_unchanged(ColorSpace space)
    {
        // Gray has no saturation and therefore no hue of its own, and one colour is partly
        // transparent, so both cases must survive the round trip.
        foreach (var color in new[]
        {
            Color.Red, Color.Magenta, Color.Gray, new Color(0.1f, 0.7f, 0.4f, 0.3f), new Color(0.9f, 0.2f, 0.6f),
            new Color(0.2f, 0.1f, 0.8f)
        })
        {
            var back = ColorUtility.ColorSpaceToColor(space, ColorUtility.ColorToColorSpace(space, color));
            Assert.True(((Vector4)(color - back)).Length < 1e-5f, $"{back} is not {color}");
        }
    }

    [Fact]
    public void Hue_is_interpolated_in_the_shorter_direction()
    {
        var pink = ColorUtility.HslToColor(new Vector3(350f, 1f, 0.5f));
        var orange = ColorUtility.HslToColor(new Vector3(10f, 1f, 0.5f));
        // From 350 to 10 degrees the short way passes through 0, which is red. Plain averaging
        // would give 180, which is cyan.
        var middle = ColorUtility.Lerp(ColorSpace.Hsla, pink, orange, 0.5f);
        Assert.True(((Vector4)(middle - Color.Red)).Length < 1e-3f, $"{middle}");
        // Black and white differ by 1 in three of four components, and the expected distance is
        // √(3/4), not √3.
        Assert.Equal(MathF.Sqrt(3f) / 2f, ColorUtility.Distance(ColorSpace.Rgba, Color.Black, Color.White), 1e-5f);
    }

    [Theory]
    [InlineData(ColorSpace.Rgba)]
    [InlineData(ColorSpace.Hsla)]
    public void Smoothed_colour_reaches_the_target_colour_and_opacity(ColorSpace space)
    {
        Color color = Color.Red, target = new(0f, 0.5f, 0.2f, 0f);
        var velocity = Vector2.Zero;
        // The velocity must be carried from step to step. 200 steps of 1/60 s are about 3.3 s, far
        // more than the smoothing time of 0.2 s.
        for (var i = 0; i < 200; i++) color = ColorUtility.SmoothDamp(space, color, target, ref velocity, 0.2f, 100f, 1f / 60f);
        Assert.True(((Vector4)(color - target)).Length < 1e-2f, $"{color}");
    }

    [Fact]
    public void Curve_generated_from_a_sound_follows_its_loudness()
    {
        // Two seconds of sound: the first one is loud, the second one silent.
        var samples = Enumerable.Range(0, 2000).Select(i => i < 1000 ? (i % 2 == 0 ? 0.5f : -0.5f) : 0f).ToArray();
        var curve = SignalProcessing.GenerateCurve(new AudioClip("beat", samples, 1, 1000), 10, 50, normalize: true, 1f);
        // 21 keys fit ten per second over two seconds plus the closing one. Normalising lifts the
        // loudness of 0.5 to 1.
        Assert.Equal((21, 1f, 0f), (curve.KeyCount, curve.Evaluate(0.5f), curve.Evaluate(1.5f)));
        // Pure silence has no peak to normalise by, and still yields a curve with two keys.
        Assert.Equal(2, SignalProcessing.GenerateCurve(new AudioClip("tick", new float[500], 1, 1000), 10, 50, true, 1f).KeyCount);
    }

    [Fact]
    public void Simplified_curve_keeps_its_peaks()
    {
        static Curve Of(params float[] values) => new([.. values.Select((value, time) => new CurveKey(time, value))]);
        static float[] Values(Curve curve) => [.. curve.Keys.ToArray().Select(key => key.value)];
        // The key of value 1 goes because it lies on the line from 0 to 2. The 2 next to the peak
        // stays.
        Assert.Equal([0f, 2f, 3f, 2f], Values(SignalProcessing.SimplifyCurve(Of(0f, 1f, 2f, 3f, 2f))));
        // Values under 0.1 become 0, and the middle one of the three leading zeros is dropped.
        Assert.Equal([0f, 0f, 0.5f, 0f, 0f], Values(SignalProcessing.LowerThresholdTrimCurve(Of(0f, 0.05f, 0.04f, 0.5f, 0.05f, 0f), 0.1f)));
        // The bump of 0.3 exceeds 0.1 but rises only 0.1 above the dip of 0.2, less than the 0.15
        // asked for.
        var peak = Assert.Single(SignalProcessing.GeneratePeaks(Of(0f, 0.5f, 0.2f, 0.3f, 0.25f, 0f), 0.1f, 0.15f));
        Assert.Equal((1f, 0.5f), (peak.time, peak.value));
        Assert.Empty(SignalProcessing.GeneratePeaks(Of(0f, 0.5f, 0.2f), 0.6f, 0.15f));
    }
}
