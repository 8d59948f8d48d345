using System;
using System.Collections.Generic;
using Engine;
using QuenbyCore.Identifiable;
using QuenbyCore.State;
using QuenbyCore.Utility;

/// <summary>Lets its menu ask the player a question, and sends the answer as a signal.</summary>
public sealed class RaisePopupMenuPingable : PingableStateBehaviour
{
    public PopupMenuComponent.PopupOptions options;
    public BehaviourTriggerCollection onAcceptBehaviours = new("On Accept");
    public BehaviourTriggerCollection onDeclineBehaviours = new("On Decline");
    public WiredCalls onAccept = new();
    public WiredCalls onDecline = new();

    private readonly SafeAction<PopupMenuComponent.PopupOptions, Action<bool>> requestPopup = new();
    private bool accept;

    /// <summary>
    /// Raised to ask the player a question. The arguments are the question's texts and a callback for the answer. The menu handles this
    /// event while it is open.
    /// </summary>
    public event Action<PopupMenuComponent.PopupOptions, Action<bool>> OnRequestPopup
    {
        add => requestPopup.Subscribe(value);
        remove => requestPopup.Unsubscribe(value);
    }

    public override bool CanBeInvoked => true;
    public override IEnumerable<IActivationNode> Receivers => [.. onAcceptBehaviours.Receivers, .. onDeclineBehaviours.Receivers];

    public override IIdentifiableStateType StateBehaviourType =>
        onAcceptBehaviours.GetStateType(onDeclineBehaviours.GetStateType(IIdentifiableStateType.NoSaveStateAndNoIdentifier));

    public void DoPopup() => requestPopup.Invoke(options, HandlePopupResponse);

    protected override bool Accepts(PingParameterType type) => type == PingParameterType.None;

    public override void AppearPinged(ErrorLessStateBehaviour? sender, PingParameter parameter) => DoPopup();

    public override void Propagate()
    {
        onAcceptBehaviours.Propagate(this, accept, 0f);
        onDeclineBehaviours.Propagate(this, !accept, 0f);
    }

    public override void GetState(IWriter writer) => writer.Write(accept);
    public override void SetState(IReader reader) => accept = reader.ReadBoolean();

    protected override void OnStart()
    {
        base.OnStart();
        ActivatableManager.RegisterSender(this);
    }

    private void HandlePopupResponse(bool accepted)
    {
        (accepted ? onAccept : onDecline).Invoke();
        onAcceptBehaviours.Invoke(this, accepted, 0f);
        onDeclineBehaviours.Invoke(this, !accepted, 0f);
        accept = accepted;
    }
}
