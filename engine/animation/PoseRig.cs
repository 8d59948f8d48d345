using System;

namespace Engine;

/// <summary>The transforms and blend shapes of one object that a plan's clips move, with the pose that they were found in.</summary>
internal sealed class PoseRig
{
    private readonly Vector3[] firstVectors, vectors;
    private readonly Quaternion[] firstRotations, rotations;
    private readonly float[] firstShapes, shapes;

    // Whose value stands in each slot; nothing where the object lacks what its clips move.
    private readonly (Transform? Transform, bool IsScale)[] moved;
    private readonly Transform?[] turned;
    private readonly (SkinnedRenderer? Renderer, int Index)[] shaped;

    public PoseRig(PosePlan plan, Transform root)
    {
        moved = new (Transform?, bool)[plan.VectorCount];
        turned = new Transform?[plan.RotationCount];
        shaped = new (SkinnedRenderer?, int)[plan.Shapes.Count];
        firstVectors = new Vector3[moved.Length];
        firstRotations = new Quaternion[turned.Length];
        firstShapes = new float[shaped.Length];
        foreach (var path in plan.Paths) Find(path, root);
        for (var i = 0; i < shaped.Length; i++) Find(plan.Shapes[i], i, root);
        vectors = [.. firstVectors];
        rotations = [.. firstRotations];
        shapes = [.. firstShapes];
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
        for (var i = 0; i < turned.Length; i++)
            if (turned[i] is { IsDestroyed: false } transform) transform.SetUnitRotation(Pose.Unit(rotations[i]));

        for (var i = 0; i < moved.Length; i++)
        {
            if (moved[i].Transform is not { IsDestroyed: false } transform) continue;
            if (moved[i].IsScale) transform.LocalScale = vectors[i];
            else transform.LocalPosition = vectors[i];
        }

        for (var i = 0; i < shaped.Length; i++)
            if (shaped[i].Renderer is { IsDestroyed: false } renderer) renderer.SetBlendShapeWeight(shaped[i].Index, shapes[i]);
    }

    private void Find(PosePlan.PosedPath path, Transform root)
    {
        if (Find(root, path.Path) is not { } transform)
        {
            if (!path.Missed) EngineLog.Warning($"{root.Name} has no {path.Path}, which its clips move.", root);
            path.Missed = true;
            return;
        }

        if (path.Rotation >= 0)
        {
            turned[path.Rotation] = transform;
            firstRotations[path.Rotation] = transform.LocalRotation;
        }

        if (path.Position >= 0)
        {
            moved[path.Position] = (transform, false);
            firstVectors[path.Position] = transform.LocalPosition;
        }

        if (path.Scale >= 0)
        {
            moved[path.Scale] = (transform, true);
            firstVectors[path.Scale] = transform.LocalScale;
        }
    }

    private void Find(PosePlan.PosedShape shape, int slot, Transform root)
    {
        if (Find(root, shape.Path)?.Get<SkinnedRenderer>() is not { } renderer) return;
        var index = renderer.SharedMesh?.BlendShapeIndex(shape.Shape) ?? -1;
        if (index < 0)
        {
            EngineLog.Warning($"The mesh of {renderer.Name} has no blend shape {shape.Shape}.", renderer);
            return;
        }

        shaped[slot] = (renderer, index);
        firstShapes[slot] = renderer.GetBlendShapeWeight(index);
    }

    private static Transform? Find(Transform root, string path) => path.Length == 0 ? root : root.Find(path);
}
