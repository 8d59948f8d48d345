/*
 * Turns requested actions into states of the wind-up man and applies each state to his movement,
 * his animator and the trigger collections. Static calls reach the one registered instance;
 * Perform picks the next state from the action and from whether he carries something, and Enter
 * applies it. Every state except PoweredOff goes through Move, and the bracing states also start a
 * blend that OnFrame advances. Picking up and putting down end only when the animator leaves its
 * idle state, which calls Enter a second time. OnCreated must run before any action, because it
 * sets both the instance and the animator parameters.
 */
using System;
using System.Collections.Generic;
using System.Linq;
using Engine;
using QuenbyCore.Identifiable;
using QuenbyCore.State;
using QuenbyCore.Utility;

/// <summary>Controls the actions of the wind-up man and their animations.</summary>
public sealed class TrainManStateController : ErrorLessStateBehaviour, IActivationNode
{
    private const string IdleStateName = "Idle";

    public BehaviourTriggerCollection onMove = new("On Move");
    public BehaviourTriggerCollection onStopMove = new("On Stopped Moving");
    public ControlledAnimator controlledAnimator = null!;

    /// <summary>The wind-up man's initial state.</summary>
    public TrainManState state;

    private static TrainManStateController? instance;

    private readonly SafeAction<TrainManState, TrainManState> stateChanged = new();
    private AnimatorParameterWrapper<TrainManAnimatorParameter>? parameters;

    // Time at which the wind-up man started to change between leaning forward and standing upright, or null.
    private float? initTime;
    private float lerpTime;
    /// <summary>
    /// Start and end of the blend. BlendTo reads the start from the animator, so a blend begins at
    /// the value currently shown.
    /// </summary>
    private float locomotionFrom;
    private float locomotionTo;
    private float locomotionTimer;

    static TrainManStateController() => CleanStart.Register(static () => instance = null);

    /// <summary>
    /// Requests, not states: Idle and the two plain moves lead to different states depending on
    /// whether the wind-up man is carrying something.
    /// </summary>
    public enum TrainManAction
    {
        PowerDown = 0,
        Idle = 1,
        MoveForward = 2,
        MoveBackwards = 3,
        PickUp = 4,
        PutDown = 5,
        Brace = 6,
        MoveForwardFromBrace = 7,
    }

    /// <summary>Raised with the previous and the new state.</summary>
    public static event Action<TrainManState, TrainManState> StateChanged
    {
        // The handlers belong to the instance. Without one, subscribing does nothing and logs
        // nothing, so a subscriber has to come after OnCreated, and again for a new instance.
        add => Instance?.stateChanged.Subscribe(value);
        remove => Instance?.stateChanged.Unsubscribe(value);
    }

    /// <summary>
    /// Lets callers check for an instance without the error that Ensure logs.
    /// </summary>
    public static bool HasInstance => Instance is not null;
    public IEnumerable<IActivationNode> Receivers => onMove.Receivers.Concat(onStopMove.Receivers);

    private static TrainManStateController? Instance => instance.OrNull();
    /// <summary>
    /// Asks the movement rather than the state, so Propagate reports what the movement is currently
    /// set to.
    /// </summary>
    private static bool IsMoving => TrainManMovement.State != TrainManMovement.MovementState.Stopped;

    public static void PerformAction(TrainManAction action) => Ensure()?.Perform(action);

    /// <summary>Sets the speed of the walking animation relative to its normal speed.</summary>
    public static void SetSpeedMultiplier(float multiplier) =>
        Ensure()?.parameters?.SetFloat(TrainManAnimatorParameter.MovementSpeedFactor, multiplier);

    /// <summary>
    /// PickingUp counts as carrying and PuttingDown doesn't, so an action that interrupts either
    /// one continues as if it were finished: MoveForward during PickingUp gives ForwardCarrying,
    /// and during PuttingDown it gives Forward.
    /// </summary>
    public static bool IsCarryingState(TrainManState state) =>
        state is TrainManState.IdleCarrying or TrainManState.PickingUp or TrainManState.ForwardCarrying or TrainManState.BackwardsCarrying;

