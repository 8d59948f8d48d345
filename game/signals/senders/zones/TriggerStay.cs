using Engine;

/// <summary>A zone on a child object. Notifies the parent's components repeatedly while a collider is inside.</summary>
public sealed class TriggerStay : Component
{
    /// <summary>Minimum seconds between two notifications, regardless of the number of colliders.</summary>
    public float minActivationInterval;

    public LayerMask ignoreLayers;

    /// <summary>Whether to notify the components when a collider leaves, too.</summary>
    public bool sendExits;

    /// <summary>Number of parent objects whose components are notified, counted upwards from the direct parent.</summary>
    public int propagationDepth = 1;

    private ITriggerable[] triggerables = [];
    private float lastTime;

    protected override void OnCreated() => Setup(Transform.Parent);

    public void Setup(Transform? parent) => triggerables = ZoneReceivers.Of(parent, propagationDepth);

    protected override void OnTriggerStay(Collider other)
    {
        if (LayerUtility.Test(other.Object.Layer, ignoreLayers) || Time.PhysicsTime <= lastTime + minActivationInterval) return;
        foreach (var triggerable in triggerables)
            if (Liveness.IsAlive(triggerable)) triggerable.TriggerEnter(other, Object);
        lastTime = Time.PhysicsTime;
    }

    protected override void OnTriggerExit(Collider other)
    {
        if (!sendExits) return;
        foreach (var triggerable in triggerables)
            if (Liveness.IsAlive(triggerable)) triggerable.TriggerExit(other, Object);
    }
}
