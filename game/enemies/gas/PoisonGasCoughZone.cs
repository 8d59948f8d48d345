using Engine;

/// <summary>Whoever stands in it coughs.</summary>
public sealed class PoisonGasCoughZone : Component
{
    protected override void OnTriggerStay(Collider other)
    {
        if (PlayerManager.IsPlayer(other)) PlayerManager.Health?.Cough();
    }
}
