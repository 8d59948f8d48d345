using System;
using System.Collections.Generic;
using Engine;
using QuenbyCore.Utility;

/// <summary>Applies the sword's hits and their effects.</summary>
public sealed partial class PlayerFight
{
    /// <summary>
    /// Square of the size from which a target counts as large. Hit effects on a large target appear exactly where it was hit.
    /// </summary>
    private const float SqrLargeTarget = 25f;

    public int damage = 1;
    public int thirdAttackDamage = 1;
    public int specialDamage = 1;

    /// <summary>Whether the hero is pushed back in combat only if the target that he hits has the effect <c>CombatKnockBack</c>.</summary>
    public bool combatKnockbackDisable = true;

    /// <summary>
    /// Time scale when the last attack of a combo hits; <see cref="lengthOfFinalAttackTimeScale"/> is the duration in real seconds.
    /// </summary>
    public float timeScaleFinalAttack = 0.2f;

    public float lengthOfFinalAttackTimeScale = 0.2f;

    /// <summary>Time scale when a spin attack hits; <see cref="lengthOfChargeAttackTimeScale"/> is the duration in real seconds.</summary>
    public float timeScaleChargeAttack = 0.25f;

    public float lengthOfChargeAttackTimeScale = 0.5f;

    public bool glowOnSpecialHit = true;
    public bool screenShakeOnSpecialHit = true;
    public CameraShake shakeEffect = new();

    private readonly List<Hit> toRemove = new(32);

    /// <summary>Real time in seconds at which the slow motion after a hit ends.</summary>
    private double picturesStandUntil;

    /// <summary>
    /// Applies the hits whose targets the sword has reached. It bounces off hard targets only if the same attack hurts nothing, so their
    /// hits wait until that is certain.
    /// </summary>
    private void ApplyHits()
    {
        if (currentHits.Count == 0) return;
        foreach (var hit in currentHits)
            if (hit.TimeStamp <= Time.Now && !(IsHard(hit.Harmable.StrikeEffects) && CanStillHurt(hit.HitState))) toRemove.Add(hit);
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
        // The target may have been destroyed since the attack began.
        if (target is EngineObject { IsDestroyed: true }) return;
        var amount = hit.HitState switch { 4 => specialDamage, 3 => thirdAttackDamage, _ => damage };
        // Read before the hit, because a target that it hurts can become invulnerable at once.
        var effects = target.StrikeEffects;
        if (!target.ReceiveDamage(amount, this, hit.HitState == 4 ? DamageType.PlayerWindupSword : DamageType.PlayerSword)) return;
        if (ShowsPain(effects)) SpareHardTargets(hit.HitState);
        PerformStrikeEffects(target, effects, hit.RaycastHit);
        // If the target can't be hit again, the sword has cut through it, which a moment of slow motion shows.
        if (target is HitableStateBehaviour { IsActive: false })
            HoldPicture(timeScaleFinalAttack, lengthOfFinalAttackTimeScale);
    }

    private bool CanStillHurt(int attack)
    {
        foreach (var hit in currentHits)
            if (hit.HitState == attack && hit.Harmable is not EngineObject { IsDestroyed: true } && hit.Harmable.IsHarmable
                && ShowsPain(hit.Harmable.StrikeEffects))
                return true;
        return false;
    }

    private void SpareHardTargets(int attack) =>
        currentHits.RemoveAll(hit => hit.HitState == attack && IsHard(hit.Harmable.StrikeEffects));

    private static bool IsHard(BitStringEnumMask effects) =>
        effects.Contains((int)StrikeEffect2.KnockBack) || effects.Contains((int)StrikeEffect2.CombatKnockBack);

    private static bool ShowsPain(BitStringEnumMask effects) => effects.Contains((int)StrikeEffect2.HitIndicator) && !IsHard(effects);

    /// <summary>Slows the game down for a moment to emphasize a hit.</summary>
    private void HoldPicture(float timeScale, float length)
    {
        TimeManager.Instance.SetTimeScale(timeScale, length);
        picturesStandUntil = Time.SinceStartPrecise + length;
    }

    private void PerformStrikeEffects(IHarmable target, BitStringEnumMask effects, in RayHit hit)
    {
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

    /// <summary>Returns the position for hit effects: the point of the hit, or a random point near the centre of a small target.</summary>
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
