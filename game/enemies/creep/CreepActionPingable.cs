using Engine;
using QuenbyCore.Identifiable;
using QuenbyCore.State;

/// <summary>Adds an action to the toad's queue.</summary>
public sealed class CreepActionPingable : StatelessPingable
{
    public Creep? creep;
    public CreepAction action;

    /// <summary>Whether the action replaces all queued actions.</summary>
    public bool clearQueue;

    /// <summary>Whether pings without a value add the action to the queue. Pings with a Boolean value change this setting.</summary>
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
