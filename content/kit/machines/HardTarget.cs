using Engine;
using QuenbyCore.Utility;

namespace Vimbrel.Content;

/// <summary>A target from which the sword bounces off, to show the player that hits have no effect at the moment.</summary>
public abstract class HardTarget : Component, IHarmable
{
    private const DamageType Blows = DamageType.PlayerSword | DamageType.PlayerWindupSword;

    public Collider body = null!;
    public BitStringEnumMask effects = new(typeof(StrikeEffect2));

    /// <summary>False, because a hit only triggers effects.</summary>
    public bool IsHarmable => false;

    public BitStringEnumMask StrikeEffects => effects;
    public Bounds Bounds => body.Bounds;

    public bool ReceiveDamage(int amount, Component? source, DamageType damageType) => (damageType & Blows) != 0 && Repel();

    protected override void OnStart() => HarmableManager.Add(this, [body]);

    /// <summary>Reacts to a hit. Returns false if the target isn't hard at the moment.</summary>
    protected abstract bool Repel();
}
