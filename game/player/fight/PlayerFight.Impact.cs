using System;
using System.Collections.Generic;
using Engine;
using QuenbyCore.Utility;

/// <summary>What happens when the blade meets somebody.</summary>
public sealed partial class PlayerFight
{
    /// <summary>What is larger than this is struck where the ray met it. Squared.</summary>
    private const float SqrLargeTarget = 25f;

    public int damage = 1;
    public int thirdAttackDamage = 1;
    public int specialDamage = 1;

    /// <summary>In a fight only what always throws him back does so.</summary>
    public bool combatKnockbackDisable = true;

    /// <summary>How much the game slows down, and for how many real seconds, when a combo's last blow lands.</summary>
    public float timeScaleFinalAttack = 0.2f;

    public float lengthOfFinalAttackTimeScale = 0.2f;

    /// <summary>The same for a spin.</summary>
    public float timeScaleChargeAttack = 0.25f;

    public float lengthOfChargeAttackTimeScale = 0.5f;

    public bool glowOnSpecialHit = true;
    public bool screenShakeOnSpecialHit = true;
    public CameraShake shakeEffect = new();

    private readonly List<Hit> toRemove = new(32);

    /// <summary>Until then the picture stands, in real seconds.</summary>
    private double picturesStandUntil;

    /// <summary>The blade has got there.</summary>
    private void ApplyHits()
    {
        if (currentHits.Count == 0) return;
        foreach (var hit in currentHits)
            if (hit.TimeStamp <= Time.Now) toRemove.Add(hit);
        foreach (var hit in toRemove) currentHits.Remove(hit);
        foreach (var hit in toRemove)
        {
            AttackTarget(hit);
            if (hit.HitState != 3) continue;
            if (PlayerManager.CanAttack) CameraManager.CameraController?.PlayFinalAttackZoom();
            else CameraManager.CameraController?.StopFinalAttackZoom();
        }

        toRemove.Clear();
    }

    private void AttackTarget(in Hit hit)
    {
        var target = hit.Harmable;
        // Somebody else may have ended it since the blow began.
        if (target is EngineObject { IsDestroyed: true }) return;
        var amount = hit.HitState switch { 4 => specialDamage, 3 => thirdAttackDamage, _ => damage };
        if (!target.ReceiveDamage(amount, this, hit.HitState == 4 ? DamageType.PlayerWindupSword : DamageType.PlayerSword)) return;
        PerformStrikeEffects(target, hit.RaycastHit);
        // The blow has cut through it: it minds no other.
        if (target is HitableStateBehaviour { IsActive: false })
            HoldPicture(timeScaleFinalAttack, lengthOfFinalAttackTimeScale);
    }

    /// <summary>The blade is in whoever it meets, for a moment.</summary>
    private void HoldPicture(float timeScale, float length)
    {
        TimeManager.Instance.SetTimeScale(timeScale, length);
        picturesStandUntil = Time.SinceStartPrecise + length;
    }

    private void PerformStrikeEffects(IHarmable target, in RayHit hit)
    {
        var effects = target.StrikeEffects;
        var (position, rotation) = StrikePlace(target, hit);
        foreach (var effect in PlayerStrikeEffect.STRIKE_EFFECTS)
            if (effect is not (StrikeEffect2.KnockBack or StrikeEffect2.CombatKnockBack) && effects.Contains((int)effect))
                PlayerManager.StrikeEffect?.PlayStrikeEffect(effect, position, rotation);

        var throwsBack = effects.Contains((int)StrikeEffect2.CombatKnockBack)
            || (effects.Contains((int)StrikeEffect2.KnockBack) && CanBeKnockedBackInCombat);
        if (throwsBack && !chargeAttackEngaged)
        {
            PlayerManager.StrikeEffect?.PlayStrikeEffect(StrikeEffect2.KnockBack, position, rotation);
            PlayerManager.RemoveState(PlayerState.Attacking);
            PlayerManager.Parameters?.ResetTrigger(PlayerAnimatorParameter.AttackTrigger);
            PlayerManager.Parameters?.SetBool(PlayerAnimatorParameter.AttackPressed, false);
        }

        if (!effects.Contains((int)StrikeEffect2.HitIndicator)) return;
        if (finalAttackEngaged || chargeAttackEngaged) PlayerManager.StrikeEffect?.SpawnHitIndicator(position);
        if (finalAttackEngaged)
        {
            HoldPicture(timeScaleFinalAttack, lengthOfFinalAttackTimeScale);
        }
        else if (chargeAttackEngaged)
        {
            HoldPicture(timeScaleChargeAttack, lengthOfChargeAttackTimeScale);
            if (screenShakeOnSpecialHit) CameraManager.CameraController?.SetCameraShake(shakeEffect, this);
            if (glowOnSpecialHit) PlayerManager.PlayerAppearance?.glow.OrNull()?.Glow();
        }
    }

    /// <summary>Where the ray has met it; on small things a place on the side that he sees, a little higher or lower by chance.</summary>
    private (Vector3 Position, Quaternion Rotation) StrikePlace(IHarmable target, in RayHit hit)
    {
        var place = hit.Collider is null ? Transform.Position : hit.Point;
        var rotation = hit.Collider is null || hit.Normal == default ? Quaternion.Identity : Quaternion.LookRotation(hit.Normal);
        var bounds = target.Bounds;
        if (bounds.Size.SqrLength >= SqrLargeTarget || (hit.Collider is not null && Vector3.Distance(place, Transform.Position) >= 1.96f))
            return (place, rotation);
        return (bounds.center + (Transform.Position - bounds.center).Normalized * SharedRandom.Range(-0.49f, 0.49f), rotation);
    }
}