    protected override void OnCreated()
    {
        instance = this;
        parameters = new AnimatorParameterWrapper<TrainManAnimatorParameter>(controlledAnimator);
    }

    protected override void OnStart()
    {
        base.OnStart();
        // Derives the parameters directly from the state, because Enter returns early when the
        // state doesn't change. No trigger or event is raised here. IdleCarrying, for example,
        // gives PoweredOn true and LocomotionState 1.
        parameters!.SetBool(TrainManAnimatorParameter.PoweredOn, state != TrainManState.PoweredOff);
        parameters.SetFloat(TrainManAnimatorParameter.LocomotionState, IsCarryingState(state) ? 1f : 0f);
        // Without this listener, PickingUp and PuttingDown would last until another action
        // replaced them.
        controlledAnimator.AddStateExitListener(IdleStateName, OnIdleExit);
        ActivatableManager.RegisterSender(this);
    }

    protected override void OnFrame()
    {
        if (initTime is not { } start) return;
        if (Time.Now < start + lerpTime)
        {
            locomotionTimer += Time.Delta * lerpTime;
            parameters!.SetFloat(TrainManAnimatorParameter.LocomotionState,
                Interpolate.Lerp(locomotionFrom, locomotionTo, locomotionTimer));
        }
        else
        {
            (locomotionTimer, initTime) = (0f, null);
        }
    }

    protected override void OnDestroyed()
    {
        // Another controller may have registered itself in the meantime; its registration must
        // survive the destruction of this one.
        if (ReferenceEquals(instance, this)) instance = null;
    }

    public void Propagate()
    {
        onMove.Propagate(this, IsMoving, 0f);
        onStopMove.Propagate(this, !IsMoving, 0f);
    }

    /// <summary>
    /// Returns the instance, or logs an error and returns null. The callers use a null-conditional
    /// call, so their request is then dropped.
    /// </summary>
    private static TrainManStateController? Ensure()
    {
        if (Instance is { } controller) return controller;
        Log.ErrorNoContext("Train Main State Controller does not have instance");
        return null;
    }

    private void Perform(TrainManAction action)
    {
        // Evaluated on the state before the action. PoweredOff isn't a carrying state, so
        // PowerDown during ForwardCarrying followed by Idle ends in Idle, not in IdleCarrying.
        var carries = IsCarryingState(state);
        Enter(action switch
        {
            TrainManAction.PowerDown => TrainManState.PoweredOff,
            TrainManAction.Idle => carries ? TrainManState.IdleCarrying : TrainManState.Idle,
            TrainManAction.MoveForward => carries ? TrainManState.ForwardCarrying : TrainManState.Forward,
            TrainManAction.MoveBackwards => carries ? TrainManState.BackwardsCarrying : TrainManState.Backwards,
            TrainManAction.PickUp => TrainManState.PickingUp,
            TrainManAction.PutDown => TrainManState.PuttingDown,
            TrainManAction.Brace => TrainManState.ForwardBracing,
            TrainManAction.MoveForwardFromBrace => TrainManState.ForwardFromBracing,
            _ => state,
        });
    }

