using System;

/// <summary>How hard it rains.</summary>
[Serializable]
public sealed class RainState
{
    public string name = "RainState";
    public float splashRate = 100f;
    public float cloudRainRate = 200f;

    /// <summary>The share of the drops on the backdrop that fall.</summary>
    public float rainDropPercentage = 1f;
}
