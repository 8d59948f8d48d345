using System;

namespace Vimbrel.Content;

/// <summary>A second-order audio filter with its state.</summary>
internal struct Filter
{
    private readonly float b0, b1, b2, a1, a2;
    private float z1, z2;

    private Filter(double b0, double b1, double b2, double a0, double a1, double a2) =>
        (this.b0, this.b1, this.b2, this.a1, this.a2) = ((float)(b0 / a0), (float)(b1 / a0), (float)(b2 / a0), (float)(a1 / a0),
            (float)(a2 / a0));

    public static Filter LowPass(double frequency, double quality = 0.707)
    {
        var (cos, alpha) = Angle(frequency, quality);
        return new Filter((1 - cos) / 2, 1 - cos, (1 - cos) / 2, 1 + alpha, -2 * cos, 1 - alpha);
    }

    public static Filter HighPass(double frequency, double quality = 0.707)
    {
        var (cos, alpha) = Angle(frequency, quality);
        return new Filter((1 + cos) / 2, -(1 + cos), (1 + cos) / 2, 1 + alpha, -2 * cos, 1 - alpha);
    }

    /// <summary>Creates a band-pass filter that leaves the volume of its centre frequency unchanged.</summary>
    public static Filter BandPass(double frequency, double quality)
    {
        var (cos, alpha) = Angle(frequency, quality);
        return new Filter(alpha, 0, -alpha, 1 + alpha, -2 * cos, 1 - alpha);
    }

    /// <summary>Creates a filter that raises or lowers the volume around a frequency.</summary>
    public static Filter Peak(double frequency, double quality, double decibels)
    {
        var (cos, alpha) = Angle(frequency, quality);
        var gain = Math.Pow(10, decibels / 40);
        return new Filter(1 + alpha * gain, -2 * cos, 1 - alpha * gain, 1 + alpha / gain, -2 * cos, 1 - alpha / gain);
    }

    public float Pass(float sample)
    {
        var result = b0 * sample + z1;
        z1 = b1 * sample - a1 * result + z2;
        z2 = b2 * sample - a2 * result;
        return result;
    }

    public void Pass(Span<float> samples)
    {
        // Works on a local copy, so that the filter's state stays in processor registers.
        var filter = this;
        foreach (ref var sample in samples) sample = filter.Pass(sample);
        this = filter;
    }

    private static (double Cos, double Alpha) Angle(double frequency, double quality)
    {
        var angle = 2 * Math.PI * Math.Min(frequency, Tape.Rate * 0.48) / Tape.Rate;
        return (Math.Cos(angle), Math.Sin(angle) / (2 * quality));
    }
}
