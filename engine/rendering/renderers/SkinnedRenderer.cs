using System;

namespace Engine;

/// <summary>Draws a mesh that bends with its bones and changes with its blend shapes.</summary>
public sealed class SkinnedRenderer : Renderer
{
    [Serialized] private Mesh? mesh;
    [Serialized] private Transform?[] bones = [];
    [Serialized] private Transform? rootBone;
    [Serialized] private float[] weights = [];

    public Mesh? SharedMesh
    {
        get => mesh.OrNull();
        set => mesh = value;
    }

    /// <summary>In the order of the mesh's bind poses.</summary>
    public Transform?[] Bones
    {
        get => bones;
        set => bones = value;
    }

    /// <summary>Carries the bounds along; the renderer's own object when there is none.</summary>
    public Transform? RootBone
    {
        get => rootBone.OrNull();
        set => rootBone = value;
    }

    public override Bounds Bounds => throw new NotImplementedException();

    /// <summary>0 to 100 as a rule; nothing is clamped.</summary>
    public float GetBlendShapeWeight(int index) => index < weights.Length ? weights[index] : 0f;

    public void SetBlendShapeWeight(int index, float weight)
    {
        if (mesh is null || index < 0 || index >= mesh.BlendShapeCount) throw new ArgumentOutOfRangeException(nameof(index), index, $"{Name} has no such blend shape.");
        if (weights.Length < mesh.BlendShapeCount) Array.Resize(ref weights, mesh.BlendShapeCount);
        weights[index] = weight;
    }

    /// <summary>Freezes the present pose into a mesh. It carries the object's scale in the world, but not its position or rotation.</summary>
    public void BakeMesh(Mesh into) => throw new NotImplementedException();
}
