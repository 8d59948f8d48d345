using System;
using Engine;
using QuenbyCore.Utility;

namespace Vimbrel.Content;

/// <summary>A target from which the sword bounces off, to show the player that hits have no effect at the moment.</summary>
public abstract class HardTarget : Component, IHarmable
{
    private const DamageType Blows = DamageType.PlayerSword | DamageType.PlayerWindupSword;

    /// <summary>Height of the sparks above the hero's feet, and their distance from him towards the camera, in metres.</summary>
    private const float BladeHeight = 0.8f, BeforeHim = 0.4f;

    /// <summary>
    /// Distance in metres by which the hero slides back, except during a spin attack, and the duration in seconds. He stays within
    /// <see cref="Reach"/>, so that his next attack bounces off again instead of missing.
    /// </summary>
    private const float Recoil = 0.7f, Slides = 0.2f, Reach = 2f;

    public Collider body = null!;
    public BitStringEnumMask effects = new(typeof(StrikeEffect2));

    /// <summary>Sparks that fly back towards the hero from the place where his blade bounces off.</summary>
    public OneShotParticles? sparks;

    private Vector3 slide;
    private float slidesSince = float.NegativeInfinity;

    /// <summary>False, because a hit only triggers effects.</summary>
    public bool IsHarmable => false;

    public BitStringEnumMask StrikeEffects => effects;
    public Bounds Bounds => body.Bounds;

    public bool ReceiveDamage(int amount, Component? source, DamageType damageType)
    {
        if ((damageType & Blows) == 0 || !Repel()) return false;
        if (!source.Exists()) return true;
        var hero = source.Transform.Position;
        var back = (hero - Bounds.center) with { y = 0f };
        Spray(hero, back);
        if (damageType == DamageType.PlayerSword)
            (slide, slidesSince) = (back.Normalized * Math.Clamp(Reach - back.Length, 0f, Recoil), Time.Now);
        return true;
    }

    protected override void OnStart()
    {
        HarmableManager.Add(this, [body]);
        PoolManager.PreAllocate(sparks, 1);
    }

    protected override void OnPhysicsStep()
    {
        var left = 1f - (Time.Now - slidesSince) / Slides;
        if (left is > 0f and <= 1f) PlayerManager.Movement?.CompoundMoveByDelta(slide * (2f * left * Time.PhysicsStep / Slides));
    }

    /// <summary>Reacts to a hit. Returns false if the target isn't hard at the moment.</summary>
    protected abstract bool Repel();

    /// <summary>Shows the sparks between the hero and the target, before both of them, so that neither hides the sparks.</summary>
    private void Spray(Vector3 hero, Vector3 back)
    {
        var place = hero - back * 0.5f + Vector3.Up * BladeHeight + Views.Rotation * Vector3.Back * BeforeHim;
        if (!sparks.Exists() || PoolManager.Allocate(sparks, place) is not { } burst) return;
        burst.Forward = back;
        burst.Play();
    }
}
