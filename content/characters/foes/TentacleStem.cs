using System;
using Engine;
using QuenbyCore.Utility;

namespace Vimbrel.Content;

/// <summary>
/// No blow hurts a tentacle's stem. It clinks, and far above the bud starts up, so that whoever strikes there looks to where he should.
/// </summary>
public sealed class TentacleStem : Component, IHarmable
{
    private const DamageType Blows = DamageType.PlayerSword | DamageType.PlayerWindupSword;

    /// <summary>So often the bud swells, in so many seconds, and by how much at first.</summary>
    private const float Times = 3f, Seconds = 0.84f, Larger = 1.2f;

    public Collider body = null!;
    public Transform bud = null!;

    /// <summary>Seen round the bud.</summary>
    public OneShotParticles? sign;

    public BitStringEnumMask effects = new(typeof(StrikeEffect2));

    private float struckAt = float.NegativeInfinity;

    /// <summary>It only answers.</summary>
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

    /// <summary>Out of the ground it comes as it was made.</summary>
    protected override void OnDisabled() => (struckAt, bud.LocalScale) = (float.NegativeInfinity, Vector3.One);
}
