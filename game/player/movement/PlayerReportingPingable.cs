using System.Collections.Generic;
using System.Linq;
using QuenbyCore.Identifiable;
using QuenbyCore.State;

/// <summary>Base class of components that move the hero along a path when pinged, and send a signal at its end.</summary>
public abstract class PlayerReportingPingable : StatelessPingable, IPlayerOrder
{
    /// <summary>Triggered when the hero can't start the movement, or is stopped on the way.</summary>
    public BehaviourTriggerCollection onRefused = new("On Refused");

    private bool wasInvoked;

    public override IIdentifiableStateType StateBehaviourType => IIdentifiableStateType.Normal;
    public override IEnumerable<IActivationNode> Receivers => Reports.Receivers.Concat(onRefused.Receivers);
    public abstract bool CanBegin { get; }

    protected abstract BehaviourTriggerCollection Reports { get; }

    public abstract void Begin(float from);
    public void Refuse() => onRefused.Invoke(this, true, 0f);

    public override void Propagate() => Reports.Propagate(this, wasInvoked, 0f);
    public override void AppearPinged(ErrorLessStateBehaviour? sender, PingParameter parameter) => PlayerManager.Orders?.Give(this);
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
        PlayerManager.Orders?.Done(this);
        // Set first, because a receiver may save the game.
        wasInvoked = true;
        Reports.Invoke(this, true, 0f);
    }
}
