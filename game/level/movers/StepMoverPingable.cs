using System;
using System.Collections.Generic;
using System.Linq;
using Engine;
using QuenbyCore.Identifiable;
using QuenbyCore.State;
using QuenbyCore.Utility;

/// <summary>Moves an object to the next stop with each ping, like a lift. Sends signals at departure and arrival.</summary>
public sealed class StepMoverPingable : PingableStateBehaviour
{
    private const int AtEndBit = 0;
    private const int BeyondOriginBit = 1;
    private const int TransmitBit = 2;
    private const int StartInvokedBit = 3;
    private const int StopInvokedBit = 4;

    public Interpolation interpolation;
    public UpdateMode updateMode;

    /// <summary>Speed in metres per second. Not used if every move takes <see cref="movementDuration"/>.</summary>
    public float movementSpeed = 2f;

    public bool fixedDuration;
    public float movementDuration = 1f;

    /// <summary>Index of the stop at which the object starts. The first ping without a parameter always moves it to stop 1.</summary>
    public int startState;

    public Transform stateParent = null!;

    public bool transmit = true;
    public BehaviourTriggerCollection startTargets = new("On Start Move");
    public BehaviourTriggerCollection stopTargets = new("On Stop Move");

    private float baseSpeed;
    private Vector3[] states = [];
    private Vector3 origin;
    private int state;
    private float t;
    private float tSpeed;

    /// <summary>Contrary to this field's name, it is true while the object is moving, until the arrival has been reported.</summary>
    private bool destinationReached;

    private bool startWasInvoked;
    private bool stopWasInvoked;

    public Clock UpdateClock => CoreMigrationUtility.UpdateModeToClock(updateMode);
    public override IEnumerable<IActivationNode> Receivers => startTargets.Receivers.Concat(stopTargets.Receivers);

    protected override void OnCreated()
    {
        base.OnCreated();
        baseSpeed = movementSpeed;
        if (stateParent.Exists()) states = stateParent.GetChildren().Select(static stop => stop.Position).ToArray();
        else this.Error("Missing move states for {0}", Name);
        if (states.Length > 0) origin = states[Math.Clamp(startState, 0, states.Length - 1)];
    }

    protected override void OnStart()
    {
        base.OnStart();
        ActivatableManager.RegisterSender(this);
    }

    protected override bool Accepts(PingParameterType type) =>
        type is PingParameterType.None or PingParameterType.Bool or PingParameterType.Int or PingParameterType.Float;

    public override void AppearPinged(ErrorLessStateBehaviour? sender, PingParameter parameter)
    {
        switch (parameter.parameterType)
        {
            case PingParameterType.None:
                if (states.Length > 0) SetDestination((state + 1) % states.Length, 0f);
                break;
            case PingParameterType.Bool:
                transmit = parameter.boolParameter;
                break;
            case PingParameterType.Int:
                SetDestination(parameter.intParameter, 0f);
                break;
            case PingParameterType.Float:
                SetMoveSpeed(parameter.floatParameter);
                break;
            default:
                LogWrongTypeError(parameter);
                break;
        }
    }

    /// <summary>Starts a move from the current position to a stop.</summary>
    public void SetDestination(int state, float t)
    {
        if (!states.IsInRange(state))
        {
            this.Warning("The object can't move to its stop {0}. Its stops are numbered 0 to {1}.", state, states.Length - 1);
            return;
        }

        if (state != this.state)
        {
            startTargets.Invoke(this, true, 0f);
            startWasInvoked = destinationReached = true;
        }

        origin = Transform.Position;
        this.state = state;
        this.t = t;
        tSpeed = GetProgressSpeed();
        UpdatePosition();
    }

    public void SetMoveSpeed(float speed) => movementSpeed = speed;

    protected override void OnFrame()
    {
        if (!UpdateClock.UsePhysicsStep()) Advance();
    }

    protected override void OnPhysicsStep()
    {
        if (UpdateClock.UsePhysicsStep()) Advance();
    }

    private void Advance()
    {
        if (!transmit || states.Length == 0 || !UpdateClock.TryGetStep(out var delta)) return;
        var lastT = t;
        t = MathUtility.MoveTowards(t, 1f, tSpeed, delta);
        if (t == 1f && t > lastT && destinationReached)
        {
            destinationReached = false;
            stopTargets.Invoke(this, true, 0f);
            stopWasInvoked = true;
        }

        UpdatePosition();
    }

    private void UpdatePosition() => Transform.Position = Interpolate.Get(origin, states[state], t, interpolation);

    private float GetProgressSpeed() =>
        fixedDuration ? 1f / (movementDuration + float.Epsilon)
            : MathUtility.ZeroCheckingMultiply(movementSpeed, 1f / Vector3.Distance(origin, states[state]));

    public override void Propagate()
    {
        startTargets.Propagate(this, startWasInvoked, 0f);
        stopTargets.Propagate(this, stopWasInvoked, 0f);
    }

    public override void SetState(IReader reader)
    {
        origin = reader.ReadVector3();
        state = reader.ReadByte();
        var pack = reader.ReadByte();
        transmit = BooleanPacker.Get(pack, TransmitBit);
        startWasInvoked = BooleanPacker.Get(pack, StartInvokedBit);
        stopWasInvoked = BooleanPacker.Get(pack, StopInvokedBit);
        t = !BooleanPacker.Get(pack, AtEndBit) ? reader.ReadSingle() : BooleanPacker.Get(pack, BeyondOriginBit) ? 1f : 0f;
        // A speed set by a ping isn't saved. The original one is restored, so that loading a save gives the same result during play as
        // after a restart of the game.
        movementSpeed = baseSpeed;
        if (states.Length == 0) return;
        state = Math.Min(state, states.Length - 1);

        // A move that was interrupted by saving continues after loading. Its arrival is reported, because other components may wait for it.
        // There is no report if the start of the move wasn't reported either, or if the object was already at the stop.
        var isUnderWay = t < 1f && (t > 0f || startWasInvoked);
        destinationReached = isUnderWay && startWasInvoked && origin != states[state];
        tSpeed = isUnderWay ? GetProgressSpeed() : 0f;
        UpdatePosition();
    }

    public override void GetState(IWriter writer)
    {
        writer.Write(origin);
        writer.WriteByte(state);
        var isAtEnd = t is 0f or 1f;
        var pack = BooleanPacker.Set(0, AtEndBit, isAtEnd);
        pack = BooleanPacker.Set(pack, BeyondOriginBit, t != 0f);
        pack = BooleanPacker.Set(pack, TransmitBit, transmit);
        pack = BooleanPacker.Set(pack, StartInvokedBit, startWasInvoked);
        pack = BooleanPacker.Set(pack, StopInvokedBit, stopWasInvoked);
        writer.Write(pack);
        if (!isAtEnd) writer.Write(t);
    }
}