    private void Enter(TrainManState next)
    {
        // Repeating an action in the same state has no effect: no trigger fires, and a running
        // blend isn't restarted. An unknown action also ends here, because Perform maps it to the
        // current state.
        if (next == state) return;
        var previous = state;
        // Set before the triggers in Move fire, so that receivers which request an action or ask
        // for the state already work with the new one.
        state = next;
        switch (next)
        {
            case TrainManState.PoweredOff:
                parameters!.SetInt(TrainManAnimatorParameter.MoveDirection, 0);
                parameters.SetBool(TrainManAnimatorParameter.PoweredOn, false);
                break;
            case TrainManState.Idle:
                Move(0, locomotion: 0f);
                break;
            case TrainManState.IdleCarrying:
                Move(0, locomotion: 1f);
                break;
            case TrainManState.PickingUp:
                // The locomotion value stays at 0, as for empty hands, until OnIdleExit enters
                // IdleCarrying, which sets it to 1. PuttingDown does the reverse and keeps 1 until
                // Idle sets 0.
                Move(0, locomotion: 0f);
                parameters!.SetTrigger(TrainManAnimatorParameter.Carry);
                break;
            case TrainManState.PuttingDown:
                Move(0, locomotion: 1f);
                parameters!.SetTrigger(TrainManAnimatorParameter.Drop);
                break;
            case TrainManState.Forward:
                Move(1, locomotion: 0f);
                break;
            case TrainManState.ForwardCarrying:
                Move(1, locomotion: 1f);
                break;
            case TrainManState.Backwards:
                Move(-1, locomotion: 0f);
                break;
            case TrainManState.BackwardsCarrying:
                Move(-1, locomotion: 1f);
                break;
            case TrainManState.ForwardBracing:
                // Uses the overload without a locomotion value, because setting one would make the
                // pose jump. BlendTo goes from the current value to -1, the leaning pose;
                // ForwardFromBracing goes back to 0, the upright one.
                Move(1);
                BlendTo(-1f);
                break;
            case TrainManState.ForwardFromBracing:
                Move(1);
                BlendTo(0f);
                break;
        }

        // Raised last, when the movement and the animator parameters already match the new state.
        stateChanged.Invoke(previous, next);
    }

    /// <summary>
    /// Sets the pose at once, without a blend: 0 is upright with empty hands, 1 is carrying.
    /// </summary>
    private void Move(int direction, float locomotion)
    {
        Move(direction);
        parameters!.SetFloat(TrainManAnimatorParameter.LocomotionState, locomotion);
    }

    /// <summary>
    /// Only the sign of the direction counts for the movement. The trigger fires on each call, even
    /// if the direction stays the same: going from Forward to ForwardBracing invokes onMove again,
    /// and PickingUp followed by IdleCarrying invokes onStopMove twice. PoweredOn is set here too,
    /// so any of these states also wakes him from PoweredOff.
    /// </summary>
    private void Move(int direction)
    {
        TrainManMovement.SetMovementType(direction switch
        {
            > 0 => TrainManMovement.MovementState.MovingForward,
            < 0 => TrainManMovement.MovementState.MovingBackwards,
            _ => TrainManMovement.MovementState.Stopped,
        });
        (direction == 0 ? onStopMove : onMove).Invoke(this, true, 0f);
        parameters!.SetInt(TrainManAnimatorParameter.MoveDirection, direction);
        parameters.SetBool(TrainManAnimatorParameter.PoweredOn, true);
    }

    /// <summary>
    /// Only records the start time and both end values; OnFrame writes the parameter.
    /// </summary>
    private void BlendTo(float locomotion)
    {
        (initTime, lerpTime) = (Time.Now, 2f);
        (locomotionFrom, locomotionTo) = (parameters!.GetFloat(TrainManAnimatorParameter.LocomotionState), locomotion);
    }

    /// <summary>
    /// Called when the animator leaves its idle state. Completes the change of state if the wind-up man is picking up or putting down an
    /// object.
    /// </summary>
    private void OnIdleExit()
    {
        // Other states ignore the exit. If he has started to walk while picking up, the state is
        // already ForwardCarrying and must not fall back to IdleCarrying.
        if (state == TrainManState.PickingUp) Enter(TrainManState.IdleCarrying);
        else if (state == TrainManState.PuttingDown) Enter(TrainManState.Idle);
    }

    /// <summary>Only restores the state, because the animator and the movement save themselves.</summary>
    public override void SetState(IReader reader) => state = (TrainManState)reader.ReadByte();

    /// <summary>
    /// Writes a single byte, which SetState reads back, so the values of TrainManState have to stay
    /// between 0 and 255.
    /// </summary>
    public override void GetState(IWriter writer) => writer.Write((byte)state);
}
