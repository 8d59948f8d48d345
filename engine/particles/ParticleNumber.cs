using System;

namespace Engine;

/// <summary>A numeric setting of a particle system: fixed, random between two numbers, or from one or two curves.</summary>
[Serializable]
public struct ParticleNumber
{
    public float min;
    public float max;
    public Curve? minCurve;
    public Curve? maxCurve;

    public ParticleNumber(float min, float max)
    {
        this.min = min;
        this.max = max;
    }

    /// <summary>Creates a setting that follows a curve over time, multiplied by a factor.</summary>
    public ParticleNumber(Curve curve, float multiplier = 1f) : this(multiplier, multiplier) => minCurve = maxCurve = curve;

    public ParticleNumber(Curve minCurve, Curve maxCurve, float multiplier = 1f) : this(multiplier, multiplier)
    {
        this.minCurve = minCurve;
        this.maxCurve = maxCurve;
    }

    /// <summary>Returns the value at a time from 0 to 1. A blend factor of 0 gives the lower limit, 1 the upper limit.</summary>
    public readonly float Evaluate(float time, float blend)
    {
        var from = minCurve is null ? min : min * minCurve.Evaluate(time);
        if (ReferenceEquals(minCurve, maxCurve) && min == max) return from;
        var to = maxCurve is null ? max : max * maxCurve.Evaluate(time);
        return from + (to - from) * blend;
    }

    public static implicit operator ParticleNumber(float value) => new(value, value);
}
