using System;
using Engine;
using QuenbyCore.Utility;

namespace Vimbrel.Content;

/// <summary>
/// The stem of a tentacle, which can't be damaged. A hit makes a metallic sound and lets the bud at the tip swell, to show the player where
/// to hit instead.
/// </summary>
public sealed class TentacleStem : Component, IHarmable
{
    private const DamageType Blows = DamageType.PlayerSword | DamageType.PlayerWindupSword;

    /// <summary>
    /// After a hit on the stem, the tentacle's bud swells several times. The values are the number of times, the total duration in seconds,
    /// and the added size the first time.
    /// </summary>
    private const float Times = 3f, Seconds = 0.84f, Larger = 1.2f;

    public Collider body = null!;
    public Transform bud = null!;

    /// <summary>Particles around the tentacle's bud after a hit on the stem.</summary>
    public OneShotParticles? sign;

    public BitStringEnumMask effects = new(typeof(StrikeEffect2));

    private float struckAt = float.NegativeInfinity;

    /// <summary>False, because a hit on the stem only triggers effects.</summary>
    public bool IsHarmable => false;

    public BitStringEnumMask StrikeEffects => effects;
    public Bounds Bounds => body.Bounds;

    public bool ReceiveDamage(int amount, Component? source, DamageType damageType)
    {
        if ((damageType & Blows) == 0) return false;
        struckAt = Time.Now;
        if (sign.Exists()) PoolManager.Allocate(sign, bud.Position)?.Play();
        return true;
    }

    protected override void OnStart()
    {
        HarmableManager.Add(this, [body]);
        PoolManager.PreAllocate(sign, 1);
    }

    protected override void OnFrame()
    {
        var share = MathF.Min((Time.Now - struckAt) / Seconds, 1f);
        bud.LocalScale = Vector3.One * (1f + Larger * (1f - share) * MathF.Abs(MathF.Sin(share * Times * MathF.PI)));
    }

    /// <summary>Resets the bud's size, because the tentacle may have disappeared into the ground while the bud was swollen.</summary>
    protected override void OnDisabled() => (struckAt, bud.LocalScale) = (float.NegativeInfinity, Vector3.One);
}
