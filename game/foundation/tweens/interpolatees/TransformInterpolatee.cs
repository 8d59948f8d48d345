using System;
using Engine;
using QuenbyCore.Identifiable;

/// <summary>
/// Lets a tween move, rotate and scale an object to the placement of a target. Both placements are read when the object is created or first
/// moved.
/// </summary>
public sealed class TransformInterpolatee : Interpolatee
{
    public ControlledTransform? transformToModify;
    public Transform? originTransform;
    public Transform? targetTransform;

    /// <summary>Whether this component's own object is moved instead of <see cref="transformToModify"/>.</summary>
    public bool useSelf = true;

    private TransformInformation from;
    private TransformInformation to;
    private bool isReady;

    protected override void OnCreated() => MakeReady();

    // Also called when a tween sets the value, which can happen before the engine has initialized this component.
    private void MakeReady()
    {
        if (isReady) return;
        isReady = true;
        if (!transformToModify.Exists()) transformToModify = Get<ControlledTransform>();
        if (transformToModify is null) this.Error("Missing transform to modify!");
        if (!originTransform.Exists()) originTransform = transformToModify?.Transform;
        from = originTransform is { } origin ? new TransformInformation(origin.LocalPosition, origin.LocalRotation, origin.LocalScale)
            : TransformInformation.None;
        to = GetTarget(transformToModify?.Transform.Parent);
    }

    protected override void Apply(float value)
    {
        MakeReady();
        if ((useSelf ? Transform : transformToModify.OrNull()?.Transform) is not { } moved) return;
        value = Math.Clamp(value, 0f, 1f);
        moved.LocalPosition = Vector3.Lerp(from.position, to.position, value);
        moved.LocalRotation = Quaternion.Lerp(from.rotation, to.rotation, value);
        moved.LocalScale = Vector3.Lerp(from.scale, to.scale, value);
    }

    private TransformInformation GetTarget(Transform? parent)
    {
        if (!targetTransform.Exists()) return TransformInformation.None;
        var scale = targetTransform.WorldScale;
        if (!parent.Exists()) return new TransformInformation(targetTransform.Position, targetTransform.Rotation, scale);
        // On an axis on which the parent's scale is 0, the relative scale can't be calculated, so the target's local scale is used.
        var parentScale = parent.WorldScale;
        for (var axis = 0; axis < 3; axis++)
            scale[axis] = parentScale[axis] == 0f ? targetTransform.LocalScale[axis] : scale[axis] / parentScale[axis];
        return new TransformInformation(parent.InverseTransformPoint(targetTransform.Position),
            Quaternion.Inverse(parent.Rotation) * targetTransform.Rotation, scale);
    }

    public readonly struct TransformInformation(Vector3 position, Quaternion rotation, Vector3 scale)
    {
        public static readonly TransformInformation None = new(Vector3.Zero, Quaternion.Identity, Vector3.One);

        public readonly Vector3 position = position;
        public readonly Quaternion rotation = rotation;
        public readonly Vector3 scale = scale;
    }
}
