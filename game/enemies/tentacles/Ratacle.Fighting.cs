using System;
using Engine;

/// <summary>The tentacle's combat behaviour: it waits, attacks, sticks in the ground and hides.</summary>
public sealed partial class Ratacle
{
    private const float IDLE_BEHAVIOUR_WAIT = 0.4f;
    private const float ATTACK_STOP_TARGETING = 0.5f;
    private const float ATTACK_SWING_WAIT = 0.7f;
    private const float ATTACK_WAIT = 0.943f;

    /// <summary>Seconds after which the tentacle attacks if there is no beat.</summary>
    private const float BeatWaitTimeOut = 3f;

    private const float LongestStrike = 5f;

    // The tentacle that waits for the next beat to attack. There is at most one.
    private static Ratacle? striker;

    /// <summary>Minimum time that the tentacle stays underground, in seconds; <see cref="maxHideWaitDuration"/> is the maximum.</summary>
    public float minHideWaitDuration = 1f;
    public float maxHideWaitDuration = 4f;
    public bool forceHidden;

    /// <summary>Whether the tentacle also waits for a beat before it comes out of the ground during combat.</summary>
    public bool entranceOnBeat = true;

    public float attackRadius = 6f;
    public int attackDamage = 2;
    public float minAttackWaitDuration = 1f;
    public float maxAttackWaitDuration = 3f;

    /// <summary>Whether the tentacle hides after an attack. If false, it stays above the ground.</summary>
    public bool hideAfterAttack = true;

    /// <summary>Whether the tentacle attacks at any distance.</summary>
    public bool ignoreAttackRadius = true;

    /// <summary>The events of the music that the tentacle treats as beats. Earlier events in this list are preferred.</summary>
    public DialogueEvent[] beatEvents = [DialogueEvent.TentacleBeat];

    /// <summary>
    /// Minimum time in seconds until the beat to which an attack is synchronized. The attack starts <see cref="beatSyncOffset"/> seconds
    /// after this beat.
    /// </summary>
    public float beatSyncDelay;
    public float beatSyncOffset = 0.64f;

    /// <summary>Progress of the attack animation (0 to 1) after which the attack is harmless.</summary>
    public float attackAnimationNormalizedBeat = 1f;

    /// <summary>Seconds for which the tentacle sticks in the ground after an attack.</summary>
    public float weakDuration = 2f;

    private bool canDamage;
    private bool vulnerable;
    private bool playerWasHit;
    private float attackWaitDuration;
    private float attackWaitTimer;
    private float weakTimer;
    private float hideDuration;
    private float hideTimer;
    private float stuckAnimationTimer;
    private double? dspWaitUntil;
    private float beatAquisitionTime;

    static Ratacle() => CleanStart.Register(static () => striker = null);

    private static bool BeatAttackReady => striker is not { IsDestroyed: false, IsActiveAndEnabled: true, state: State.Targeting };

    public void AttackTarget(Transform target) => parameters.SetTrigger(AnimationParameter.Attack);

    public void TriggerEnter(Collider collider, SceneObject? trigger)
    {
        if (!canDamage || !PlayerManager.IsPlayer(collider)) return;
        PlayerManager.Health?.Hit(attackDamage, DamageType.PlayerSword);
        canDamage = false;
        playerWasHit = true;
        if (setup.hitPusher.Exists()) setup.hitPusher.Active = true;
    }

    public void TriggerExit(Collider collider, SceneObject? trigger)
    {
    }

    public bool ReceiveDamage(int amount, Component? source, DamageType damageType)
    {
        if (!vulnerable) return false;
        // Checked first, because the spawner removes the tentacle as soon as it dies.
        var isKilled = amount >= health;
        foreach (var partner in sharedHP)
            if (partner is { IsDestroyed: false, isDying: false }) partner.TakeDamage(amount, stay: true);
        TakeDamage(amount, stay: false);
        EnemyHitManager.RegisterHit(new EnemyHitManager.EnemyHit(this, amount, isKilled, damageType));
        return true;
    }

    private void TakeDamage(int damage, bool stay)
    {
        setup.hurtAudio.SafePlay();
        Health -= damage;
        if (!stay)
        {
            CurrentState = State.Wounded;
            parameters.ResetTrigger(AnimationParameter.Show);
        }

        if (health <= 0)
        {
            if (!isDying && !hasDied) Die();
        }
        else if (!stay)
        {
            EndWeakness();
        }
    }

