using System;
using System.Collections.Generic;
using System.Linq;

namespace Vimbrel.Content;

/// <summary>Measures the perceived loudness of audio in LUFS (ITU-R BS.1770).</summary>
public static class Hearing
{
    /// <summary>Returns the integrated loudness, without passages that are more than 10 LU below the average.</summary>
    public static double Loudness(ReadOnlySpan<float> left, ReadOnlySpan<float> right, int rate)
    {
        var moments = Moments(left, right, rate).Where(static energy => Decibels(energy) > -70).ToList();
        if (moments.Count == 0) return -120;
        var gate = Decibels(moments.Average()) - 10;
        return Decibels(moments.Where(energy => Decibels(energy) > gate).Average());
    }

    /// <summary>Returns the loudness of the loudest 0.4 seconds.</summary>
    public static double Loudest(ReadOnlySpan<float> left, ReadOnlySpan<float> right, int rate) =>
        Decibels(Moments(left, right, rate).Max());

    /// <summary>
    /// Returns the loudness range between loud and soft passages (EBU Tech 3342), measured over 3 seconds at a time, without silence and
    /// extreme values.
    /// </summary>
    public static double Range(ReadOnlySpan<float> left, ReadOnlySpan<float> right, int rate)
    {
        const double rareSoft = 0.1, rareLoud = 0.95;
        var parts = Moments(left, right, rate, tenths: 30).Where(static energy => Decibels(energy) > -70).Order().ToList();
        if (parts.Count == 0) return 0;
        var gate = Decibels(parts.Average()) - 20;
        parts.RemoveAll(energy => Decibels(energy) <= gate);
        return Decibels(parts[(int)(rareLoud * (parts.Count - 1))]) - Decibels(parts[(int)(rareSoft * (parts.Count - 1))]);
    }

    internal static double Loudness(params ReadOnlySpan<Tape> together)
    {
        var whole = Tape.Mix(together);
        return Loudness(whole.Left, whole.Right, Tape.Rate);
    }

    /// <summary>
    /// Returns the average energy of overlapping sections. One starts every 0.1 seconds, and each is <paramref name="tenths"/> tenths of a
    /// second long.
    /// </summary>
    private static List<double> Moments(ReadOnlySpan<float> left, ReadOnlySpan<float> right, int rate, int tenths = 4)
    {
        var step = rate / 10;
        var energies = new double[(left.Length + step - 1) / step];
        Hear(left);
        Hear(right);
        return [.. Enumerable.Range(0, Math.Max(1, energies.Length - tenths + 1)).Select(i => energies.Skip(i).Take(tenths).Average())];

        void Hear(ReadOnlySpan<float> ear)
        {
            // Simulates the effect of the listener's head, which emphasizes high frequencies and reduces low ones.
            Weight bright = Weight.Bright(rate), deep = Weight.Deep(rate);
            for (var i = 0; i < ear.Length; i++)
            {
                var sample = deep.Pass(bright.Pass(ear[i]));
                energies[i / step] += sample * sample / step;
            }
        }
    }

    private static double Decibels(double energy) => energy > 0 ? -0.691 + 10 * Math.Log10(energy) : -120;

    private struct Weight
    {
        private double b0, b1, b2, a1, a2, z1, z2;

        public static Weight Bright(int rate)
        {
            double k = Math.Tan(Math.PI * 1681.97 / rate), high = Math.Pow(10, 4.0 / 20), band = Math.Sqrt(high), q = 0.7072,
                a0 = 1 + k / q + k * k;
            return new Weight
            {
                b0 = (high + band * k / q + k * k) / a0, b1 = 2 * (k * k - high) / a0, b2 = (high - band * k / q + k * k) / a0,
                a1 = 2 * (k * k - 1) / a0, a2 = (1 - k / q + k * k) / a0,
            };
        }

        public static Weight Deep(int rate)
        {
            double k = Math.Tan(Math.PI * 38.135 / rate), q = 0.5003, a0 = 1 + k / q + k * k;
            return new Weight { b0 = 1, b1 = -2, b2 = 1, a1 = 2 * (k * k - 1) / a0, a2 = (1 - k / q + k * k) / a0 };
        }

        public double Pass(double sample)
        {
            var result = b0 * sample + z1;
            z1 = b1 * sample - a1 * result + z2;
            z2 = b2 * sample - a2 * result;
            return result;
        }
    }
}
