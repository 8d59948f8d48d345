using Engine;
using QuenbyCore.Identifiable;
using QuenbyCore.State;

/// <summary>Makes the toad drop onto a certain position when pinged.</summary>
public sealed class CreepCrushPositionPingable : StatelessPingable
{
    public Creep? creep;
    public Vector3 crushOffset;

    /// <summary>Whether the toad should drop onto the position now. If false, only the position of its next landing is set.</summary>
    public bool enqueueCrush = true;

    /// <summary>Whether the drop replaces all queued actions.</summary>
    public bool clearQueue;

    /// <summary>Whether a ping sets the position onto which the toad drops. A ping with a Boolean value only changes this field.</summary>
    public bool transmit = true;

    public Vector3 CrushPosition => Position + crushOffset;

    protected override bool Accepts(PingParameterType type) => type is PingParameterType.None or PingParameterType.Bool;

    public override void AppearPinged(ErrorLessStateBehaviour? sender, PingParameter parameter)
    {
        if (parameter.parameterType == PingParameterType.Bool)
        {
            transmit = parameter.boolParameter;
            return;
        }

        if (!transmit || !creep.Exists()) return;
        creep.SetNextCrushPosition(CrushPosition);
        if (!enqueueCrush) return;
        if (clearQueue) creep.ClearQueue();
        creep.EnqueueAction(CreepAction.CrushStanding);
    }

    public override void SetState(IReader reader) => transmit = reader.ReadBoolean();
    public override void GetState(IWriter writer) => writer.Write(transmit);
}
