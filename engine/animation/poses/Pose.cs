/*
 * Accumulates weighted clips in flat arrays with one element per slot assigned by a PosePlan. A
 * blend starts with Clear or Begin; each Add then mixes in one clip as a running weighted average,
 * kept separately per slot. PoseRig.Show reads the values and weights to combine several poses.
 * Rotations stay unnormalized in between, so Unit has to be applied before they are used.
 */
using System;
using System.Runtime.CompilerServices;
using System.Runtime.Intrinsics;

namespace Engine;

/// <summary>The result of blending clips: a value and its total weight for each animated property (slot).</summary>
internal sealed class Pose(PosePlan plan)
{
    /// <summary>
    /// The lengths are read from the plan once. Clips must be bound with PosePlan.Bind before the
    /// pose is created, because a slot added later would lie beyond these arrays.
    /// </summary>
    public readonly Vector3[] Vectors = new Vector3[plan.VectorCount];
    public readonly float[] VectorWeights = new float[plan.VectorCount];
    public readonly Quaternion[] Rotations = new Quaternion[plan.RotationCount];
    public readonly float[] RotationWeights = new float[plan.RotationCount];
    public readonly float[] Shapes = new float[plan.Shapes.Count];
    public readonly float[] ShapeWeights = new float[plan.Shapes.Count];

    public void Clear()
    {
        // The values stay stale. A total weight of 0 makes the next Add overwrite them and PoseRig
        // ignore them.
        Array.Clear(VectorWeights);
        Array.Clear(RotationWeights);
        Array.Clear(ShapeWeights);
    }

    /// <summary>Starts the blend with a copy of another pose, whose weights are multiplied by the given weight.</summary>
    public void Begin(Pose other, float weight)
    {
        other.Vectors.CopyTo(Vectors, 0);
        other.Rotations.CopyTo(Rotations, 0);
        other.Shapes.CopyTo(Shapes, 0);
        Scale(other.VectorWeights, VectorWeights, weight);
        Scale(other.RotationWeights, RotationWeights, weight);
        Scale(other.ShapeWeights, ShapeWeights, weight);
    }

    /// <summary>
    /// Blends a clip at a normalized time into the pose. The clip's influence is its weight divided by the sum of all weights added so far,
    /// including its own.
    /// </summary>
    public void Add(BoundClip bound, double time, float weight)
    {
        if (weight <= 0f) return;
        var (frame, beyond) = bound.Clip.Locate(time);
        foreach (ref readonly var channel in bound.Rotations.AsSpan())
        {
            var values = channel.Values;
            // A single value is constant over the whole clip. Otherwise, the frame from Locate
            // must leave frame + 1 within the array.
            var value = values.Length == 1 ? values[0] : Mix(values[frame], values[frame + 1], beyond);
            ref var total = ref RotationWeights[channel.Slot];
            ref var target = ref Rotations[channel.Slot];
            // With weights 1 and then 3, the second clip's share is 3 / 4. A third clip of weight
            // 4 gets 4 / 8, which reduces the first to 1 / 8 and the second to 3 / 8, so the
            // shares stay proportional to the weights.
            target = total == 0f ? value : MixNearer(target, value, weight / (total + weight));
            total += weight;
        }

        foreach (ref readonly var channel in bound.Vectors.AsSpan())
        {
            var values = channel.Values;
            var value = values.Length == 1 ? values[0] : Vector3.LerpUnclamped(values[frame], values[frame + 1], beyond);
            ref var total = ref VectorWeights[channel.Slot];
            ref var target = ref Vectors[channel.Slot];
            target = total == 0f ? value : Vector3.LerpUnclamped(target, value, weight / (total + weight));
            total += weight;
        }

        foreach (ref readonly var channel in bound.Shapes.AsSpan())
        {
            var values = channel.Values;
            var value = values.Length == 1 ? values[0] : values[frame] + (values[frame + 1] - values[frame]) * beyond;
            ref var total = ref ShapeWeights[channel.Slot];
            ref var target = ref Shapes[channel.Slot];
            target = total == 0f ? value : target + (value - target) * (weight / (total + weight));
            total += weight;
        }
    }

    /// <summary>Interpolates between two rotations along the shorter arc. The result isn't normalized.</summary>
    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    public static Quaternion MixNearer(Quaternion a, Quaternion b, float t)
    {
        var from = Unsafe.BitCast<Quaternion, Vector128<float>>(a);
        var to = Unsafe.BitCast<Quaternion, Vector128<float>>(b);
        // A quaternion and its negation are the same rotation. Without the flip, mixing (0, 0, 0,
        // 1) and (0, 0, 0, -1) halfway would give zero.
        if (Vector128.Dot(from, to) < 0f) to = -to;
        return Unsafe.BitCast<Vector128<float>, Quaternion>(from + (to - from) * t);
    }

    /// <summary>Returns the normalized rotation.</summary>
    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    public static Quaternion Unit(Quaternion rotation)
    {
        var vector = Unsafe.BitCast<Quaternion, Vector128<float>>(rotation);
        var sqrLength = Vector128.Dot(vector, vector);
        // A zero quaternion would cause a division by zero, so it becomes the identity.
        return sqrLength > 0f ? Unsafe.BitCast<Vector128<float>, Quaternion>(vector * (1f / MathF.Sqrt(sqrLength))) : Quaternion.Identity;
    }

    /// <summary>
    /// Unlike MixNearer, this doesn't flip signs, so neighbouring frames of a channel need matching
    /// signs to take the shorter arc.
    /// </summary>
    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    private static Quaternion Mix(Quaternion a, Quaternion b, float t)
    {
        var from = Unsafe.BitCast<Quaternion, Vector128<float>>(a);
        return Unsafe.BitCast<Vector128<float>, Quaternion>(from + (Unsafe.BitCast<Quaternion, Vector128<float>>(b) - from) * t);
    }

    private static void Scale(float[] from, float[] to, float factor)
    {
        for (var i = 0; i < from.Length; i++) to[i] = from[i] * factor;
    }
}
