using Engine;

/// <summary>A zone on a child object. Notifies the parent's components when a collider enters.</summary>
public sealed class TriggerEnter : Component
{
    private ITriggerable[] triggerables = [];

    protected override void OnCreated()
    {
        triggerables = ZoneReceivers.Of(Transform.Parent);
        if (Transform.Parent is null) this.Error(
            "TriggerEnter has no effect, because there is no parent object that could receive its events.");
    }

    protected override void OnTriggerEnter(Collider other)
    {
        foreach (var triggerable in triggerables)
            if (Liveness.IsAlive(triggerable)) triggerable.TriggerEnter(other, null);
    }
}
