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
        if (Transform.Parent is null) this.Error(
            "TriggerExit has no effect, because there is no parent object that could receive its events.");
    }

    protected override void OnTriggerExit(Collider other)
    {
        foreach (var triggerable in triggerables)
            if (Liveness.IsAlive(triggerable)) triggerable.TriggerExit(other, Object);
    }
}
