using System;

/// <summary>In which directions a point counts as passed.</summary>
[Flags]
public enum BezierLineActivationMode
{
    Forward = 1,
    Back = 2,
}
