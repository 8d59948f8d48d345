public partial class EnemyHitManager
{
    public readonly record struct EnemyHit(IHarmable Harmable, int DamageTaken, bool IsKillingBlow, DamageType DamageType);
}
