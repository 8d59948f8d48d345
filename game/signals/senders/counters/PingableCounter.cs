using System.Collections.Generic;
using QuenbyCore.Identifiable;
using QuenbyCore.State;

/// <summary>Counts pings, and sends a signal when the target number is reached.</summary>
public sealed class PingableCounter : PingableStateBehaviour
{
    public BehaviourTriggerCollection targets = new("Count Target Reached");
    public int counterTarget;
    public int counterCurrent;

    public bool resetCounterWhenReached = true;

    public bool transmit = true;

    private bool wasInvoked;

    public override IEnumerable<IActivationNode> Receivers => targets.Receivers;

    protected override void OnCreated()
    {
        base.OnCreated();
        wasInvoked = counterTarget == counterCurrent;
    }

    protected override void OnStart()
    {
        base.OnStart();
        ActivatableManager.RegisterSender(this);
    }

    public void IncrementCounter() => Count(1);
    public void DecrementCounter() => Count(-1);

    protected override bool Accepts(PingParameterType type) => CounterPing.IsOne(type);

    /// <summary>
    /// Counts, sets the count, or switches the counter on or off, depending on the ping. The signal is only sent if counting reaches the
    /// target number, not if the count is set to it.
    /// </summary>
    public override void AppearPinged(ErrorLessStateBehaviour? sender, PingParameter parameter)
    {
        if (parameter.parameterType == PingParameterType.Bool) transmit = parameter.boolParameter;
        else if (CounterPing.NewCount(parameter) is { } count) counterCurrent = count;
        else if (CounterPing.IsOne(parameter.parameterType)) Count(CounterPing.StepOf(this, parameter));
        else LogWrongTypeError(parameter);
    }

    private void Count(int step)
    {
        if (!transmit || step == 0) return;
        counterCurrent += step;
        if (counterCurrent != counterTarget) return;
        if (resetCounterWhenReached) counterCurrent = 0;
        wasInvoked = true;
        targets.Invoke(this, true, 0f);
    }

    public override void Propagate() => targets.Propagate(this, wasInvoked, 0f);

    public override void SetState(IReader reader)
    {
        (wasInvoked, transmit) = reader.ReadFlags();
        counterCurrent = reader.ReadInt16();
    }

    public override void GetState(IWriter writer)
    {
        writer.WriteFlags(wasInvoked, transmit);
        writer.WriteInt16(counterCurrent);
    }
}
