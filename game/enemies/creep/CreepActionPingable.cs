using Engine;
using QuenbyCore.Identifiable;
using QuenbyCore.State;

/// <summary>Tells the toad what to do next.</summary>
public sealed class CreepActionPingable : StatelessPingable
{
    public Creep? creep;
    public CreepAction action;

    /// <summary>Instead of all that it still has to do.</summary>
    public bool clearQueue;

    /// <summary>A switch mutes it.</summary>
    public bool transmit = true;

    protected override bool Accepts(PingParameterType type) => type is PingParameterType.None or PingParameterType.Bool;

    public override void AppearPinged(ErrorLessStateBehaviour? sender, PingParameter parameter)
    {
        if (parameter.parameterType == PingParameterType.Bool) transmit = parameter.boolParameter;
        else if (transmit && creep.Exists())
        {
            if (clearQueue) creep.ClearQueue();
            creep.EnqueueAction(action);
        }
    }

    public override void SetState(IReader reader) => transmit = reader.ReadBoolean();
    public override void GetState(IWriter writer) => writer.Write(transmit);
}
