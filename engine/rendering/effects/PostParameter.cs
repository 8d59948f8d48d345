using System;

namespace Engine;

/// <summary>One setting of an effect with the mark that says whether its profile decides it.</summary>
[Serializable]
public abstract class PostParameter
{
    /// <summary>Without it the value of a volume with lower priority holds, or the default.</summary>
    public bool overridden;

    internal abstract void Follow(PostParameter decisive);
}
