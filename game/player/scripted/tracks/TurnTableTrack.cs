using System;
using System.Collections.Generic;
using System.Linq;
using Engine;
using QuenbyCore.Identifiable;
using QuenbyCore.State;

/// <summary>
/// A turntable with a short track. It stops the wind-up man, holds him while rotating, and checks whether he can continue.
/// </summary>
public sealed class TurnTableTrack : ErrorLessStateBehaviour, IActivationNode
{
    private const float ConnectedWithin = 0.25f;

    public ControlledAnimator controlledAnimator = null!;
    public StepRotatorActivatable stepRotator = null!;
    public TrainTrackPath path = null!;

    /// <summary>The point on the track where the wind-up man stops.</summary>
    public Transform stopPoint = null!;

    /// <summary>Set while the wind-up man stands on the turntable without a track in front of him.</summary>
    public Variable isTrainManStuckVariable = Variable.IsTrainManStuck;
    public BehaviourTriggerCollection arrivalTargets = new("On Arrival");
    public BehaviourTriggerCollection departureTargets = new("On Departure");

    private AnimatorParameterWrapper<TurnTableTrackAnimatorParameter>? parameters;
    private Vector3? centerPosition;
    private Quaternion tableRotation = Quaternion.Identity;
    private float radius;
    private bool isTrainManOnPlatform;
    private bool isRotating;

    public IEnumerable<IActivationNode> Receivers => arrivalTargets.Receivers.Concat(departureTargets.Receivers);

    /// <summary>The end of the turntable's track that is in front of the wind-up man.</summary>
    public Transform? TrainManForwardControlPoint =>
        InFrontOf(path.StartTransform) > InFrontOf(path.EndTransform) ? path.StartTransform : path.EndTransform;

    public bool TrainManForwardControlPointHasConnection =>
        TrainManForwardControlPoint is { } point && TrainManMovement.GetClosestTrackEnd(point.Position, out var distance, path) is not null
            && distance < ConnectedWithin;

    public bool IsTrainManStuck => isTrainManOnPlatform && !TrainManForwardControlPointHasConnection;

    private static ControlledTransform? TrainMan => TrainManMovement.Transform;
    private Quaternion TableRotation => stepRotator.target!.Rotation;

    protected override void OnCreated() => radius = MathF.Max(DistanceFromStop(path.StartPosition), DistanceFromStop(path.EndPosition));

    protected override void OnStart()
    {
        base.OnStart();
        parameters = new AnimatorParameterWrapper<TurnTableTrackAnimatorParameter>(controlledAnimator);
        if (path.Count == 3) centerPosition = path[1].Position;
        stepRotator.OnRotatingChanged += OnRotatingChanged;
        TrainManMovement.Instance?.DestinationReached += OnDestinationReached;
        SaveManager.OnPostLoad += OnPostLoad;
        ActivatableManager.RegisterSender(this);
    }

    protected override void OnPhysicsStep()
    {
        if (TrainMan is not { } trainMan) return;
        if (isRotating) TurnTrainMan();
        var distance = Vector3.Distance(trainMan.Position, stopPoint.Position);
        parameters?.SetFloat(TurnTableTrackAnimatorParameter.Clamp, distance < radius ? distance / radius : 1f);
    }

    public void Propagate()
    {
        arrivalTargets.Propagate(this, isTrainManOnPlatform, 0f);
        departureTargets.Propagate(this, !isTrainManOnPlatform, 0f);
    }

    private void OnDestinationReached(Transform point, MovementDirection direction)
    {
        var wasOnPlatform = isTrainManOnPlatform;
        isTrainManOnPlatform = ReferenceEquals(point, stopPoint);
        if (isTrainManOnPlatform)
        {
            TrainManStateController.PerformAction(TrainManStateController.TrainManAction.Idle);
            tableRotation = TableRotation;
            TurnTrainMan();
        }

        if (isTrainManOnPlatform != wasOnPlatform) TellWhetherStuck();
        arrivalTargets.Invoke(this, isTrainManOnPlatform, 0f);
        departureTargets.Invoke(this, !isTrainManOnPlatform, 0f);
    }

    private void OnRotatingChanged(bool rotating)
    {
        isRotating = rotating;
        if (rotating || !isTrainManOnPlatform) return;
        TurnTrainMan();
        TellWhetherStuck();
    }

    /// <summary>
    /// Takes the turntable's loaded rotation as the new reference. The wind-up man on it must not be rotated by the difference from the
    /// previous one, because his own rotation has been loaded as well.
    /// </summary>
    private void OnPostLoad()
    {
        tableRotation = TableRotation;
        if (!isTrainManOnPlatform) return;
        TurnTrainMan();
        TellWhetherStuck();
    }

    /// <summary>Rotates the wind-up man by as much as the turntable has rotated since the last call.</summary>
    private void TurnTrainMan()
    {
        if (!isTrainManOnPlatform || TrainMan is not { } trainMan) return;
        trainMan.Rotation = TableRotation * Quaternion.Inverse(tableRotation) * trainMan.Rotation;
        trainMan.Position = centerPosition ?? trainMan.Position;
        tableRotation = TableRotation;
    }

    private void TellWhetherStuck() => VariableManager.Set(isTrainManStuckVariable, (byte)(IsTrainManStuck ? 1 : 0));

    private float DistanceFromStop(Vector3? end) => end is { } place ? Vector3.Distance(stopPoint.Position, place) : 0f;

    private static float InFrontOf(Transform? point) => point is null || TrainMan is not { } trainMan
        ? float.NegativeInfinity
        : Vector3.Dot(trainMan.Forward, (point.Position - trainMan.Position).Normalized);

    public override void SetState(IReader reader) => isTrainManOnPlatform = reader.ReadBoolean();
    public override void GetState(IWriter writer) => writer.Write(isTrainManOnPlatform);
}
