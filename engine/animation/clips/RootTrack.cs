using System;

namespace Engine;

/// <summary>The root motion of a clip. The animator provides it to the game, while the pose itself stays in place.</summary>
[Serializable]
public sealed class RootTrack
{
    public VectorKey[] positions = [];
    public KeyBlend blend = KeyBlend.Linear;

    /// <summary>The heading in degrees over time in seconds. Characters rotate about the up axis only.</summary>
    public Curve heading = new();
}
