using System;
using System.Collections.Generic;
using Engine;
using static SpiderColliderMode;
using static SpiderMovement.MovementState;
using static SpiderState;

/// <summary>
/// The spider's behaviour, with one table row for each state. Reactions to animation clips, jumps and orbs are in Spider.Events.cs.
/// </summary>
public sealed partial class Spider
{
    private const float RecoverLength = 1f;
    private const float HideLength = 0.657277f;
    private const float EscapeLength = 2.3333333f;
    private const float SpitLength = 0.6666667f;

    private static readonly Dictionary<SpiderState, Conduct> Conducts = new()
    {
        // The spider's first states, until it has come down on its thread.
        [Frozen] = new(NoCollision) { IsUnseen = true },
        [PreSpawning] = new(NoCollision) { IsUnseen = true, Does = static spider => spider.ComeDown() },
        [Spawning] = new(Agent) { Begins = static spider => spider.Appear() },
        [SpawnVulnerable] = new(null) { IsHarmable = true },
        [Idle] = new(NoCollision) { IsHarmable = true, Does = static spider => spider.LookForHero() },

        // States in which the spider circles the hero or blocks his path.
        [SpiderState.Flanking] = new(Agent)
        {
            IsHarmable = true, Moves = ExpandToFlank, Begins = static spider => SpiderManager.Instance.ActivateSpider(spider),
            Does = static spider => spider.Flank(),
        },
        [SpiderState.Blocking] = new(Agent) { IsHarmable = true, Moves = ExpandToBlock, Does = static spider => spider.Block() },

        // States in which the spider hops to the beat, and then attacks with a jump or a volley.
        [Jumping] = new(Agent)
        {
            IsHarmable = true, Begins = static spider => spider.BeginHops(), Does = static spider => spider.HandleHops(),
            InClip = ("WebAttack", Spitting),
        },
        [PreAttackJump] = new(null)
        {
            IsHarmable = true, Begins = static spider => spider.WaitForBeat(spider.spiderPreJumpDelay, spider.spiderPreJumpOffset),
            Does = static spider => spider.Rotate(), Then = AttackJumping,
        },
        [AttackJumping] = new(Projectile)
        {
            IsHarmable = true, Begins = static spider => spider.SetAttackJump(), Does = static spider => spider.Rotate(),
        },
        [SpitTargeting] = new(Agent)
        {
            IsHarmable = true, Does = static spider => spider.TargetRotate(), Then = PreSpit, InClip = ("WebAttack", Spitting),
        },
        [PreSpit] = new(Agent)
        {
            IsHarmable = true, Does = static spider => spider.TargetRotate(), Then = Spitting, InClip = ("WebAttack", Spitting),
        },
        [Spitting] = new(Agent) { IsHarmable = true, Lasts = static _ => SpitLength, Then = PostSpit },
        [PostSpit] = new(Agent)
        {
            IsHarmable = true, Begins = static spider => spider.BeginVolley(), Does = static spider => spider.TargetRotate(),
        },

        // States of a spider that is vulnerable for a while, and of a spider that climbs up its thread and returns later.
        [Vulnerable] = new(Agent)
        {
            IsHarmable = true, Begins = static spider => spider.isVulnerable = true, Lasts = static spider => spider.vulnerableDuration,
            Then = RecoveringVulnerable,
        },
        [RecoveringVulnerable] = new(Agent)
        {
            IsHarmable = true, Begins = static spider => spider.animatorParameter.SetTrigger(SpiderAnimatorParameter.Recover),
            Lasts = static _ => RecoverLength, Then = Recovering,
        },
        [Recovering] = new(Agent) { IsHarmable = true, Begins = static spider => spider.isVulnerable = false },
        [HidingOnGround] = new(Agent) { Lasts = static _ => HideLength, Then = Hiding, InClip = ("Hidden", Hidden) },
        [Hiding] = new(NoCollision) { IsUnseen = true, Begins = static spider => spider.Vanish(), InClip = ("Hidden", Hidden) },
        [Hidden] = new(NoCollision)
        {
            IsUnseen = true, Begins = static spider => spider.SetOpacity(0f), Lasts = static spider => spider.hiddenDuration,
            Then = PreSpawning,
        },

        // States in which the spider is knocked back or knocked over, and gets up again.
        [PreKnockback] = new(Agent)
        {
            IsHarmable = true, Begins = static spider => spider.BeginKnockback(), InClip = ("Knockback", SpiderState.Knockback),
        },
        [SpiderState.Knockback] = new(Agent)
        {
            IsHarmable = true, Begins = static spider => spider.FlyBack(), Lasts = static _ => KnockbackLength,
            Then = SpiderState.Flanking,
        },
        [FlyingToWeak] = new(ProjectileTrigger) { Begins = static spider => spider.StartFlyToWeak() },
        [Weak] = new(Agent)
        {
            Does = static spider => spider.ShowRecovery(), Lasts = static spider => spider.weakDuration, Then = RecoverFromWeak,
        },
        [RecoverFromWeak] = new(Agent)
        {
            IsHarmable = true, Begins = static spider => spider.GetUp(), Lasts = static _ => RecoverLength,
        },

        // States in which the spider dies or disappears.
        [FlyingToDeath] = new(Projectile) { Begins = static spider => spider.HandleDying() },
        [Escaping] = new(null) { Lasts = static _ => EscapeLength, Then = Despawned },
        [SpiderState.Orb] = new(NoCollision) { IsUnseen = true, Begins = static spider => spider.LeaveOrbs() },
        [Despawned] = new(NoCollision) { Begins = static spider => PoolManager.Free(spider) },
    };

