using System;

namespace Engine;

/// <summary>The animated local position, rotation and scale of a transform. Properties without keys aren't changed.</summary>
[Serializable]
public sealed class TransformTrack
{
    /// <summary>Path of the transform relative to the animated object, such as "Hips/Spine"; empty for the object itself.</summary>
    public string path = "";

    public KeyBlend blend;
    public VectorKey[] positions = [];
    public RotationKey[] rotations = [];
    public VectorKey[] scales = [];
}
