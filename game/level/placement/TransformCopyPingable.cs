using System;
using Engine;
using QuenbyCore.Identifiable;
using QuenbyCore.State;

/// <summary>Copies the position and rotation of one object to another, once or continuously.</summary>
public sealed class TransformCopyPingable : PingableStateBehaviour
{
    /// <summary>Tag by which the target is found. With "Untagged", <see cref="target"/> is used.</summary>
    public Tag autofillTarget;

    public Transform? target;
    public TransformValues copyValues;
    public TransformDirection transformDirection;

    /// <summary>
    /// Distance in front of the target at which this object is placed when it copies the target's position. Not used for targets with a
    /// ControlledTransform.
    /// </summary>
    public float forwardOffset;

    public bool usePhysicsStep;
    public bool activated;

    private ControlledTransform? controlledTransform;

    [Flags]
    public enum TransformValues
    {
        Rotation = 1,
        Position = 2,
    }

    public enum TransformDirection
    {
        TargetToThis = 0,
        ThisToTarget = 1,
    }

    public bool CopyPosition => (copyValues & TransformValues.Position) != 0;
    public bool CopyRotation => (copyValues & TransformValues.Rotation) != 0;

    protected override void OnStart()
    {
        base.OnStart();
        if (autofillTarget == Tag.Player) target = PlayerManager.Transform;
        else if (autofillTarget != Tag.Untagged) target = FindTarget();
        controlledTransform = target.OrNull()?.Get<ControlledTransform>();
    }

    public override void AppearPinged(ErrorLessStateBehaviour? sender, PingParameter parameter)
    {
        if (parameter.parameterType == PingParameterType.Bool) activated = parameter.boolParameter;
        else if (parameter.parameterType == PingParameterType.None) SetTransform(Transform.Position, Transform.Rotation);
        else LogWrongTypeError(parameter);
    }

    protected override void OnFrame()
    {
        if (activated && !usePhysicsStep) SetTransform(Transform.Position, Transform.Rotation);
    }

    protected override void OnPhysicsStep()
    {
        if (activated && usePhysicsStep) SetTransform(Transform.Position, Transform.Rotation);
    }

    /// <summary>
    /// Moves the target to the given position and rotation, or this object to the target, depending on <see cref="transformDirection"/>.
    /// </summary>
    public void SetTransform(Vector3 position, Quaternion rotation)
    {
        if (transformDirection == TransformDirection.ThisToTarget) TakePose();
        else if (controlledTransform.Exists())
        {
            if (CopyPosition) controlledTransform.Position = position;
            if (CopyRotation) controlledTransform.Rotation = rotation;
        }
        else if (target.Exists())
        {
            if (CopyPosition) target.Position = position;
            if (CopyRotation) target.Rotation = rotation;
        }
    }

    private void TakePose()
    {
        if (!target.Exists()) return;
        if (CopyPosition) Transform.Position = controlledTransform.OrNull()?.Position ?? target.Position + target.Forward * forwardOffset;
        if (CopyRotation) Transform.Rotation = controlledTransform.OrNull()?.Rotation ?? target.Rotation;
    }

    private Transform? FindTarget()
    {
        if (TagUtility.FindWithTag(autofillTarget) is { } found) return found.Transform;
        this.Error("Could not find object with tag {0}", TagUtility.TAG_NAMES[(int)autofillTarget]);
        return null;
    }

    public override void SetState(IReader reader)
    {
        activated = reader.ReadBoolean();
        if (activated)
        {
            SetTransform(Transform.Position, Transform.Rotation);
        }
        else if (target.Exists() || reader.HasMore())
        {
            // The saved position and rotation must be read even if the target no longer exists.
            var (position, rotation) = (reader.ReadVector3(), reader.ReadQuaternion());
            // The save manager places the hero itself, because he may have been in the air when the game was saved.
            if (transformDirection == TransformDirection.ThisToTarget || autofillTarget != Tag.Player) SetTransform(position, rotation);
        }
    }

    public override void GetState(IWriter writer)
    {
        writer.Write(activated);
        if (activated || !target.Exists()) return;
        writer.Write(controlledTransform.OrNull()?.Position ?? target.Position);
        writer.Write(controlledTransform.OrNull()?.Rotation ?? target.Rotation);
    }
}
