using System;
using System.Collections.Generic;
using System.Linq;
using Engine;
using QuenbyCore.Identifiable;
using QuenbyCore.State;
using QuenbyCore.Utility;

/// <summary>Moves the wind-up man along the tracks, and reports each point that he reaches.</summary>
public sealed partial class TrainManMovement : PingableStateBehaviour
{
    /// <summary>Inverse of the speed of the walking animation, which is 3 metres per second.</summary>
    private const float BASE_MOVE_SPEED_INVERSE = 0.33365586f;

    public ControlledTransform controlledTransform = null!;

    /// <summary>Intended speed in units per second; <see cref="movementSpeedAcceleration"/> is the acceleration.</summary>
    public float movementSpeed;
    public float movementSpeedAcceleration;

    private static TrainManMovement? instance;

    private readonly SafeAction<Transform, MovementDirection> destinationReached = new();
    private TrainTrackPath[] trainTrackPaths = [];
    private MovementState state;
    private TrainTrackPointTargetInterpolation controlPointTarget;
    private float baseMovementSpeed;
    private float currentMovementSpeed;

    /// <summary>Progress to the next point, 0 to 1.</summary>
    private float t;

    static TrainManMovement() => CleanStart.Register(static () => instance = null);

    /// <summary>Directions of movement. Saves store the numeric values.</summary>
    public enum MovementState
    {
        Stopped = 0,
        MovingForward = 1,
        MovingBackwards = 2,
    }

    /// <summary>Raised when the wind-up man reaches a point, with his direction along the track.</summary>
    public event Action<Transform, MovementDirection> DestinationReached
    {
        add => destinationReached.Subscribe(value);
        remove => destinationReached.Unsubscribe(value);
    }

    /// <summary>Null if the scene has none.</summary>
    public static TrainManMovement? Instance => instance.OrNull();

    public static MovementState State => Instance?.state ?? MovementState.Stopped;
    public static new ControlledTransform? Transform => Instance?.controlledTransform.OrNull();

    /// <summary>All tracks of the scene, always in the same order.</summary>
    public static TrainTrackPath[] TrainTrackPaths => Instance?.trainTrackPaths ?? [];

    public float TSpeed => currentMovementSpeed / controlPointTarget.Distance;

    /// <summary>Starts or stops the wind-up man.</summary>
    public static void SetMovementType(MovementState state) => Instance?.SetOut(state);

    /// <summary>Sends the wind-up man straight to a point on a track.</summary>
    public static void SetMovementType(int pathIndex, int trackIndex) => Instance?.GoTo(pathIndex, trackIndex);

    public static MovementDirection GetMoveDirection(MovementState state) =>
        state == MovementState.MovingBackwards ? MovementDirection.Back : MovementDirection.Forward;

    protected override void OnCreated()
    {
        instance = this;
        baseMovementSpeed = movementSpeed;
        var paths = new List<TrainTrackPath>();
        SceneObject.FindAll(paths);
        // Sorted, because saves store a track's index and the search returns the tracks in a varying order.
        trainTrackPaths = [.. paths.Where(static path => path.Count > 0).OrderBy(static path => path.Identifier)];
    }

    protected override void OnPhysicsStep()
    {
        if (state == MovementState.Stopped || trainTrackPaths.Length == 0) return;
        currentMovementSpeed = MathUtility.MoveTowards(currentMovementSpeed, movementSpeed, movementSpeedAcceleration * Time.Delta);
        TrainManStateController.SetSpeedMultiplier(currentMovementSpeed * BASE_MOVE_SPEED_INVERSE);
        var left = Walk(currentMovementSpeed * Time.Delta);
        // The wind-up man has reached a point before the end of this step. He walks the remaining distance from there.
        if (left > 0f && state != MovementState.Stopped) Walk(left);
    }

    protected override void OnDestroyed()
    {
        if (ReferenceEquals(instance, this)) instance = null;
    }

    protected override bool Accepts(PingParameterType type) => type == PingParameterType.Float;

