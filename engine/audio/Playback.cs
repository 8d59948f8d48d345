using System;
using System.Numerics;

namespace Engine;

/// <summary>A clip and its playback position. Contains the innermost loop of the mixer.</summary>
internal struct Playback
{
    public float[] Left;
    public float[] Right;

    /// <summary>The compressed sound that is read instead of <see cref="Left"/> and <see cref="Right"/>.</summary>
    public PackedSound? Packed;

    public int Frames;

    /// <summary>Position in the clip, in audio frames.</summary>
    public double Position;

    /// <summary>Playback speed, as frames of the clip per frame of the output.</summary>
    public double Step;

    public bool Loop;

    [ThreadStatic] private static float[]? leftStretch, rightStretch;

    private static readonly Vector<float> Ramp = Vector.CreateSequence(1f, 1f);

    /// <summary>
    /// Returns the number of output frames for the given number of clip frames. A small tolerance prevents an extra frame caused by
    /// rounding errors.
    /// </summary>
    public static double FramesFor(double clipFrames, double step) => Math.Ceiling(clipFrames / step - 1e-4);

    /// <summary>Advances the position without producing sound. Returns false and keeps the position if the clip would end.</summary>
    public bool TrySkip(int count)
    {
        var end = Position + count * Step;
        if (end >= Frames)
        {
            if (!Loop) return false;
            end %= Frames;
        }

        Position = end;
        return true;
    }

    /// <summary>
    /// Adds the sound to both channels while the volume changes linearly. Returns the number of mixed frames, which is lower than requested
    /// if the clip ended.
    /// </summary>
    public int Mix(Span<float> left, Span<float> right, Vector2 from, Vector2 to)
    {
        if (Frames == 0) return 0;
        var count = left.Length;
        var slope = new Vector2((to.x - from.x) / count, (to.y - from.y) / count);
        var done = 0;
        while (done < count)
        {
            // A speed of 0 doesn't move the position, but the previous step may already have moved it beyond the end of the clip.
            var ahead = Step > 0.0 ? Math.Min(count - done, FramesFor(Frames - Position, Step)) : Position < Frames ? count - done : 0.0;
            if (ahead <= 0.0)
            {
                if (!Loop) return done;
                Position -= Frames;
                continue;
            }

            var run = (int)ahead;
            Play(left.Slice(done, run), right.Slice(done, run), from, slope);
            from += slope * run;
            done += run;
        }

        return done;
    }

    private void Play(Span<float> left, Span<float> right, Vector2 volume, Vector2 slope)
    {
        if (Packed is not null) PlayPacked(Packed, left, right, volume, slope);
        else if (Step == 1.0 && Position == Math.Floor(Position)) Copy(left, right, volume, slope);
        else Resample(left, right, volume, slope);
    }

    private void PlayPacked(PackedSound packed, Span<float> left, Span<float> right, Vector2 volume, Vector2 slope)
    {
        // The decoded range includes the neighbouring samples that the interpolation needs.
        var first = (int)Position - 1;
        var count = (int)(left.Length * Step) + 5;
        if (leftStretch is null || leftStretch.Length < count) (leftStretch, rightStretch) = (new float[count], new float[count]);
        packed.Read(0, first, leftStretch.AsSpan(0, count), Loop);
        var hasTwo = packed.Channels > 1;
        if (hasTwo) packed.Read(1, first, rightStretch.AsSpan(0, count), Loop);
        var stretch = new Playback
        {
            Left = leftStretch, Right = hasTwo ? rightStretch! : leftStretch, Frames = count, Position = Position - first, Step = Step
        };
        stretch.Play(left, right, volume, slope);
        Position += left.Length * Step;
    }

    /// <summary>Mixes a clip at its original speed. This most common case is vectorized.</summary>
    private void Copy(Span<float> left, Span<float> right, Vector2 volume, Vector2 slope)
    {
        var at = (int)Position;
        Add(left, Left.AsSpan(at, left.Length), volume.x, slope.x);
        Add(right, Right.AsSpan(at, right.Length), volume.y, slope.y);
        Position += left.Length;
    }

    private static void Add(Span<float> target, ReadOnlySpan<float> source, float volume, float slope)
    {
        var i = 0;
        for (; i <= target.Length - Vector<float>.Count; i += Vector<float>.Count)
        {
            var volumes = new Vector<float>(volume + slope * i) + Ramp * slope;
            (new Vector<float>(target[i..]) + new Vector<float>(source[i..]) * volumes).CopyTo(target[i..]);
        }

        for (; i < target.Length; i++) target[i] += source[i] * (volume + slope * (i + 1));
    }

    /// <summary>Mixes a clip at a different speed or sample rate, with cubic interpolation between four samples.</summary>
    private void Resample(Span<float> left, Span<float> right, Vector2 volume, Vector2 slope)
    {
        var start = Position;
        for (var i = 0; i < left.Length; i++)
        {
            var position = start + i * Step;
            var at = Math.Min((int)position, Frames - 1);
            var t = (float)(position - at);
            int before = Neighbour(at - 1), after = Neighbour(at + 1), second = Neighbour(at + 2);
            volume += slope;
            left[i] += Between(Left[before], Left[at], Left[after], Left[second], t) * volume.x;
            right[i] += Between(Right[before], Right[at], Right[after], Right[second], t) * volume.y;
        }

        Position = start + left.Length * Step;
    }

    private readonly int Neighbour(int index)
    {
        if ((uint)index < (uint)Frames) return index;
        if (!Loop) return index < 0 ? 0 : Frames - 1;
        return index < 0 ? Frames - 1 : index % Frames;
    }

    private static float Between(float before, float a, float b, float after, float t)
    {
        var slopeA = (b - before) * 0.5f;
        var slopeB = (after - a) * 0.5f;
        var difference = a - b;
        return ((((slopeA + slopeB + 2f * difference) * t) - (2f * slopeA + slopeB + 3f * difference)) * t + slopeA) * t + a;
    }
}
