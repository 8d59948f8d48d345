using System;
using System.Collections.Generic;
using System.Linq;
using System.Numerics;
using QuenbyCore.Identifiable;
using QuenbyCore.State;

/// <summary>Counts pings, with a separate output for each target number.</summary>
public sealed class PingableCounterMultipleTargets : PingableStateBehaviour
{
    public CounterTarget[] targets = [];
    public int counterCurrent;
    public bool transmit = true;

    public override IEnumerable<IActivationNode> Receivers => targets.SelectMany(static target => target.target.Receivers);

    protected override void OnCreated()
    {
        base.OnCreated();
        foreach (var target in targets) target.wasInvoked = target.IsCounterReached(counterCurrent);
    }

    protected override void OnStart()
    {
        base.OnStart();
        ActivatableManager.RegisterSender(this);
    }

    public void IncrementCounter() => Count(1);
    public void DecrementCounter() => Count(-1);

    protected override bool Accepts(PingParameterType type) => CounterPing.IsOne(type);

    public override void AppearPinged(ErrorLessStateBehaviour? sender, PingParameter parameter)
    {
        if (parameter.parameterType == PingParameterType.Bool) transmit = parameter.boolParameter;
        else if (CounterPing.NewCount(parameter) is { } count) SetCount(count);
        else if (CounterPing.IsOne(parameter.parameterType)) Count(CounterPing.StepOf(this, parameter));
        else LogWrongTypeError(parameter);
    }

    private void Count(int step)
    {
        if (transmit && step != 0) SetCount(counterCurrent + step);
    }

    private void SetCount(int count)
    {
        counterCurrent = count;
        if (!transmit) return;
        // Compares the targets with the method's parameter instead of the counter, because a receiver may change the counter during the
        // loop. Such a change sends its own signals.
        foreach (var target in targets)
            if (target.IsCounterReached(count)) target.InvokeTargets(this);
    }

    public override void Propagate()
    {
        foreach (var target in targets) target.target.Propagate(this, target.wasInvoked, 0f);
    }

    public override void SetState(IReader reader)
    {
        counterCurrent = reader.ReadInt16();
        List<byte> packs = [];
        do packs.Add(reader.ReadByte());
        while (reader.HasMore());

        // If transmit is on, its flag is the highest set bit of the last byte, and the bit's position shows how many targets the counter
        // had when the game was saved. If transmit is off, the last byte is 0.
        transmit = packs[^1] != 0;
        var savedTargets = transmit ? BooleanPacker.BITS_IN_BYTE * (packs.Count - 1) + BitOperations.Log2(packs[^1]) : targets.Length;
        for (var i = 0; i < targets.Length; i++)
        {
            var (pack, bit) = Math.DivRem(i, BooleanPacker.BITS_IN_BYTE);
            targets[i].wasInvoked = savedTargets == targets.Length ? pack < packs.Count && BooleanPacker.Get(packs[pack], bit)
                : targets[i].counterTarget <= counterCurrent;
        }
    }

    public override void GetState(IWriter writer)
    {
        writer.WriteInt16(counterCurrent);
        using (var flags = new BooleanWriter(writer))
        {
            foreach (var target in targets) flags.Write(target.wasInvoked);
            flags.Write(transmit);
        }

        // A zero byte at the end means that transmit is off. If transmit is on, its flag is the highest set bit of the last byte.
        if (!transmit) writer.Write((byte)0);
    }

    /// <summary>A target number, and the output for it.</summary>
    [Serializable]
    public sealed class CounterTarget
    {
        public int counterTarget;
        public BehaviourTriggerCollection target = new();

        internal bool wasInvoked;

        public bool IsCounterReached(int value) => value == counterTarget;

        public void InvokeTargets(ErrorLessStateBehaviour sender)
        {
            wasInvoked = true;
            target.Invoke(sender, true, 0f);
        }
    }
}
