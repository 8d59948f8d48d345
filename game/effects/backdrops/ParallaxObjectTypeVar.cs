using System;

/// <summary>
/// Determines how many objects of one type pause after leaving the frame of the backdrop, so that fewer are visible now and then.
/// </summary>
[Serializable]
public sealed class ParallaxObjectTypeVar
{
    public string name = "ParallaxObjectType";
    public bool usePoolRotation;

    /// <summary>
    /// Interval in seconds at which the number of objects that may still pause is reset to <see cref="poolRotationAmount"/>.
    /// </summary>
    public float poolRotationTime = 60f;
    public int poolRotationAmount = 5;

    public float outOfRotationTime = 30f;
    public int poolRotationCurrentAmount;
}
