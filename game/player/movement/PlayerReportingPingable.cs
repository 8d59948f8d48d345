using System.Collections.Generic;
using QuenbyCore.Identifiable;
using QuenbyCore.State;

/// <summary>Sends the hero on a way, and tells the level when he has come to its end.</summary>
public abstract class PlayerReportingPingable : StatelessPingable
{
    private bool wasInvoked;

    public override IIdentifiableStateType StateBehaviourType => IIdentifiableStateType.Normal;
    public override IEnumerable<IActivationNode> Receivers => Reports.Receivers;

    protected abstract BehaviourTriggerCollection Reports { get; }

    public override void Propagate() => Reports.Propagate(this, wasInvoked, 0f);
    public override void SetState(IReader reader) => wasInvoked = reader.ReadBoolean();
    public override void GetState(IWriter writer) => writer.Write(wasInvoked);

    protected override void OnStart()
    {
        base.OnStart();
        ActivatableManager.RegisterSender(this);
    }

    protected override bool Accepts(PingParameterType type) => type is PingParameterType.None;

    protected void Report()
    {
        // First: a target may ask for a save at once.
        wasInvoked = true;
        Reports.Invoke(this, true, 0f);
    }
}
