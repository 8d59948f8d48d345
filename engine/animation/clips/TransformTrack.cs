using System;

namespace Engine;

/// <summary>How a clip moves one transform, in its parent's space. What has no keys is left alone.</summary>
[Serializable]
public sealed class TransformTrack
{
    /// <summary>The transform's path below the animated object, such as "Hips/Spine"; empty for the object itself.</summary>
    public string path = "";

    public KeyBlend blend;
    public VectorKey[] positions = [];
    public RotationKey[] rotations = [];
    public VectorKey[] scales = [];
}
