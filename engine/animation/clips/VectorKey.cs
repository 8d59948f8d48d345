using System;

namespace Engine;

/// <summary>A keyframe with a position or scale; the time is in seconds.</summary>
[Serializable]
public struct VectorKey(float time, Vector3 value)
{
    public float time = time;
    public Vector3 value = value;
}
