using Engine;

/// <summary>Makes the hero cough while he stands in this zone.</summary>
public sealed class PoisonGasCoughZone : Component
{
    protected override void OnTriggerStay(Collider other)
    {
        if (PlayerManager.IsPlayer(other)) PlayerManager.Health?.Cough();
    }
}
