using Engine;

/// <summary>A zone on a child object: tells the parent's components who leaves it.</summary>
public sealed class TriggerExit : Component
{
    /// <summary>How many objects up are told: 1 is the parent alone.</summary>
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
