using System;
using Engine;
using QuenbyCore.Utility;

/// <summary>What one sees, hears and feels when the sword meets something: one particle burst,
/// sound, shake or rumble for each number.</summary>
public sealed partial class PlayerStrikeEffect : Component
{
    public static readonly StrikeEffect2[] STRIKE_EFFECTS = Enum.GetValues<StrikeEffect2>();

    public Vibration? vibration;
    public float vibrationDuration = 0.3f;
    public CameraShake smallScreenShake = new();

    /// <summary>Marks that hang in the air where a heavy blow has landed, never the same one twice running.</summary>
    public HitIndicator[] hitIndicatorTemplates = [];

    private Sequence<HitIndicator>? hitIndicatorSequence;

    /// <param name="strikeEffect">Unknown numbers do nothing.</param>
    /// <param name="position">Where the particles begin.</param>
    /// <param name="rotation">Which way they fly.</param>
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

    /// <summary>Has the effects' objects made before they are needed.</summary>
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
