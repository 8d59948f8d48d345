using System;

namespace Engine;

/// <summary>A setting of an effect that a profile can override.</summary>
[Serializable]
public abstract class PostParameter
{
    /// <summary>
    /// Whether the profile sets this value. If not, the value of a volume with lower priority applies, or the default value.
    /// </summary>
    public bool overridden;

    internal abstract void Follow(PostParameter decisive);
}
