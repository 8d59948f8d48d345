using System;

namespace Engine;

/// <summary>A position or size at a time in seconds.</summary>
[Serializable]
public struct VectorKey(float time, Vector3 value)
{
    public float time = time;
    public Vector3 value = value;
}
