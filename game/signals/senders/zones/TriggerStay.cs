using Engine;

/// <summary>A zone on a child object: tells the parent's components again and again who is inside.</summary>
public sealed class TriggerStay : Component
{
    /// <summary>Seconds between two reports of the zone, whoever is inside.</summary>
    public float minActivationInterval;

    public LayerMask ignoreLayers;

    /// <summary>Also tells who leaves.</summary>
    public bool sendExits;

    /// <summary>How many objects up are told: 1 is the parent alone.</summary>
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
