using System;
using System.Collections.Generic;
using System.Linq;

namespace Engine;

/// <summary>The tracks of a clip, sampled at regular intervals so that playback needs no search for keys.</summary>
internal sealed class BakedClip
{
    private const float Rate = 60f;
    private const int MostFrames = 36000;

    private readonly int last;

    public BakedClip(AnimationClip clip)
    {
        Loops = clip.loops;
        Length = clip.length > 0f && float.IsFinite(clip.length) ? clip.length : 1f;
        last = Math.Clamp((int)MathF.Ceiling(Length * Rate), 1, MostFrames);

        foreach (var track in clip.tracks)
        {
            if (track.positions.Length > 0) Vectors.Add(new VectorChannel(track.path, false, Bake(track.positions, track.blend)));
            if (track.scales.Length > 0) Vectors.Add(new VectorChannel(track.path, true, Bake(track.scales, track.blend)));
            if (track.rotations.Length > 0) Rotations.Add(new RotationChannel(track.path, Bake(track.rotations, track.blend)));
        }

        foreach (var shape in clip.shapes) Shapes.Add(new ShapeChannel(shape.path, shape.shape, Bake(shape.weight)));
        Root = clip.root.positions.Length == 0 && clip.root.heading.KeyCount == 0
            ? null : new RootMotion(Bake(clip.root.positions, clip.root.blend), Bake(clip.root.heading), clip.loops);

        Events = [.. clip.events.OrderBy(static clipEvent => clipEvent.time)];
    }

    public bool Loops { get; }

    /// <summary>Length in seconds, always greater than 0.</summary>
    public float Length { get; }

    public List<VectorChannel> Vectors { get; } = [];
    public List<RotationChannel> Rotations { get; } = [];
    public List<ShapeChannel> Shapes { get; } = [];
    public RootMotion? Root { get; }

    /// <summary>The events, sorted by time.</summary>
    public ClipEvent[] Events { get; }

    /// <summary>Converts a normalized time to the preceding sample and the fraction towards the next one.</summary>
    public (int Frame, float Beyond) Locate(double normalizedTime)
    {
        var within = Loops ? normalizedTime - Math.Floor(normalizedTime) : Math.Clamp(normalizedTime, 0.0, 1.0);
        var place = within * last;
        var frame = Math.Min((int)place, last - 1);
        return (frame, (float)(place - frame));
    }

    private Vector3[] Bake(VectorKey[] keys, KeyBlend blend)
    {
        if (keys.Length == 0) return [default];
        if (keys.Length == 1) return [keys[0].value];
        return Bake(keys, static key => key.time, (from, to, share) => Vector3.LerpUnclamped(from.value, to.value, Ease(share, blend)));
    }

    private Quaternion[] Bake(RotationKey[] keys, KeyBlend blend)
    {
        if (keys.Length == 1) return [keys[0].value.Normalized];
        var values = Bake(keys, static key => key.time, (from, to, share) =>
            Quaternion.SlerpUnclamped(from.value, to.value, Ease(share, blend)).Normalized);
        // Gives neighbouring quaternions the same sign, so that playback can interpolate them without a check.
        for (var i = 1; i < values.Length; i++)
            if (Quaternion.Dot(values[i - 1], values[i]) < 0f)
                values[i] = new Quaternion(-values[i].x, -values[i].y, -values[i].z, -values[i].w);
        return values;
    }

    /// <summary>
    /// Samples a track by interpolating between neighbouring keys. Outside the keys, the first or last value is held. If two keys have the
    /// same time, the second applies from then on.
    /// </summary>
    private TValue[] Bake<TKey, TValue>(TKey[] keys, Func<TKey, float> timeOf, Func<TKey, TKey, float, TValue> mix)
    {
        TKey[] sorted = [.. keys.OrderBy(timeOf)];
        var values = new TValue[last + 1];
        var next = 0;
        for (var i = 0; i <= last; i++)
        {
            var time = TimeOf(i);
            while (next < sorted.Length && timeOf(sorted[next]) <= time) next++;
            TKey from = sorted[Math.Max(next - 1, 0)], to = sorted[Math.Min(next, sorted.Length - 1)];
            var way = timeOf(to) - timeOf(from);
            values[i] = mix(from, to, way > 0f ? (time - timeOf(from)) / way : 0f);
        }

        return values;
    }

    private float[] Bake(Curve curve)
    {
        if (curve.KeyCount <= 1) return [curve.Evaluate(0f)];
        var values = new float[last + 1];
        for (var i = 0; i <= last; i++) values[i] = curve.Evaluate(TimeOf(i));
        return values;
    }

    private float TimeOf(int frame) => Length * frame / last;

    private static float Ease(float t, KeyBlend blend) => blend switch
    {
        KeyBlend.Smooth => t * t * (3f - 2f * t),
        KeyBlend.Linear => t,
        _ => 0f,
    };

    /// <summary>The positions or scales of a transform; a single value if the track is constant.</summary>
    public sealed record VectorChannel(string Path, bool IsScale, Vector3[] Values);

    public sealed record RotationChannel(string Path, Quaternion[] Values);

    public sealed record ShapeChannel(string Path, string Shape, float[] Values);
}
