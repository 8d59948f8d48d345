using System;
using System.Collections.Generic;
using Engine;

namespace QuenbyCore.Utility;

/// <summary>Calculates loudness curves of audio clips and finds their peaks.</summary>
public static class SignalProcessing
{
    /// <summary>Returns a loudness curve with the given number of keys per second. It starts and ends at 0.</summary>
    public static Curve GenerateCurve(AudioClip clip, int loopsPerSecond, int sampleDataLength, bool normalize, float normalizedMax)
    {
        var window = new float[sampleDataLength];
        var curve = new Curve(new CurveKey(0f, 0f));
        var wholeSeconds = (int)clip.Length;
        var steps = loopsPerSecond * wholeSeconds;
        var samplesPerSecond = wholeSeconds == 0 ? 0 : clip.FrameCount / wholeSeconds;
        for (var k = 1; k < steps; k++)
        {
            var position = (int)((long)k * samplesPerSecond / loopsPerSecond);
            curve.AddKey(new CurveKey((float)position / clip.SampleRate, GetCurrentLoudness(clip, position, window, sampleDataLength)));
        }

        curve.AddKey(new CurveKey(clip.Length, 0f));
        return normalize ? NormalizeCurve(curve, normalizedMax) : curve;
    }

    /// <summary>Returns the mean absolute value of the samples from the given position on.</summary>
    public static float GetCurrentLoudness(AudioClip clip, int timeSamples, float[] clipSampleData, int sampleDataLength)
    {
        clip.Read(clipSampleData, timeSamples);
        var sum = 0f;
        foreach (var sample in clipSampleData) sum += MathF.Abs(sample);
        return sum / sampleDataLength;
    }

    public static float GetCurrentLoudness(AudioSource audioSource, float[] clipSampleData, int sampleDataLength) =>
        audioSource.Clip is { } clip ? GetCurrentLoudness(clip, audioSource.SamplePosition, clipSampleData, sampleDataLength) : 0f;

    /// <summary>Scales the values to the given maximum. A silent curve stays silent.</summary>
    public static Curve NormalizeCurve(Curve curve, float normalizedMax)
    {
        var max = 0f;
        foreach (var key in curve.Keys) max = MathF.Max(max, key.value);
        var factor = max == 0f ? 0f : normalizedMax / max;
        var result = new Curve();
        foreach (var key in curve.Keys) result.AddKey(new CurveKey(key.time, key.value * factor));
        return result;
    }

    /// <summary>Sets values below the threshold to 0 and removes the keys within longer quiet sections.</summary>
    public static Curve LowerThresholdTrimCurve(Curve curve, float lowerThreshold)
    {
        var keys = curve.Keys;
        var result = new Curve(keys[0]);
        for (var i = 1; i < keys.Length - 1; i++)
        {
            var key = keys[i];
            if (key.value < lowerThreshold)
            {
                if (keys[i - 1].value < lowerThreshold && keys[i + 1].value < lowerThreshold) continue;
                key.value = 0f;
            }

            result.AddKey(key);
        }

        result.AddKey(keys[^1]);
        return result;
    }

    /// <summary>
    /// Removes keys whose value lies between those of both neighbours, and changes the given curve itself. Of several such keys in a row,
    /// only every second one is removed.
    /// </summary>
    public static Curve SimplifyCurve(Curve curve)
    {
        var keys = new List<CurveKey>(curve.Keys.ToArray());
        for (var i = 1; i < keys.Count - 1; i++)
        {
            float before = keys[i - 1].value, value = keys[i].value, after = keys[i + 1].value;
            if ((before < value && value < after) || (before > value && value > after)) keys.RemoveAt(i);
        }

        curve.SetKeys(keys.ToArray());
        return curve;
    }

    /// <summary>
    /// Returns the keys that exceed the threshold, aren't lower than their neighbours, and rise by the minimum height from the previous
    /// key.
    /// </summary>
    public static Peak[] GeneratePeaks(Curve curve, float threshold, float minimumSlopeHeight)
    {
        var peaks = new List<Peak>();
        for (var i = 1; i < curve.KeyCount - 1; i++)
        {
            float before = curve[i - 1].value, value = curve[i].value;
            if (value >= threshold && value >= before && value >= curve[i + 1].value && value - before >= minimumSlopeHeight)
                peaks.Add(new Peak(curve[i].time, value));
        }

        return [.. peaks];
    }
}
