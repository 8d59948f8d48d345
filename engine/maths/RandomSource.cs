using System;
using System.Numerics;

namespace Engine;

/// <summary>A seeded random number generator whose state can be saved and restored.</summary>
public sealed class RandomSource
{
    private uint s0, s1, s2, s3;

    public RandomSource(int seed) => Seed(seed);

    /// <summary>The complete state. Restoring it repeats the numbers that followed.</summary>
    public RandomState State
    {
        get => new(s0, s1, s2, s3);
        set => (s0, s1, s2, s3) = (value.S0, value.S1, value.S2, value.S3);
    }

    public void Seed(int seed)
    {
        // The seed is mixed, so that similar seeds give very different states. The state must never be all zeros, because the generator
        // would then only return 0.
        var mix = (ulong)(uint)seed;
        s0 = Next(ref mix);
        s1 = Next(ref mix);
        s2 = Next(ref mix);
        s3 = Next(ref mix) | 1u;

        static uint Next(ref ulong state)
        {
            state += 0x9E3779B97F4A7C15ul;
            var z = state;
            z = (z ^ (z >> 30)) * 0xBF58476D1CE4E5B9ul;
            z = (z ^ (z >> 27)) * 0x94D049BB133111EBul;
            return (uint)((z ^ (z >> 31)) >> 32);
        }
    }

    public uint NextUInt()
    {
        var result = BitOperations.RotateLeft(s1 * 5, 7) * 9;
        var t = s1 << 9;
        s2 ^= s0;
        s3 ^= s1;
        s1 ^= s2;
        s0 ^= s3;
        s2 ^= t;
        s3 = BitOperations.RotateLeft(s3, 11);
        return result;
    }

    /// <summary>Returns a random number from min up to, but not including, max. Returns min if both are equal.</summary>
    public int Range(int min, int max)
    {
        if (min == max) return min;
        if (min > max) (min, max) = (max + 1, min + 1);
        var span = (ulong)((long)max - min);
        return (int)(min + (long)((NextUInt() * span) >> 32));
    }

    /// <summary>Returns a random number from min to max, both included.</summary>
    public float Range(float min, float max) => min + (max - min) * Value;

    /// <summary>The next random number, from 0 to 1, both included.</summary>
    public float Value => (NextUInt() >> 8) / (float)0xFFFFFF;

    public Vector2 InsideUnitCircle
    {
        get
        {
            var (sin, cos) = MathF.SinCos(Range(0f, MathF.Tau));
            var radius = MathF.Sqrt(Value);
            return new Vector2(cos * radius, sin * radius);
        }
    }

    public Vector3 OnUnitSphere
    {
        get
        {
            var (sin, cos) = MathF.SinCos(Range(0f, MathF.Tau));
            var height = Range(-1f, 1f);
            var radius = MathF.Sqrt(1f - height * height);
            return new Vector3(cos * radius, height, sin * radius);
        }
    }

    public Vector3 InsideUnitSphere => OnUnitSphere * MathF.Cbrt(Value);
}