    private void Die()
    {
        // Hidden tentacles come out of the ground to die together with the others.
        if (state is State.HiddenWaiting or State.Hidden or State.WillAppear)
        {
            Appear();
            SetVisible(true);
        }

        isDying = hasDied = true;
        vulnerable = canDamage = canRotate = false;
        parameters.SetTrigger(AnimationParameter.Dead);
        CurrentState = State.Dead;
        SetTargetPointerActive(false);
        PlayAudioByRatacleAmount(setup.dieAudio);
        onDeathTargets.Invoke(this, true, 0f);
        onDeath.Invoke(this);
        onDestroyed.Invoke();
    }

    private void HandleState()
    {
        switch (state)
        {
            case State.Idle:
                if (IsVisible && Timer(ref attackWaitTimer, attackWaitDuration)) CurrentState = State.Angry;
                CheckRange();
                break;
            case State.HiddenWaiting:
                if (!forceHidden && IsPlayerNearArea()) CurrentState = State.WillAppear;
                else DeactivateCombat(CombatExitType.Escape);
                break;
            case State.Angry:
                HandleAngry();
                break;
            case State.Targeting:
                if (IsBeatReached(beatSyncDelay, beatSyncOffset))
                {
                    parameters.SetTrigger(AnimationParameter.Attack);
                    stuckAnimationTimer = 0f;
                    CurrentState = State.Attacking;
                }
                else
                {
                    CheckRange();
                }

                break;
            case State.Attacking when Timer(ref stuckAnimationTimer, LongestStrike):
                hasAttacked = false;
                parameters.SetTrigger(AnimationParameter.Idle);
                break;
            case State.HasAttacked when Timer(ref weakTimer, weakDuration):
                EndWeakness();
                break;
            case State.Hidden when Timer(ref hideTimer, hideDuration):
                CurrentState = State.HiddenWaiting;
                break;
            // A dead tentacle from the pool returns itself there when its orbs are gone. A spawner can't do this, because tentacles spawned
            // by bombs have none.
            case State.Dead when !isDying && setup.deathOrbSpawner is not { IsDestroyed: false, HasActiveOrbs: true }
                && PoolManager.Contains(Object):
                PoolManager.Free(this);
                break;
            case State.WillAppear when forceHidden:
                CurrentState = State.HiddenWaiting;
                break;
            case State.WillAppear when !CombatManager.InCombat || !entranceOnBeat || IsBeatReached(0f, 0f):
                Appear();
                break;
        }
    }

    private void HandleAngry()
    {
        if (PlayerManager.Health is not { CanBeHit: true }) return;
        if (!PlayerManager.CanBeAttacked || !BeatAttackReady || (!ignoreAttackRadius && !IsPlayerWithin(Transform.Position, attackRadius)))
        {
            CheckRange();
            return;
        }

        striker = this;
        CurrentState = State.Targeting;
    }

    private void CheckRange()
    {
        if (!IsPlayerWithin(Transform.Position, ActiveRadius)) parameters.SetTrigger(AnimationParameter.Hide);
    }

    private void Appear()
    {
        if (relocateOnAppear && (relocateOnFirstSpawn || hasAppeared)) Relocate();
        CurrentState = State.Appearing;
        parameters.SetTrigger(AnimationParameter.Show);
    }

    private void EndWeakness()
    {
        vulnerable = false;
        parameters.SetTrigger(hideAfterAttack ? AnimationParameter.Hide : AnimationParameter.Idle);
    }

    private static bool Timer(ref float timer, float duration)
    {
        if (TimeManager.IsPaused) return false;
        timer += Time.PhysicsStep;
        if (timer <= duration) return false;
        timer = 0f;
        return true;
    }

    private bool IsBeatReached(float minimumDelay, float offset)
    {
        var now = DeprecatedAudioManager.DspTime;
        dspWaitUntil ??= FindBeat(now + Math.Max(minimumDelay, -offset)) + offset;
        beatAquisitionTime += Time.PhysicsStep;
        var isReached = dspWaitUntil is { } moment ? now > moment : beatAquisitionTime > BeatWaitTimeOut;
        if (isReached) ForgetBeat();
        return isReached;
    }

    private double? FindBeat(double earliest)
    {
        foreach (var beat in beatEvents)
            if (DialogueManager.Instance.GetNextEventTime(beat, earliest) is { } time) return time;
        return null;
    }

    private void ForgetBeat()
    {
        dspWaitUntil = null;
        beatAquisitionTime = 0f;
        if (striker == this) striker = null;
    }

    private void SetDamaging(bool isDamaging)
    {
        foreach (var part in setup.damageColliders) part.Enabled = isDamaging;
    }
}
