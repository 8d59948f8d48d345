using Engine;

/// <summary>A zone on a child object. Notifies the parent's components when a collider leaves.</summary>
public sealed class TriggerExit : Component
{
    /// <summary>Number of parent objects to notify, starting with the direct parent.</summary>
    public int propagationDepth = 1;

    private ITriggerable[] triggerables = [];

    protected override void OnCreated()
    {
        triggerables = ZoneReceivers.Of(Transform.Parent, propagationDepth);
        if (Transform.Parent is null) this.Error("The zone {0} has no parent that it could tell who leaves.", Name);
    }

    protected override void OnTriggerExit(Collider other)
    {
        foreach (var triggerable in triggerables)
            if (Liveness.IsAlive(triggerable)) triggerable.TriggerExit(other, Object);
    }
}
