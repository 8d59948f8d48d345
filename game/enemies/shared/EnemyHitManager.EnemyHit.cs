public partial class EnemyHitManager
{
    /// <summary>A hit on an enemy.</summary>
    public readonly record struct EnemyHit(IHarmable Harmable, int DamageTaken, bool IsKillingBlow, DamageType DamageType);
}
