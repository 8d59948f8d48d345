using System;

[Serializable]
public sealed class RainState
{
    public string name = "RainState";
    public float splashRate = 100f;
    public float cloudRainRate = 200f;

    /// <summary>Fraction of the raindrops on the backdrop that fall, from 0 to 1.</summary>
    public float rainDropPercentage = 1f;
}