    public float vulnerableDuration;
    public float hiddenDuration;
    public float weakDuration;

    /// <summary>The table row of the current state. If a damaged save contains an unknown state, the spider does nothing.</summary>
    private Conduct Now => Conducts.GetValueOrDefault(state) ?? Conducts[Frozen];

    /// <summary>Changes the state immediately, and discards a requested state.</summary>
    public void SetStateImmediate(SpiderState newState)
    {
        state = nextState = newState;
        onStateChanged.Invoke(this, newState);
        var conduct = Now;
        spiderMovement.State = conduct.Moves;
        if (conduct.Body is { } body) collider.ColliderMode = body;
        conduct.Begins?.Invoke(this);
        if (conduct.Lasts is { } seconds) Wait(seconds(this));
    }

    private void HandleState()
    {
        var conduct = Now;
        conduct.Does?.Invoke(this);
        if (conduct.Then is { } next && IsDoneWaiting()) SetStateImmediate(next);
    }

    private void HandleClip(string clip)
    {
        if (Now.InClip is { } change && change.Clip == clip) SetStateImmediate(change.Next);
    }

    /// <summary>Places the spider on the ground below it. Without ground, this is repeated in the next physics step.</summary>
    private void ComeDown()
    {
        var mask = collider.AgentColliderMask;
        if (!Physics.RayCast(Position + Vector3.Up, Vector3.Down, out var hit, layers: mask)
            || !spiderMovement.GetNavMeshGroundedPosition(hit.Point, mask, out var ground))
            return;
        controlledTransform.WarpPosition(ground);
        SetStateImmediate(SpiderState.Spawning);
    }

    private void Appear()
    {
        if (shadowInterpolator.Exists())
        {
            shadowInterpolator.SetT(0f);
            shadowInterpolator.SetTarget(1f);
        }

        animatorParameter.SetTrigger(SpiderAnimatorParameter.Spawn);
        if (health < maxHealth) healthbar.OrNull()?.SetVisible(true);
    }

    private void LookForHero()
    {
        var distance = VectorUtility.SquareDistanceXZ(Position, PlayerManager.Position);
        if (PlayerManager.CanBeAttacked && distance < aggroRange * aggroRange) SetStateImmediate(SpiderState.Flanking);
    }

    private void Flank()
    {
        Rotate();
        if (ShouldBlock()) nextState = SpiderState.Blocking;
    }

    private void Block()
    {
        Rotate();
        if (nextState == SpiderState.Blocking && !ShouldBlock()) nextState = SpiderState.Flanking;
    }

    private void Vanish()
    {
        healthbar.OrNull()?.SetVisible(false);
        shadowInterpolator.OrNull()?.SetTarget(0f);
    }

    private void LeaveOrbs()
    {
        if (cachedRenderer.Exists()) cachedRenderer.Enabled = false;
    }

    /// <summary>One row of the spider's state table.</summary>
    /// <param name="Body">The collider that is enabled in this state, or null to keep the previous one.</param>
    private sealed record Conduct(SpiderColliderMode? Body)
    {
        public bool IsHarmable { get; init; }
        public bool IsUnseen { get; init; }
        public SpiderMovement.MovementState Moves { get; init; }

        /// <summary>Called once, when the state begins.</summary>
        public Action<Spider>? Begins { get; init; }

        /// <summary>Called in each physics step.</summary>
        public Action<Spider>? Does { get; init; }

        /// <summary>Returns the duration of the state in seconds.</summary>
        public Func<Spider, float>? Lasts { get; init; }

        /// <summary>The state that follows after the current wait.</summary>
        public SpiderState? Then { get; init; }

        /// <summary>If set, the spider changes to the state <c>Next</c> when its animator enters the given clip.</summary>
        public (string Clip, SpiderState Next)? InClip { get; init; }
    }
}
