using System;

namespace QuenbyCore.Utility;

/// <summary>Tells tools to edit a field as a range between two bounds.</summary>
[AttributeUsage(AttributeTargets.Field)]
public sealed class MinMaxSliderAttribute(float min, float max) : Attribute
{
    public readonly float min = min;
    public readonly float max = max;
}
