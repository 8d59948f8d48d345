using System;

/// <summary>Determines whether a point on a travel path reacts when it is passed forwards, backwards or in both directions.</summary>
[Flags]
public enum BezierLineActivationMode
{
    Forward = 1,
    Back = 2,
}
