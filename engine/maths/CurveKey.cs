using System;

namespace Engine;

/// <summary>A point of a <see cref="Curve"/> with the slopes on both sides.</summary>
[Serializable]
public struct CurveKey(float time, float value, float inSlope = 0f, float outSlope = 0f)
{
    public float time = time;
    public float value = value;
    public float inSlope = inSlope;
    public float outSlope = outSlope;
}
