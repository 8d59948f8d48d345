using System;

namespace Engine;

/// <summary>A rotation at a time in seconds.</summary>
[Serializable]
public struct RotationKey(float time, Quaternion value)
{
    public float time = time;
    public Quaternion value = value;
}
