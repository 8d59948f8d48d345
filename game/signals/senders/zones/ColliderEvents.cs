/*
 * Lets other objects listen to the trigger contacts of this one. Each engine callback invokes the
 * SafeAction of its kind, which holds the handlers subscribed through the matching event. Handlers
 * receive this component first, so one handler can serve several zones and tell them apart.
 */
using System;
using Engine;
using QuenbyCore.Utility;

/// <summary>Reports the contacts of its object's trigger colliders as events.</summary>
public sealed class ColliderEvents : Component
{
    private readonly SafeAction<ColliderEvents, Collider> triggerEnter = new();
    private readonly SafeAction<ColliderEvents, Collider> triggerStay = new();
    private readonly SafeAction<ColliderEvents, Collider> triggerExit = new();

    public event Action<ColliderEvents, Collider> TriggerEnter
    {
        add => triggerEnter.Subscribe(value);
        remove => triggerEnter.Unsubscribe(value);
    }

    public event Action<ColliderEvents, Collider> TriggerStay
    {
        add => triggerStay.Subscribe(value);
        remove => triggerStay.Unsubscribe(value);
    }

    public event Action<ColliderEvents, Collider> TriggerExit
    {
        add => triggerExit.Subscribe(value);
        remove => triggerExit.Unsubscribe(value);
    }

    protected override void OnTriggerEnter(Collider other) => triggerEnter.Invoke(this, other);
    /// <summary>
    /// Repeats while a contact lasts, unlike enter and exit, so its handlers run often.
    /// </summary>
    protected override void OnTriggerStay(Collider other) => triggerStay.Invoke(this, other);
    protected override void OnTriggerExit(Collider other) => triggerExit.Invoke(this, other);
}
