/*
 * Looks up colour and alpha in two independent lists of keys, which may differ in length and
 * times, and joins the results in Evaluate. The constructor copies the keys and sorts them by
 * time, and both lookups rely on this order. An empty list gives white or an alpha of 1.
 */
using System;

namespace Engine;

/// <summary>Colours and alpha values from 0 to 1: linear between keys, and constant outside of them.</summary>
[Serializable]
public sealed class Gradient
{
    [Serialized] private ColorKey[] colorKeys;
    [Serialized] private AlphaKey[] alphaKeys;

    public Gradient() : this([new ColorKey(Color.White, 0f)], [new AlphaKey(1f, 0f)])
    {
    }

    public Gradient(ReadOnlySpan<ColorKey> colors, ReadOnlySpan<AlphaKey> alphas)
    {
        colorKeys = colors.ToArray();
        alphaKeys = alphas.ToArray();
        // Array.Sort isn't stable, so keys with equal times may change places.
        Array.Sort(colorKeys, static (a, b) => a.time.CompareTo(b.time));
        Array.Sort(alphaKeys, static (a, b) => a.time.CompareTo(b.time));
    }

    public Color Evaluate(float time)
    {
        var color = ColorAt(time);
        color.a = AlphaAt(time);
        return color;
    }

    private Color ColorAt(float time)
    {
        if (colorKeys.Length == 0) return Color.White;
        // Finds the first key later than the time. The key before it is then at or before the
        // time, so the two times differ and the division below can't be by zero. Among keys with
        // equal times, the last one applies from that time on, which makes a hard step.
        var next = 0;
        while (next < colorKeys.Length && colorKeys[next].time <= time) next++;
        if (next == 0) return colorKeys[0].color;
        if (next == colorKeys.Length) return colorKeys[^1].color;
        ref readonly var from = ref colorKeys[next - 1];
        ref readonly var to = ref colorKeys[next];
        return Color.LerpUnclamped(from.color, to.color, (time - from.time) / (to.time - from.time));
    }

    private float AlphaAt(float time)
    {
        if (alphaKeys.Length == 0) return 1f;
        var next = 0;
        while (next < alphaKeys.Length && alphaKeys[next].time <= time) next++;
        if (next == 0) return alphaKeys[0].alpha;
        if (next == alphaKeys.Length) return alphaKeys[^1].alpha;
        ref readonly var from = ref alphaKeys[next - 1];
        ref readonly var to = ref alphaKeys[next];
        // With an alpha of 1 at 0 and 0 at 0.5, a time of 0.125 is a quarter of the way and gives
        // 0.75.
        return from.alpha + (to.alpha - from.alpha) * ((time - from.time) / (to.time - from.time));
    }

    /// <summary>A colour at a position from 0 to 1. Its alpha is ignored, because alpha has its own keys.</summary>
    [Serializable]
    public struct ColorKey(Color color, float time)
    {
        public Color color = color;
        public float time = time;
    }

    /// <summary>An alpha value at a position from 0 to 1.</summary>
    [Serializable]
    public struct AlphaKey(float alpha, float time)
    {
        public float alpha = alpha;
        public float time = time;
    }
}
