using System;

namespace QuenbyCore.Utility;

/// <summary>Lets tools edit a field as a range between two limits.</summary>
[AttributeUsage(AttributeTargets.Field)]
public sealed class MinMaxSliderAttribute(float min, float max) : Attribute
{
    public readonly float min = min;
    public readonly float max = max;
}
