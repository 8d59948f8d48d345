using System;
using System.Collections.Generic;
using System.Linq;
using Engine;
using QuenbyCore.Identifiable;
using QuenbyCore.State;

/// <summary>
/// A block that slides until something stops it, and then sends a signal. The rotation of another object determines the direction. A moving
/// object can carry the block.
/// </summary>
public sealed class GridSliderPingable : GridMoverPingable
{
    /// <summary>The object that determines the direction of the slide. The block slides in the direction of the object's back.</summary>
    public ControlledTransform directionTransform = null!;

    /// <summary>Sent after every slide, and also if a slide can't begin.</summary>
    public BehaviourTriggerCollection onMoveFinished = new();

    /// <summary>The object that carries the block while <see cref="isParented"/> is true.</summary>
    public Transform? parent;
    public bool isParented;

    private bool wasRunning;
    private bool wasParented;
    private Vector3 parentStartPoint;
    private Vector3 startPoint;

    /// <summary>Direction of the next slide, with a length of one cell.</summary>
    public Vector2 StoredDirection { get; private set; }

    public override IEnumerable<IActivationNode> Receivers => base.Receivers.Concat(onMoveFinished.Receivers);

    protected override void OnStart()
    {
        base.OnStart();
        StoredDirection = CalcDirection();
    }

    protected override void OnPhysicsStep()
    {
        base.OnPhysicsStep();
        var hasFinished = wasRunning && !IsRunning;
        wasRunning = IsRunning;
        if (hasFinished) onMoveFinished.Invoke(this, true, 0f);
        Ride();
    }

    // If a move is refused while the block is sliding, this isn't reported as a failure. The slide continues and reports its own end.
    public override void MoveFailed()
    {
        if (IsRunning || wasRunning) return;
        base.MoveFailed();
        onMoveFinished.Invoke(this, true, 0f);
    }

    public override void AppearPinged(ErrorLessStateBehaviour? sender, PingParameter parameter)
    {
        switch (parameter.parameterType)
        {
            case PingParameterType.None:
                RefreshGridPosition();
                MoveContinuously((int)StoredDirection.x, (int)StoredDirection.y, isPlayerMove: false);
                break;
            case PingParameterType.Bool:
                active = parameter.boolParameter;
                break;
            case PingParameterType.Int:
                StoredDirection = CalcDirection();
                break;
            case PingParameterType.BoolExtra1:
                isParented = parameter.boolParameterExtra1;
                break;
            default:
                LogWrongTypeError(parameter);
                break;
        }
    }

    private Vector2 CalcDirection()
    {
        if (!directionTransform.Exists()) return default;
        var back = -directionTransform.Forward;
        return (MathF.Abs(back.x) >= MathF.Abs(back.z) ? new Vector2(back.x, 0f) : new Vector2(0f, back.z)).Normalized;
    }

    private void Ride()
    {
        if (isParented != wasParented)
        {
            parentStartPoint = parent.OrNull()?.Position ?? default;
            startPoint = Transform.Position;
        }

        wasParented = isParented;
        if (isParented && parent.Exists()) Body.MoveTo(startPoint + parent.Position - parentStartPoint);
    }

    public override void Propagate()
    {
        base.Propagate();
        onMoveFinished.Propagate(this, !IsRunning && wasRunning, 0f);
    }

    public override void SetState(IReader reader)
    {
        base.SetState(reader);
        wasRunning = IsRunning;
        if (directionTransform.Exists()) directionTransform.SetState(reader);
        (isParented, wasParented) = reader.ReadFlags();
        if (isParented)
        {
            parentStartPoint = reader.ReadVector3();
            startPoint = reader.ReadVector3();
            Transform.SetParent(null);
        }

        Body.Position = reader.ReadVector3();
        if (isParented && parent.Exists()) Transform.SetParent(parent);
        Ride();
        StoredDirection = CalcDirection();
    }

    public override void GetState(IWriter writer)
    {
        base.GetState(writer);
        if (directionTransform.Exists()) directionTransform.GetState(writer);
        writer.WriteFlags(isParented, wasParented);
        if (isParented)
        {
            writer.Write(parentStartPoint);
            writer.Write(startPoint);
        }

        writer.Write(Transform.Position);
    }
}
