using System.Collections.Generic;
using QuenbyCore.Identifiable;
using QuenbyCore.State;

/// <summary>Sends signals when the music or a voice reaches a certain timed event, such as a beat.</summary>
public sealed class DialogueEventRelayPingable : PingableStateBehaviour
{
    public DialogueEvent targetDialogueEvent;

    /// <summary>Further events that trigger the signals. An event that is listed twice triggers them twice.</summary>
    public DialogueEvent[] additionalEvents = [];

    public BehaviourTriggerCollection activations = new();
    public bool transmit;

    public override IEnumerable<IActivationNode> Receivers => activations.Receivers;

    protected override void OnStart()
    {
        base.OnStart();
        ActivatableManager.RegisterSender(this);
        DialogueManager.Instance.AddSubscriber(HandleEvent, targetDialogueEvent);
        foreach (var other in additionalEvents) DialogueManager.Instance.AddSubscriber(HandleEvent, other);
    }

    protected override bool Accepts(PingParameterType type) => type == PingParameterType.Bool;

    public override void AppearPinged(ErrorLessStateBehaviour? sender, PingParameter parameter)
    {
        if (parameter.parameterType == PingParameterType.Bool) transmit = parameter.boolParameter;
        else LogWrongTypeError(parameter);
    }

    public override void Propagate() => activations.Propagate(this, false, 0f);
    public override void SetState(IReader reader) => transmit = reader.ReadBoolean();
    public override void GetState(IWriter writer) => writer.Write(transmit);

    private void HandleEvent()
    {
        if (transmit) activations.Invoke(this, true, 0f);
    }
}
