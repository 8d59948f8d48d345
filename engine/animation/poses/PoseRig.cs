/*
 * Connects the slots of a PosePlan to the transforms and renderers of one object and writes
 * blended poses to them. The constructor looks up each path below the root and records the current
 * values as the originals. Show starts from these originals for each slot, mixes in the layers in
 * order and writes the result once. Slots without a living target are skipped.
 */
using System;

namespace Engine;

/// <summary>The transforms and blend shapes of an object that the clips animate, with their original values.</summary>
internal sealed class PoseRig
{
    /// <summary>Weights from this value on are treated as 1, to tolerate rounding errors.</summary>
    private const float Whole = 0.9999f;

    /// <summary>
    /// Indexed by slot, like the targets below. An element whose target wasn't found keeps its
    /// default, which Show doesn't read.
    /// </summary>
    private readonly Vector3[] firstVectors;
    private readonly Quaternion[] firstRotations;
    private readonly float[] firstShapes;

    // The transforms that the slots of a pose animate. Null if the object has no transform for a slot.
    private readonly (Transform? Transform, bool IsScale)[] moved;
    private readonly Transform?[] turned;
    private readonly (SkinnedRenderer? Renderer, int Index)[] shaped;

    /// <summary>
    /// Must run while the object still has its original values, and after the clips are bound,
    /// because the array lengths and slots are taken from the plan here.
    /// </summary>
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
    }

    /// <summary>Applies the poses of all layers in order. Each layer overrides the previous ones according to its weights.</summary>
    public void Show(ReadOnlySpan<(Pose Pose, float Weight)> layers)
    {
        for (var i = 0; i < turned.Length; i++)
        {
            // The pattern rejects null as well as destroyed transforms, so an object may lack or
            // lose children during playback.
            if (turned[i] is not { IsDestroyed: false } transform) continue;
            var rotation = firstRotations[i];
            foreach (ref readonly var layer in layers)
            {
                // A slot weight of 0.5 in a layer of weight 0.5 gives a share of 0.25. If no layer
                // has a share, the original rotation is written back, so the object doesn't keep
                // an old pose.
                var share = layer.Pose.RotationWeights[i] * layer.Weight;
                if (share >= Whole) rotation = layer.Pose.Rotations[i];
                else if (share > 0f) rotation = Pose.MixNearer(rotation, layer.Pose.Rotations[i], share);
            }

            // Mixing shortens quaternions, so the length is restored once after the last layer.
            transform.SetUnitRotation(Pose.Unit(rotation));
        }

        for (var i = 0; i < moved.Length; i++)
        {
            if (moved[i].Transform is not { IsDestroyed: false } transform) continue;
            var vector = firstVectors[i];
            foreach (ref readonly var layer in layers)
            {
                var share = layer.Pose.VectorWeights[i] * layer.Weight;
                if (share >= Whole) vector = layer.Pose.Vectors[i];
                else if (share > 0f) vector = Vector3.LerpUnclamped(vector, layer.Pose.Vectors[i], share);
            }

            // Positions and scales share one slot numbering in the plan, so this flag decides
            // which property the vector belongs to.
            if (moved[i].IsScale) transform.LocalScale = vector;
            else transform.LocalPosition = vector;
        }

        for (var i = 0; i < shaped.Length; i++)
        {
            if (shaped[i].Renderer is not { IsDestroyed: false } renderer) continue;
            var shape = firstShapes[i];
            foreach (ref readonly var layer in layers)
                shape += (layer.Pose.Shapes[i] - shape) * Math.Clamp(layer.Pose.ShapeWeights[i] * layer.Weight, 0f, 1f);
            renderer.SetBlendShapeWeight(shaped[i].Index, shape);
        }
    }

    private void Find(PosePlan.PosedPath path, Transform root)
    {
        if (Find(root, path.Path) is not { } transform)
        {
            if (!path.Missed) EngineLog.Warning($"Animation clips move the child object \"{path.Path}\", which doesn't exist.", root);
            // The flag is stored in the shared plan, so other objects that use the same plan don't
            // repeat the warning for this path.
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
        // A missing child or renderer leaves the slot empty without a warning from here.
        if (Find(root, shape.Path)?.Get<SkinnedRenderer>() is not { } renderer) return;
        // A renderer without a mesh also yields -1 and is reported like a missing blend shape.
        var index = renderer.SharedMesh?.BlendShapeIndex(shape.Shape) ?? -1;
        if (index < 0)
        {
            EngineLog.Warning($"Animation clips change the blend shape \"{shape.Shape}\", which the mesh doesn't have.", renderer);
            return;
        }

        shaped[slot] = (renderer, index);
        firstShapes[slot] = renderer.GetBlendShapeWeight(index);
    }

    /// <summary>
    /// An empty path stands for the root object itself.
    /// </summary>
    private static Transform? Find(Transform root, string path) => path.Length == 0 ? root : root.Find(path);
}
