using System;
using Engine;
using QuenbyCore.Utility;

/// <summary>Plays the effects of a sword hit: particles, a sound, a camera shake or a vibration for each effect number.</summary>
public sealed partial class PlayerStrikeEffect : Component
{
    public static readonly StrikeEffect2[] STRIKE_EFFECTS = Enum.GetValues<StrikeEffect2>();

    public Vibration? vibration;
    public float vibrationDuration = 0.3f;
    public CameraShake smallScreenShake = new();

    /// <summary>Templates of the marks that show where a strong attack has hit. The same mark never appears twice in a row.</summary>
    public HitIndicator[] hitIndicatorTemplates = [];

    private Sequence<HitIndicator>? hitIndicatorSequence;

    /// <param name="strikeEffect">Unknown numbers are ignored.</param>
    /// <param name="position">The start position of the particles.</param>
    /// <param name="rotation">The direction in which the particles fly.</param>
    public void PlayStrikeEffect(StrikeEffect2 strikeEffect, Vector3 position, Quaternion rotation)
    {
        switch (strikeEffect)
        {
            case StrikeEffect2.KnockBack: PlayerManager.Parameters?.SetTrigger(PlayerAnimatorParameter.Repelled); break;
            case StrikeEffect2.ScreenShakeSmall: CameraManager.CameraController?.SetCameraShake(smallScreenShake, this); break;
            case StrikeEffect2.Vibration: PlayerManager.Vibration?.Vibrate(vibration, vibrationDuration); break;
            default:
                if (SoundOf(strikeEffect) is { IsDestroyed: false } sound) sound.Play();
                else PlayParticles(ParticlesOf(strikeEffect), position, rotation);
                break;
        }
    }

    /// <summary>Creates the objects of the effects in advance.</summary>
    public void PreAllocateStrikeEffect(BitStringEnumMask strikeEffects, int count = 1)
    {
        foreach (var effect in STRIKE_EFFECTS)
            if (strikeEffects.Contains((int)effect)) PreAllocateStrikeEffect(effect, count);
    }

    public void PreAllocateStrikeEffect(StrikeEffect2 strikeEffect, int count = 1)
    {
        if (ParticlesOf(strikeEffect) is { IsDestroyed: false } template) PoolManager.PreAllocate(template, 1);
    }

    public void SpawnHitIndicator(Vector3 position)
    {
        if (hitIndicatorTemplates.Length == 0) return;
        hitIndicatorSequence ??= new Sequence<HitIndicator>(hitIndicatorTemplates);
        PoolManager.Allocate(hitIndicatorSequence.Get(SequenceMode.UniqueRandom), position)?.Play();
    }

    private static void PlayParticles(OneShotParticles? template, Vector3 position, Quaternion rotation)
    {
        if (!template.Exists() || PoolManager.Allocate(template, position) is not { } particles) return;
        particles.Rotation = rotation;
        particles.Play();
    }
}
