/*
 * Converts between the stored ScaleVector and a local scale for a source object, with the type
 * field deciding what the vector is relative to. GetDestinationScale and SetLocalScaleVector are
 * opposite directions of one conversion, so a change to one switch needs the matching change in
 * the other.
 */
using System;
using Engine;

namespace QuenbyCore.Utility;

/// <summary>The target of a scaling: relative to another object, in world space, or relative to the parent.</summary>
[Serializable]
public abstract class ScaleTarget
{
    public Transform? transformTarget;
    public ScaleTargetType type;

    public enum ScaleTargetType
    {
        Transform = 0,
        WorldScale = 1,
        LocalScale = 2,
    }

    public abstract Vector3 ScaleVector { get; set; }

    /// <summary>
    /// A target scale of (2, 2, 2) with a ScaleVector of (3, 3, 3) gives a destination of (6, 6,
    /// 6); without a target the factor is one.
    /// </summary>
    public Vector3 TransformLocalScale => transformTarget.OrNull()?.LocalScale ?? Vector3.One;

    /// <summary>Returns the target as a local scale.</summary>
    public Vector3 GetDestinationScale(Transform? source) => type switch
    {
        ScaleTargetType.WorldScale => source.ParentInverseTransformVector(ScaleVector),
        ScaleTargetType.Transform => Vector3.Scale(TransformLocalScale, ScaleVector),
        _ => ScaleVector,
    };

    public void SetLocalScaleVector(Vector3 localScale, Transform? source) => ScaleVector = type switch
    {
        ScaleTargetType.WorldScale => source.ParentTransformVector(localScale),
        ScaleTargetType.Transform => Vector3Utility.InverseScale(localScale, TransformLocalScale),
        _ => localScale,
    };

    public void Clear()
    {
        transformTarget = null;
        type = ScaleTargetType.LocalScale;
        ScaleVector = Vector3.One;
    }

    /// <summary>
    /// Other types don't use transformTarget, so they have nothing to report.
    /// </summary>
    public string? ErrorCheck(Transform? source) => type == ScaleTargetType.Transform ? TargetProblem.Of(transformTarget, source) : null;
}
