using Engine;

/// <summary>A zone on a child object. Notifies the parent's components when a collider enters.</summary>
public sealed class TriggerEnter : Component
{
    private ITriggerable[] triggerables = [];

    protected override void OnCreated()
    {
        triggerables = ZoneReceivers.Of(Transform.Parent);
        if (Transform.Parent is null) this.Error("The zone {0} has no parent that it could tell who enters.", Name);
    }

    protected override void OnTriggerEnter(Collider other)
    {
        foreach (var triggerable in triggerables)
            if (Liveness.IsAlive(triggerable)) triggerable.TriggerEnter(other, null);
    }
}
