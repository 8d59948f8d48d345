using System;

namespace Engine;

/// <summary>Where a clip carries the whole character: offered as root motion, while the pose stays in place.</summary>
[Serializable]
public sealed class RootTrack
{
    public VectorKey[] positions = [];
    public KeyBlend blend = KeyBlend.Linear;

    /// <summary>The heading in degrees over the clip's seconds; characters turn about the up axis only.</summary>
    public Curve heading = new();
}
