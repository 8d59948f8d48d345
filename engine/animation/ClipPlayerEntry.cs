using System;

namespace Engine;

/// <summary>A clip of a <see cref="ClipPlayer"/> with its own speed and time.</summary>
[Serializable]
public sealed class ClipPlayerEntry
{
    public AnimationClip clip = null!;

    /// <summary>May be negative: then the clip plays backwards.</summary>
    public float speed = 1f;

    /// <summary>Where the clip stands, in seconds.</summary>
    public float time;

    public float Length => clip.length;
}
