using QuenbyCore.Identifiable;

namespace Vimbrel.Content;

/// <summary>What a machine can be told, such as "open" or "stop", and how long after the signal.</summary>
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

    /// <summary>A plain push, for whatever does one thing.</summary>
    public static Order To(PingableStateBehaviour target) => new(new PingParameter { pingableTarget = target }, null, true, 0f);

    /// <summary>Switches something on or off.</summary>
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

    /// <summary>For those with a second switch.</summary>
    public static Order Flag(PingableStateBehaviour target, bool on) =>
        new(new PingParameter
        {
            pingableTarget = target, parameterType = PingParameterType.BoolExtra1, boolParameterExtra1 = on
        }, null, true, 0f);

    /// <summary>Back to how it was, or forget what is still on its way.</summary>
    public static Order Reset(PingableStateBehaviour target) =>
        new(new PingParameter { pingableTarget = target, parameterType = PingParameterType.Reset }, null, true, 0f);

    /// <summary>Is on for as long as the signal, or the other way round.</summary>
    public static Order Follow(ActivatableStateBehaviour target, bool isOn = true) => new(null, target, isOn, 0f);

    public Order After(float seconds) => new(ping, level, isOn, delay + seconds);

    /// <summary>Each wire carries a payload of its own.</summary>
    internal BehaviourTrigger ToWire() => level is null
        ? new BehaviourTrigger(BehaviourTargetType.Ping, delay, ping!.Clone(), null, true)
        : new BehaviourTrigger(level, isOn, delay);
}
