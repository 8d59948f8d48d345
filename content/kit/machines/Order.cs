using QuenbyCore.Identifiable;

namespace Vimbrel.Content;

/// <summary>A command to a machine, such as "open" or "stop", optionally with a delay after the signal that triggers it.</summary>
public readonly struct Order
{
    private readonly PingParameter? ping;
    private readonly ActivatableStateBehaviour? level;
    private readonly bool isOn;
    private readonly float delay;

    private Order(PingParameter? ping, ActivatableStateBehaviour? level, bool isOn, float delay)
    {
        this.ping = ping;
        this.level = level;
        this.isOn = isOn;
        this.delay = delay;
    }

    /// <summary>Creates an order without a value, for components with a single function.</summary>
    public static Order To(PingableStateBehaviour target) => new(new PingParameter { pingableTarget = target }, null, true, 0f);

    /// <summary>Creates an order that switches a component on or off.</summary>
    public static Order Switch(PingableStateBehaviour target, bool on) =>
        new(new PingParameter(on) { pingableTarget = target }, null, true, 0f);

    public static Order Play(PingableStateBehaviour target, PlayDirection direction) =>
        new(new PingParameter
        {
            pingableTarget = target, parameterType = PingParameterType.PlayDirection, playDirectionParameter = direction
        }, null, true, 0f);

    public static Order Control(PingableStateBehaviour target, PlayControls controls) =>
        new(new PingParameter
        {
            pingableTarget = target, parameterType = PingParameterType.PlayControls, playControlsParameter = controls
        }, null, true, 0f);

    public static Order Number(PingableStateBehaviour target, int number) =>
        new(new PingParameter { pingableTarget = target, parameterType = PingParameterType.Int, intParameter = number }, null, true, 0f);

    public static Order Amount(PingableStateBehaviour target, float amount) =>
        new(new PingParameter
        {
            pingableTarget = target, parameterType = PingParameterType.Float, floatParameter = amount
        }, null, true, 0f);

    /// <summary>Creates an order for a component that has two separate on/off states. The order sets the second of them.</summary>
    public static Order Flag(PingableStateBehaviour target, bool on) =>
        new(new PingParameter
        {
            pingableTarget = target, parameterType = PingParameterType.BoolExtra1, boolParameterExtra1 = on
        }, null, true, 0f);

    /// <summary>Creates an order that resets a component or cancels its pending delayed orders.</summary>
    public static Order Reset(PingableStateBehaviour target) =>
        new(new PingParameter { pingableTarget = target, parameterType = PingParameterType.Reset }, null, true, 0f);

    /// <summary>
    /// Creates an order that activates a component while the signal is on, or while it is off if <paramref name="isOn"/> is false.
    /// </summary>
    public static Order Follow(ActivatableStateBehaviour target, bool isOn = true) => new(null, target, isOn, 0f);

    /// <summary>The opposite of this order, which must be one that switches a component on or off.</summary>
    public Order Undone => Switch(ping!.pingableTarget!, !ping.boolParameter);

    public Order After(float seconds) => new(ping, level, isOn, delay + seconds);

    /// <summary>
    /// Converts the order to a wire, which connects a sender to the order's receiver. The ping is cloned, because each wire needs its own
    /// parameters.
    /// </summary>
    internal BehaviourTrigger ToWire() => level is null
        ? new BehaviourTrigger(BehaviourTargetType.Ping, delay, ping!.Clone(), null, true)
        : new BehaviourTrigger(level, isOn, delay);
}
