/*
 * Takes sword hits and carries out what follows from them. ReceiveDamage lowers the health and
 * then chooses: a living rat gets a run through Cover, which HandleCover moves on in the physics
 * steps, and a rat without health goes to Die. An indestructible rat is left pacified beside a gas
 * object until OnPhysicsStep calls Respawn; otherwise DeadEnterHandler hides the rat and starts
 * the death burst. The health must change before the calls that follow it, because they read
 * IsAlive and IsHarmable.
 */
using System;
using Engine;

/// <summary>The rat runs aside when hit. Without health, it dies or is knocked out for a while.</summary>
public sealed partial class Rat
{
    /// <summary>Distance that the rat runs after a hit; <see cref="coverDuration"/> is the duration in seconds.</summary>
    public float coverDistance;
    public float coverDuration;

    private bool isCovering;
    private double coverBegin;
    /// <summary>
    /// Share of the run that is done: 0 at the origin, 1 or more at the end.
    /// </summary>
    private float coverT;
    private Vector3 coverOrigin;
    private Vector3 coverDestination;

    public bool ReceiveDamage(int amount, Component? source, DamageType damageType)
    {
        if (amount == 0 || !IsHarmable || damageType is not (DamageType.PlayerSword or DamageType.PlayerWindupSword)) return false;
        PlayAny(ratFXAudioSource, hitSounds);
        PlayAny(ratScreamAudioSource, screamSounds);
        health = Math.Clamp(health - amount, 0, maxHealth);
        healthBar.OrNull()?.SetHealth((float)health / maxHealth);
        UpdateHealthBar();
        parameters.SetBool(RatAnimatorParameter.Alive, IsAlive);
        cachedSphereCollider.Enabled = IsHarmable;
        ShowShadow(IsHarmable);
        EnemyHitManager.RegisterHit(new EnemyHitManager.EnemyHit(this, amount, !IsAlive, damageType));
        // Points from the source to the rat. Without a source it is zero, so Cover's destination
        // is the rat's own position.
        lastStruckDirection = source.Exists() ? (Position - source.Transform.Position).Normalized : default;
        if (IsAlive) Cover();
        else Die();
        return true;
    }

    private void Cover()
    {
        var destination = Position + lastStruckDirection * coverDistance;
        // Disabled during the check, because the rat's own collider must not count as an obstacle.
        cachedSphereCollider.Enabled = false;
        var isFree = IsValidRatPosition(destination);
        // Needs no check, because ReceiveDamage calls Cover for a rat that is above the ground and
        // still alive.
        cachedSphereCollider.Enabled = true;
        if (!isFree) return;
        (coverOrigin, coverDestination, coverBegin, coverT) = (Position, destination, Time.Now, 0f);
        isCovering = true;
    }

    private void HandleCover()
    {
        // With a duration of 0.5 s, coverT is 0.4 after 0.2 s. The step in which it reaches 1 is
        // the last.
        coverT = (float)(Time.NowPrecise - coverBegin) / coverDuration;
        Transform.Position = Vector3.Lerp(coverOrigin, coverDestination, coverT);
        isCovering = coverT < 1f;
    }

    private void Die()
    {
        if (indestructible)
        {
            timeOfDefeat = Time.Now;
            State = RatState.Pacified;
            FreeGas();
            MakeGas();
        }

        ratAimAudioSource.OrNull()?.Stop();
        // Uses the same source as the hit sound from ReceiveDamage, so a death sound cuts that one
        // off.
        PlayAny(ratFXAudioSource, dieSounds);
        if (onDyingShake is not null) CameraManager.CameraController?.SetCameraShake(onDyingShake, this);
        onDyingTargets.Invoke(this, true, 0f);
        TimeManager.Instance.SetTimeScale(timeScaleWhenDying, lengthOfTimeScale);
        deathOrbSpawner.OrNull()?.SpawnOrb();
        RemoveFromCombat(CombatExitType.Victory);
    }

    private void DeadEnterHandler()
    {
        if (indestructible || IsAlive) return;
        HideGroundEffect();
        StopDigging();
        if (cachedRenderer.Exists()) cachedRenderer.Enabled = false;
        if (!ratDieTemplate.Exists() || PoolManager.Allocate(ratDieTemplate, Position) is not { } burst) return;
        burst.Rotation = Transform.Rotation;
        burst.Activate(lastStruckDirection);
    }

    private void Respawn()
    {
        FreeGas();
        LeaveCombat();
        CombatManager.Instance?.RemoveCombatant(this);
        // LeaveCombat has just stored the health of 0 as lastEncounterHealth; this sets both back
        // to maxHealth. It must also precede UpdateTriggered, which ignores a rat without health.
        ResetVariables();
        healthBar.OrNull()?.SetVisible(false, true);
        healthBar.OrNull()?.SetHealth(1f, true);
        animator.DoReset();
        parameters.SetBool(RatAnimatorParameter.Alive, true);
        if (cachedRenderer.Exists()) cachedRenderer.Enabled = true;
        cachedSphereCollider.Enabled = false;
        digDownParticles.OrNull()?.Kill();
        UpdateTriggered();
        parameters.SetTrigger(RatAnimatorParameter.ForceBurrow);
        BeginDiggingEnterHandler();
    }

    private void MakeGas() => respawnGasObject = respawnGasTemplate.Exists() ? PoolManager.Allocate(respawnGasTemplate, Position) : null;

    private void FreeGas()
    {
        if (respawnGasObject.Exists()) PoolManager.Free(respawnGasObject);
        respawnGasObject = null;
    }
}
