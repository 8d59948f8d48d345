public partial class EnemyHitManager
{
    /// <summary>A hit that a foe has taken.</summary>
    public readonly record struct EnemyHit(IHarmable Harmable, int DamageTaken, bool IsKillingBlow, DamageType DamageType);
}
