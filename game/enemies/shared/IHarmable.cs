using Engine;
using QuenbyCore.Utility;

/// <summary>An object that can be hit. Sources of damage find it by its colliders in <see cref="HarmableManager"/>.</summary>
public interface IHarmable
{
    /// <summary>
    /// Whether the object can be hurt now. Sources of damage needn't check this, because the object ignores hits otherwise.
    /// </summary>
    bool IsHarmable { get; }

    /// <summary>The effects of a sword hit, as a set of <see cref="StrikeEffect2"/> values.</summary>
    BitStringEnumMask StrikeEffects { get; }

    Bounds Bounds { get; }

    /// <summary>Applies a hit. Returns false if it was ignored.</summary>
    bool ReceiveDamage(int amount, Component? source, DamageType damageType);
}
