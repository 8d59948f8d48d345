/*
 * Works as a gate for pings that needs both transmit and the story conditions to be open. A ping
 * without a parameter invokes the targets if they are, a Bool ping sets transmit, and a Reset ping
 * calls TriggerManager. The save holds transmit and whether a ping has passed, which Propagate
 * reports to the targets.
 */
using System.Collections.Generic;
using QuenbyCore.Identifiable;
using QuenbyCore.State;

/// <summary>Passes pings on while the story variables meet the conditions.</summary>
public sealed class VariablePingableRelay : PingableStateBehaviour
{
    public VariableConditionCollection conditions = new();
    public BehaviourTriggerCollection onPingSatisfied = new("On Ping When Satisfied");
    public bool transmit = true;

    private bool wasInvoked;

    public override IEnumerable<IActivationNode> Receivers => onPingSatisfied.Receivers;

    protected override void OnStart()
    {
        base.OnStart();
        ActivatableManager.RegisterSender(this);
    }

    protected override bool Accepts(PingParameterType type) =>
        type is PingParameterType.None or PingParameterType.Bool or PingParameterType.Reset;

    public override void AppearPinged(ErrorLessStateBehaviour? sender, PingParameter parameter)
    {
        switch (parameter.parameterType)
        {
            case PingParameterType.Bool:
                transmit = parameter.boolParameter;
                break;
            case PingParameterType.None:
                // A ping stopped here is dropped, not queued: meeting the conditions later doesn't
                // send it.
                if (!transmit || !conditions.AreConditionsSatisfied) break;
                wasInvoked = true;
                onPingSatisfied.Invoke(this, true, 0f);
                break;
            case PingParameterType.Reset:
                // Leaves wasInvoked and transmit as they are, so Propagate still reports an
                // earlier ping.
                TriggerManager.RemoveBySender(this);
                break;
            default:
                LogWrongTypeError(parameter);
                break;
        }
    }

    public override void Propagate() => onPingSatisfied.Propagate(this, wasInvoked, 0f);

    public override void SetState(IReader reader)
    {
        // The order must match GetState. Both values are Booleans, so a swap would exchange them
        // without an error.
        wasInvoked = reader.ReadBoolean();
        transmit = reader.ReadBoolean();
    }

    public override void GetState(IWriter writer)
    {
        writer.Write(wasInvoked);
        writer.Write(transmit);
    }
}
