/*
 * Compares each point that TrainManMovement reports through DestinationReached with a list of
 * trigger points, and invokes the triggers of the entries whose point and direction both match. A
 * bool ping switches this on or off through transmit. The flags in wasActivated share their
 * indexes with the trigger list, are saved together with transmit, and supply the values that
 * Propagate passes on.
 */
using System;
using System.Collections.Generic;
using System.Linq;
using Engine;
using QuenbyCore.Identifiable;
using QuenbyCore.State;

/// <summary>Sends signals when the wind-up man passes certain points of the tracks.</summary>
public sealed class ControlPointReachedRelay : PingableStateBehaviour
{
    public TriggerPoint[] trackControlPointTrigger = [new()];
    public bool transmit = true;

    /// <summary>
    /// Once true, a flag stays true until a load overwrites it.
    /// </summary>
    private bool[] wasActivated = [];

    public override IEnumerable<IActivationNode> Receivers => trackControlPointTrigger.SelectMany(static point => point.triggers.Receivers);

    /// <summary>A point, and the direction in which it has to be passed.</summary>
    [Serializable]
    public sealed class TriggerPoint
    {
        public Transform? trackControlPoint;
        public MovementDirection movementDirection = MovementDirection.Forward;
        public BehaviourTriggerCollection triggers = new("Track Control Point Reached");
    }

    /// <summary>
    /// Must run before Propagate indexes the flags or SetState reads into them.
    /// </summary>
    protected override void OnCreated() => wasActivated = new bool[trackControlPointTrigger.Length];

    protected override void OnStart()
    {
        base.OnStart();
        TrainManMovement.Instance?.DestinationReached += OnDestinationReached;
        ActivatableManager.RegisterSender(this);
    }

    protected override bool Accepts(PingParameterType type) => type == PingParameterType.Bool;

    public override void AppearPinged(ErrorLessStateBehaviour? sender, PingParameter parameter) => transmit = parameter.boolParameter;

    public override void Propagate()
    {
        for (var i = 0; i < trackControlPointTrigger.Length; i++) trackControlPointTrigger[i].triggers.Propagate(this, wasActivated[i], 0f);
    }

    private void OnDestinationReached(Transform point, MovementDirection direction)
    {
        // Points reached while transmit is false are lost: no flag is set, and switching it on
        // later doesn't send them.
        if (!transmit) return;
        for (var i = 0; i < trackControlPointTrigger.Length; i++)
        {
            var trigger = trackControlPointTrigger[i];
            // An entry set to Forward ignores a pass with Back. Several entries may match one
            // point, and a repeated pass invokes them again.
            if (!ReferenceEquals(trigger.trackControlPoint, point) || trigger.movementDirection != direction) continue;
            // Set before the signal is sent, because a receiver may save the game, and the save must already contain this flag.
            wasActivated[i] = true;
            trigger.triggers.Invoke(this, true, 0f);
        }
    }

    public override void GetState(IWriter writer)
    {
        // SetState must read in this same order.
        writer.Write(transmit);
        writer.Write(wasActivated);
    }

    public override void SetState(IReader reader)
    {
        transmit = reader.ReadBoolean();
        reader.Read(wasActivated);
    }
}
