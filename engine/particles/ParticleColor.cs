using System;

namespace Engine;

/// <summary>A colour setting of a particle system: fixed, random between two colours, or from a gradient.</summary>
[Serializable]
public struct ParticleColor
{
    public Color min;
    public Color max;
    public Gradient? gradient;

    public ParticleColor(Color min, Color max)
    {
        this.min = min;
        this.max = max;
    }

    public ParticleColor(Gradient gradient) : this(Color.White, Color.White) => this.gradient = gradient;

    /// <summary>Returns the colour at a time from 0 to 1. Without a gradient, interpolates between the two colours.</summary>
    public readonly Color Evaluate(float time, float blend) => gradient?.Evaluate(time) ?? Color.LerpUnclamped(min, max, blend);

    public static implicit operator ParticleColor(Color color) => new(color, color);
    public static implicit operator ParticleColor(Gradient gradient) => new(gradient);
}
