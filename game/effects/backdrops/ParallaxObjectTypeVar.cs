using System;

/// <summary>How often things of one kind rest at the edge, so that their stream grows thinner now and then.</summary>
[Serializable]
public sealed class ParallaxObjectTypeVar
{
    public string name = "ParallaxObjectType";
    public bool usePoolRotation;

    /// <summary>After so many seconds as many may rest again.</summary>
    public float poolRotationTime = 60f;
    public int poolRotationAmount = 5;

    public float outOfRotationTime = 30f;
    public int poolRotationCurrentAmount;
}
