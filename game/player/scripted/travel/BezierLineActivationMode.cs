using System;

/// <summary>Directions of travel in which a point of a line reacts.</summary>
[Flags]
public enum BezierLineActivationMode
{
    Forward = 1,
    Back = 2,
}
