using System;

namespace Engine;

/// <summary>The transforms and blend shapes of one object that a plan's clips move, with the pose that they were found in.</summary>
internal sealed class PoseRig
{
    private readonly PosePlan plan;
    private readonly Transform?[] transforms;
    private readonly (SkinnedRenderer? Renderer, int Index)[] skins;
    private readonly Vector3[] firstVectors, vectors;
    private readonly Quaternion[] firstRotations, rotations;
    private readonly float[] firstShapes, shapes;

    public PoseRig(PosePlan plan, Transform root)
    {
        this.plan = plan;
        transforms = new Transform?[plan.Paths.Count];
        skins = new (SkinnedRenderer?, int)[plan.Shapes.Count];
        firstVectors = new Vector3[plan.VectorCount];
        firstRotations = new Quaternion[plan.RotationCount];
        firstShapes = new float[plan.Shapes.Count];
        vectors = new Vector3[plan.VectorCount];
        rotations = new Quaternion[plan.RotationCount];
        shapes = new float[plan.Shapes.Count];

        for (var i = 0; i < transforms.Length; i++)
        {
            var path = plan.Paths[i];
            if (Find(root, path.Path) is not { } transform)
            {
                if (!path.Missed) EngineLog.Warning($"{root.Name} has no {path.Path}, which its clips move.", root);
                path.Missed = true;
                continue;
            }

            transforms[i] = transform;
            if (path.Position >= 0) firstVectors[path.Position] = transform.LocalPosition;
            if (path.Scale >= 0) firstVectors[path.Scale] = transform.LocalScale;
            if (path.Rotation >= 0) firstRotations[path.Rotation] = transform.LocalRotation;
        }

        for (var i = 0; i < skins.Length; i++)
        {
            var renderer = Find(root, plan.Shapes[i].Path)?.Get<SkinnedRenderer>();
            var index = renderer?.SharedMesh?.BlendShapeIndex(plan.Shapes[i].Shape) ?? -1;
            if (index < 0)
            {
                if (renderer is not null) EngineLog.Warning($"The mesh of {renderer.Name} has no blend shape {plan.Shapes[i].Shape}.", renderer);
                continue;
            }

            skins[i] = (renderer, index);
            firstShapes[i] = renderer!.GetBlendShapeWeight(index);
        }
    }

    /// <summary>Begins a picture with the pose that the object was found in.</summary>
    public void Begin()
    {
        firstVectors.CopyTo(vectors, 0);
        firstRotations.CopyTo(rotations, 0);
        firstShapes.CopyTo(shapes, 0);
    }

    /// <summary>Lays a pose over what is there, as far as its own weights and the given one reach.</summary>
    public void Cover(Pose pose, float weight)
    {
        for (var i = 0; i < rotations.Length; i++)
        {
            var share = pose.RotationWeights[i] * weight;
            if (share >= 0.9999f) rotations[i] = pose.Rotations[i];
            else if (share > 0f) rotations[i] = Pose.MixNearer(rotations[i], pose.Rotations[i], share);
        }

        for (var i = 0; i < vectors.Length; i++)
        {
            var share = pose.VectorWeights[i] * weight;
            if (share >= 0.9999f) vectors[i] = pose.Vectors[i];
            else if (share > 0f) vectors[i] = Vector3.LerpUnclamped(vectors[i], pose.Vectors[i], share);
        }

        for (var i = 0; i < shapes.Length; i++) shapes[i] += (pose.Shapes[i] - shapes[i]) * Math.Clamp(pose.ShapeWeights[i] * weight, 0f, 1f);
    }

    /// <summary>Moves the transforms and blend shapes.</summary>
    public void Write()
    {
        for (var i = 0; i < transforms.Length; i++)
        {
            if (transforms[i] is not { IsDestroyed: false } transform) continue;
            var path = plan.Paths[i];
            transform.SetLocal(
                path.Position >= 0 ? vectors[path.Position] : transform.LocalPosition,
                path.Rotation >= 0 ? rotations[path.Rotation].Normalized : transform.LocalRotation,
                path.Scale >= 0 ? vectors[path.Scale] : transform.LocalScale);
        }

        for (var i = 0; i < skins.Length; i++)
            if (skins[i].Renderer is { IsDestroyed: false } renderer) renderer.SetBlendShapeWeight(skins[i].Index, shapes[i]);
    }

    private static Transform? Find(Transform root, string path) => path.Length == 0 ? root : root.Find(path);
}
