using System;

namespace Vimbrel.Content;

/// <summary>
/// Converts a block of samples into half as many spectral coefficients (MDCT), using a Fourier transform of a quarter of the block's size.
/// Consecutive blocks overlap by half; adding up the decoded blocks reproduces the sound.
/// </summary>
internal sealed class Spectrum
{
    private readonly int size;
    private readonly (float Re, float Im)[] twist;
    private readonly (float Re, float Im)[] turns;
    private readonly int[] order;
    private readonly (float Re, float Im)[] work;

    /// <param name="size">Number of samples in a block; a power of two.</param>
    public Spectrum(int size)
    {
        this.size = size;
        var quarter = size / 4;
        work = new (float, float)[quarter];
        twist = new (float, float)[quarter];
        turns = new (float, float)[quarter / 2];
        order = new int[quarter];
        for (var i = 0; i < quarter; i++) twist[i] = Turn((i + 0.125) / size);
        for (var i = 0; i < turns.Length; i++) turns[i] = Turn((double)i / quarter);
        for (var i = 1; i < quarter; i++) order[i] = order[i / 2] / 2 + i % 2 * quarter / 2;

        static (float, float) Turn(double part)
        {
            var (sine, cosine) = Math.SinCos(-2 * Math.PI * part);
            return ((float)cosine, (float)sine);
        }
    }

    public void Of(ReadOnlySpan<float> samples, Span<float> spectrum)
    {
        int half = size / 2, quarter = size / 4;
        for (var i = 0; i < quarter; i++)
        {
            // The outer quarters of the block are folded onto the inner ones.
            int a = 2 * i, b = half - 1 - 2 * i;
            float re, im;
            if (i < quarter / 2)
            {
                re = -samples[3 * quarter + a] - samples[3 * quarter - 1 - a];
                im = samples[quarter - 1 - a] - samples[quarter + a];
            }
            else
            {
                re = samples[a - quarter] - samples[3 * quarter - 1 - a];
                im = -samples[quarter + a] - samples[5 * quarter - 1 - a];
            }

            work[order[i]] = Times((re, im), twist[i]);
        }

        Transform();
        var scale = 2f / half;
        for (var i = 0; i < quarter; i++)
        {
            var (re, im) = Times(work[i], twist[i]);
            spectrum[2 * i] = re * scale;
            spectrum[half - 1 - 2 * i] = -im * scale;
        }
    }

    private void Transform()
    {
        for (var length = 1; length < work.Length; length *= 2)
        {
            var stride = turns.Length / length;
            for (var start = 0; start < work.Length; start += 2 * length)
            {
                for (var i = 0; i < length; i++)
                {
                    var (re, im) = Times(work[start + i + length], turns[i * stride]);
                    var (otherRe, otherIm) = work[start + i];
                    work[start + i] = (otherRe + re, otherIm + im);
                    work[start + i + length] = (otherRe - re, otherIm - im);
                }
            }
        }
    }

    private static (float Re, float Im) Times((float Re, float Im) a, (float Re, float Im) b) =>
        (a.Re * b.Re - a.Im * b.Im, a.Re * b.Im + a.Im * b.Re);
}
