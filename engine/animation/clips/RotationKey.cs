using System;

namespace Engine;

/// <summary>A keyframe with a rotation; the time is in seconds.</summary>
[Serializable]
public struct RotationKey(float time, Quaternion value)
{
    public float time = time;
    public Quaternion value = value;
}
