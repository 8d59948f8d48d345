using System;
using System.Collections.Generic;
using System.Linq;
using Engine;
using QuenbyCore.Identifiable;
using QuenbyCore.State;

/// <summary>
/// A block that slides until something stops it, to where its pointer shows, and tells when it is over. It can ride on something
/// else that moves.
/// </summary>
public sealed class GridSliderPingable : GridMoverPingable
{
    /// <summary>Shows the way with its back.</summary>
    public ControlledTransform directionTransform = null!;

    /// <summary>After every slide, and when one cannot begin.</summary>
    public BehaviourTriggerCollection onMoveFinished = new();

    /// <summary>What it rides on, as long as it does.</summary>
    public Transform? parent;
    public bool isParented;

    private bool wasRunning;
    private bool wasParented;
    private Vector3 parentStartPoint;
    private Vector3 startPoint;

    /// <summary>One cell in the direction of the next slide.</summary>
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

    // A refusal on the way is none: the slide that is under way goes on, and ends with its own report.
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