    public override void AppearPinged(ErrorLessStateBehaviour? sender, PingParameter parameter) => movementSpeed = parameter.floatParameter;

    /// <summary>Moves the wind-up man towards the next point. Returns the rest of the step on arrival.</summary>
    private float Walk(float step)
    {
        float distance = controlPointTarget.Distance, left = step - distance * (1f - t);
        t = left >= 0f ? 1f : t + step / distance;
        controlledTransform.Position = controlPointTarget.GetPosition(t);
        controlledTransform.Rotation = controlPointTarget.GetRotation(t, flip: state == MovementState.MovingBackwards);
        if (t < 1f) return 0f;
        Reach();
        return left;
    }

    private void Reach()
    {
        var reached = controlPointTarget.Destination;
        Vector3 position = controlledTransform.Position;
        var rotation = controlledTransform.Rotation;
        t = 0f;
        controlPointTarget = reached.IsPassingEdgeOfTrack
            ? GetNearestControlPoint(position, rotation, GetMoveDirection(state))
            : new TrainTrackPointTargetInterpolation(reached.GetNext(), position, rotation);
        // Raised last, because a receiver may redirect or stop the wind-up man.
        destinationReached.Invoke(reached.DestinationPoint.Transform, reached.MovementDirection);
    }

    private void SetOut(MovementState state)
    {
        this.state = state;
        if (state == MovementState.Stopped)
        {
            currentMovementSpeed = 0f;
            return;
        }

        if (trainTrackPaths.Length == 0)
        {
            this.Error("The wind-up man can't drive, because the field \"trainTrackPaths\" is empty.");
            return;
        }

        Vector3 position = controlledTransform.Position;
        var rotation = controlledTransform.Rotation;
        var direction = GetMoveDirection(state);
        t = 0f;
        controlPointTarget = FindWayAlongTrack(position, rotation, direction) ?? GetNearestControlPoint(position, rotation, direction);
    }

    private void GoTo(int pathIndex, int trackIndex)
    {
        if ((uint)pathIndex >= (uint)trainTrackPaths.Length || (uint)trackIndex >= (uint)trainTrackPaths[pathIndex].Count)
        {
            this.Error("The wind-up man can't drive to point {0} of track {1}, which doesn't exist.", trackIndex, pathIndex);
            return;
        }

        if (state == MovementState.Stopped)
        {
            currentMovementSpeed = 0f;
            return;
        }

        t = 0f;
        var target = new TrainTrackPointTarget(new TrainTrackPoint(pathIndex, trackIndex), GetMoveDirection(state));
        controlPointTarget = new TrainTrackPointTargetInterpolation(target, controlledTransform.Position, controlledTransform.Rotation);
    }

    public override void GetState(IWriter writer)
    {
        bool isBaseSpeed = movementSpeed == baseMovementSpeed, isFullSpeed = currentMovementSpeed == movementSpeed;
        writer.WriteFlags(isBaseSpeed, isFullSpeed);
        writer.Write((byte)state);
        if (!isBaseSpeed) writer.Write(movementSpeed);
        if (state == MovementState.Stopped) return;
        writer.Write(t);
        controlPointTarget.Write(writer);
        if (!isFullSpeed) writer.Write(currentMovementSpeed);
    }

    public override void SetState(IReader reader)
    {
        var (isBaseSpeed, isFullSpeed) = reader.ReadFlags();
        state = (MovementState)reader.ReadByte();
        movementSpeed = isBaseSpeed ? baseMovementSpeed : reader.ReadSingle();
        (t, currentMovementSpeed) = (0f, 0f);
        if (state == MovementState.Stopped) return;
        t = reader.ReadSingle();
        controlPointTarget = TrainTrackPointTargetInterpolation.Read(reader);
        currentMovementSpeed = isFullSpeed ? movementSpeed : reader.ReadSingle();
        if ((uint)controlPointTarget.Destination.DestinationPoint.PathIndex >= (uint)trainTrackPaths.Length) SetOut(MovementState.Stopped);
    }
}
