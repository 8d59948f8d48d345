using Engine;
using QuenbyCore.Identifiable;
using QuenbyCore.State;

/// <summary>Leads the toad to a place, and lets it drop there.</summary>
public sealed class CreepCrushPositionPingable : StatelessPingable
{
    public Creep? creep;
    public Vector3 crushOffset;

    /// <summary>Else only the next drop goes there, whenever it comes.</summary>
    public bool enqueueCrush = true;

    /// <summary>Instead of all that it still has to do.</summary>
    public bool clearQueue;

    /// <summary>A switch mutes it.</summary>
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
