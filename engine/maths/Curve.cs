using System;
using System.Collections.Generic;

namespace Engine;

/// <summary>A value over time, interpolated smoothly between sorted keys.</summary>
[Serializable]
public sealed class Curve
{
    public CurveWrap wrapBefore;
    public CurveWrap wrapAfter;

    [Serialized] private CurveKey[] keys = [];

    public Curve()
    {
    }

    public Curve(params ReadOnlySpan<CurveKey> keys) => SetKeys(keys);

    public static Curve Constant(float value) => new(new CurveKey(0f, value));

    public static Curve Linear(float startTime, float startValue, float endTime, float endValue)
    {
        var slope = (endValue - startValue) / (endTime - startTime);
        return new Curve(new CurveKey(startTime, startValue, slope, slope), new CurveKey(endTime, endValue, slope, slope));
    }

    public static Curve EaseInOut(float startTime, float startValue, float endTime, float endValue) =>
        new(new CurveKey(startTime, startValue), new CurveKey(endTime, endValue));

    public int KeyCount => keys.Length;
    public CurveKey this[int index] => keys[index];
    public ReadOnlySpan<CurveKey> Keys => keys;

    /// <summary>Inserts a key in order of time. Returns its index, or -1 if there is already a key at that time.</summary>
    public int AddKey(CurveKey key)
    {
        var index = keys.Length;
        while (index > 0 && keys[index - 1].time >= key.time) index--;
        if (index < keys.Length && keys[index].time == key.time) return -1;
        var grown = new CurveKey[keys.Length + 1];
        keys.AsSpan(0, index).CopyTo(grown);
        grown[index] = key;
        keys.AsSpan(index).CopyTo(grown.AsSpan(index + 1));
        keys = grown;
        return index;
    }

    /// <summary>Replaces all keys and sorts them. If two keys have the same time, only the first one is kept.</summary>
    public void SetKeys(ReadOnlySpan<CurveKey> newKeys)
    {
        var sorted = new List<CurveKey>(newKeys.Length);
        foreach (var key in newKeys)
        {
            var index = sorted.Count;
            while (index > 0 && sorted[index - 1].time > key.time) index--;
            if (index == 0 || sorted[index - 1].time != key.time) sorted.Insert(index, key);
        }

        keys = [.. sorted];
    }

    public Curve Copy() => new(keys) { wrapBefore = wrapBefore, wrapAfter = wrapAfter };

    public float Evaluate(float time)
    {
        if (keys.Length == 0) return 0f;
        if (keys.Length == 1) return keys[0].value;
        float first = keys[0].time, last = keys[^1].time;
        if (time < first || time > last)
        {
            var wrap = time < first ? wrapBefore : wrapAfter;
            if (wrap == CurveWrap.Hold) return time < first ? keys[0].value : keys[^1].value;
            time = Wrapped(time, first, last, wrap);
        }

        int low = 0, high = keys.Length - 1;
        while (high - low > 1)
        {
            var middle = (low + high) >> 1;
            if (keys[middle].time <= time) low = middle;
            else high = middle;
        }

        return Between(keys[low], keys[high], time);
    }

    // Calculates with doubles, because game time grows for hours and the precision of floats would distort a short loop such as a flicker.
    private static float Wrapped(double time, double first, double last, CurveWrap wrap)
    {
        var period = last - first;
        var passed = time - first;
        var turn = Math.Floor(passed / period);
        var rest = passed - turn * period;
        if (wrap == CurveWrap.PingPong && ((long)turn & 1) != 0) rest = period - rest;
        return (float)(first + rest);
    }

    private static float Between(in CurveKey a, in CurveKey b, float time)
    {
        var length = b.time - a.time;
        // An infinite slope marks a step: the previous value holds until the next key.
        if (!float.IsFinite(a.outSlope) || !float.IsFinite(b.inSlope)) return time < b.time ? a.value : b.value;
        var t = (time - a.time) / length;
        float t2 = t * t, t3 = t2 * t;
        return (2f * t3 - 3f * t2 + 1f) * a.value + (t3 - 2f * t2 + t) * length * a.outSlope
            + (3f * t2 - 2f * t3) * b.value + (t3 - t2) * length * b.inSlope;
    }
}
