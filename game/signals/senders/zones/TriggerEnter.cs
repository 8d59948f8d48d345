using Engine;

/// <summary>A zone on a child object: tells the parent's components who enters it.</summary>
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
