using Engine;
using QuenbyCore.Utility;

/// <summary>Whatever a hit can reach. Sources of damage find it by the colliders it gave to <see cref="HarmableManager"/>.</summary>
public interface IHarmable
{
    /// <summary>Whether it can be hurt now. Sources need not ask: it refuses by itself.</summary>
    bool IsHarmable { get; }

    /// <summary>A set of <see cref="StrikeEffect2"/>: what is seen, heard and felt when the sword strikes it.</summary>
    BitStringEnumMask StrikeEffects { get; }

    Bounds Bounds { get; }

    /// <summary>True when the hit was taken, false when nothing came of it.</summary>
    bool ReceiveDamage(int amount, Component? source, DamageType damageType);
}
