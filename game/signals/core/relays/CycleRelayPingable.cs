/*
 * Turns pings into on and off signals for a row of outputs, one of which is selected by a
 * sequence. The base class drops pings whose type Accepts refuses and queues the rest; when one is
 * due, AppearPinged acts on it. The sequence holds the working position, while the field index
 * supplies its starting value and is kept equal to it, so code that changes the selection must go
 * through the Index property.
 */
using System.Collections.Generic;
using System.Linq;
using QuenbyCore.Identifiable;
using QuenbyCore.State;
using QuenbyCore.Utility;

/// <summary>Each ping switches on one of the outputs, in order or at random, and switches off the others.</summary>
public sealed class CycleRelayPingable : PingableStateBehaviour
{
    public int index;
    public SequenceMode mode;
    public BehaviourTriggerCollection[] targets = [];
    public bool transmit = true;

    private Sequence<BehaviourTriggerCollection> targetsSequence = new([]);

    /// <summary>The output that the next ping switches on.</summary>
    public int Index
    {
        get => targetsSequence.Index;
        set => index = targetsSequence.Index = value;
    }

    public override IEnumerable<IActivationNode> Receivers => targets.SelectMany(static target => target.Receivers);

    protected override void OnCreated()
    {
        base.OnCreated();
        // Without outputs, the empty sequence from the field initializer stays in use.
        if (targets.Length > 0) targetsSequence = new Sequence<BehaviourTriggerCollection>(targets, mode, index);
    }

    protected override void OnStart()
    {
        base.OnStart();
        ActivatableManager.RegisterSender(this);
    }

    /// <summary>
    /// Must list the same types as the cases in AppearPinged, because others are rejected before
    /// they are queued.
    /// </summary>
    protected override bool Accepts(PingParameterType type) =>
        type is PingParameterType.None or PingParameterType.Bool or PingParameterType.Int or PingParameterType.Reset;

    public override void AppearPinged(ErrorLessStateBehaviour? sender, PingParameter parameter)
    {
        switch (parameter.parameterType)
        {
            case PingParameterType.None:
                // While transmit is off, the ping neither sends signals nor moves the sequence on.
                if (transmit) Fire();
                break;
            case PingParameterType.Bool:
                transmit = parameter.boolParameter;
                break;
            case PingParameterType.Int:
                // Only selects an output and sends nothing. With three outputs, 2 is accepted,
                // while 3 logs a warning and leaves the selection as it was.
                if (targetsSequence.IsInRange(parameter.intParameter)) Index = parameter.intParameter;
                else this.Warning(
                    "The relay can't switch to output {0}. Its outputs have the numbers 0 to {1}.", parameter.intParameter,
                    targets.Length - 1);
                break;
            case PingParameterType.Reset:
                TriggerManager.RemoveBySender(this);
                break;
            default:
                LogWrongTypeError(parameter);
                break;
        }
    }

    public override void Propagate()
    {
        for (var i = 0; i < targets.Length; i++) targets[i].Propagate(this, i == Index, 0f);
    }

    public override void SetState(IReader reader)
    {
        // The saved index is invalid if the save comes from a version with more outputs.
        int saved = reader.ReadByte();
        // With three outputs, a saved 2 is kept and a saved 4 becomes 0.
        Index = targetsSequence.IsInRange(saved) ? saved : 0;
        transmit = reader.ReadBoolean();
    }

    public override void GetState(IWriter writer)
    {
        writer.WriteByte(Index);
        writer.Write(transmit);
    }

    private void Fire()
    {
        // The index is stored first, because a receiver may send a ping back that changes it.
        var current = Index;
        // With three outputs and current at 1, they receive off, on, off.
        for (var i = 0; i < targets.Length; i++) targets[i].Invoke(this, i == current, 0f);
        // Called only to move the sequence on, so its result is dropped. The field then takes over
        // the new position.
        targetsSequence.Get(mode);
        index = Index;
    }
}
