/*
 * Reports the start and end of use in two ways: as signals to other nodes, and through
 * ActivatedChanged to components that subscribe. HandleBeingUsedChanged serves both with the
 * current value of BeingUsed. Propagate repeats only the signals, so it doesn't call the event's
 * handlers.
 */
using System;
using System.Collections.Generic;
using System.Linq;
using Engine;
using QuenbyCore.Utility;

/// <summary>Sends signals when the hero uses the object, and notifies other components, such as sockets.</summary>
public sealed class UseableObject : Useable, IActivationNode
{
    public BehaviourTriggerCollection activations = new("On Use");
    public BehaviourTriggerCollection deactivations = new("On Stop Use");

    private readonly SafeAction<bool> activatedChanged = new();

    public event Action<bool> ActivatedChanged
    {
        add => activatedChanged.Subscribe(value);
        remove => activatedChanged.Unsubscribe(value);
    }

    public IEnumerable<IActivationNode> Receivers => activations.Receivers.Concat(deactivations.Receivers);
    public Vector3 Position => Transform.Position;

    /// <summary>Subscribes to the usable object on the given transform itself. Its children aren't searched.</summary>
    public static void Subscribe(Transform transform, Action<bool> handler, Component sender)
    {
        if (transform.Get<UseableObject>() is { } used) used.ActivatedChanged += handler;
        else sender.Warning("InteractableObject not found on {0}", transform.Name);
    }

    protected override void OnStart()
    {
        base.OnStart();
        ActivatableManager.RegisterSender(this);
    }

    public override void HandleBeingUsedChanged()
    {
        // The event's handlers are called before the signals are invoked.
        activatedChanged.Invoke(BeingUsed);
        // Both collections are invoked at each change, with opposite values: when use starts,
        // activations get true and deactivations false, and when it ends, the reverse.
        activations.Invoke(this, BeingUsed, 0f);
        deactivations.Invoke(this, !BeingUsed, 0f);
    }

    public void Propagate()
    {
        activations.Propagate(this, BeingUsed, 0f);
        deactivations.Propagate(this, !BeingUsed, 0f);
    }
}
