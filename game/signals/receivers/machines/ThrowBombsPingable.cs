/*
 * Loads pooled bombs and throws them at randomly chosen targets. AppearPinged leads to
 * ThrowProjectile, which looks for a landing place and takes the loaded bomb or loads one on the
 * spot; Throw then starts its flight. What happens to the bomb comes back through the handlers and
 * the two public Invoke methods, which set a flag and invoke the matching trigger. GetState and
 * SetState save these flags, and Propagate passes them to the receivers again.
 */
using System.Collections.Generic;
using Engine;
using QuenbyCore.Identifiable;
using QuenbyCore.State;
using QuenbyCore.Utility;

/// <summary>
/// Throws bombs at the hero or at positions in the level. A bool ping switches the component on or off, a reset ping prepares a bomb, an
/// int ping selects the next bomb's type, and a ping without a value throws it. Sends signals when a bomb explodes or is hit back.
/// </summary>
public sealed class ThrowBombsPingable : PingableStateBehaviour, IProjectileSender
{
    /// <summary>
    /// Limits the random landing places tested per throw, so a target without ground around it
    /// can't keep the search running.
    /// </summary>
    private const int ThrowTries = 20;

    private static readonly Vector3 HoldPlace = new(0f, 0f, -0.5f);

    public bool active;
    public Transform[] targets = [];
    public bool includePlayer = true;

    /// <summary>Maximum distance between the target and the point where a bomb lands.</summary>
    public float randomnessRadius = 1f;

    public LayerMask groundLayer;
    public GenericBombProjectile[] projectileTemplates = [];
    public SequenceMode projectileMode;

    public BehaviourTriggerCollection onReturnedToSender = new("Returned To Sender");
    public BehaviourTriggerCollection onReturningToSender = new("Returning To Sender");
    public BehaviourTriggerCollection onBombExplode = new("Bomb Explode");
    public BehaviourTriggerCollection onSpawnedObjectDestroyed = new("Spawned Object Destroyed");
    public BehaviourTriggerCollection onBombCreate = new("Bomb Create");

    /// <summary>Moved to the position of each explosion.</summary>
    public Transform? explodePointChild;
    public Transform? bombHoldTransform;

    /// <summary>Seconds for which a bomb's target is marked. The throw is delayed by <see cref="throwDelay"/> seconds.</summary>
    public float projectionDuration;
    public float throwDelay;

    /// <summary>Unused, but existing levels contain it.</summary>
    public bool useRigidbodyOnStart = true;

    private Sequence<GenericBombProjectile>? projectileSequence;
    /// <summary>
    /// The bomb that is held but not yet thrown. PutAway returns it to the pool, whereas Throw
    /// clears the field and so gives it up.
    /// </summary>
    private GenericBombProjectile? loadedProjectile;
    /// <summary>
    /// Set by an int ping and used up by the next load. While it is null, the sequence chooses by
    /// projectileMode alone.
    /// </summary>
    private int? nextBombIndex;
    /// <summary>
    /// This flag and the four below remember that a signal has been sent at least once. Within this
    /// class, only SetState can clear them.
    /// </summary>
    private bool wasReturned;
    private bool wasReturning;
    private bool hasBombExploded;
    private bool hasSpawnedObjectBeenDestroyed;
    private bool hasBombBeenCreated;

    public override IEnumerable<IActivationNode> Receivers =>
    [
        .. onReturnedToSender.Receivers, .. onReturningToSender.Receivers, .. onBombExplode.Receivers,
        .. onSpawnedObjectDestroyed.Receivers, .. onBombCreate.Receivers,
    ];

    /// <summary>
    /// Created on first access, so SetState can use it even if no bomb has been loaded yet.
    /// </summary>
    private Sequence<GenericBombProjectile> Bombs => projectileSequence ??= new Sequence<GenericBombProjectile>(projectileTemplates);

    public void InvokeReturningToSender()
    {
        wasReturning = true;
        onReturningToSender.Invoke(this, true, 0f);
    }

    public void InvokeReturnedToSender()
    {
        wasReturned = true;
        onReturnedToSender.Invoke(this, true, 0f);
    }

    public void ThrowProjectile()
    {
        for (var i = 0; i < ThrowTries; i++)
        {
            // A null target ends the search at once and leads to the warning below.
            if (GetTarget() is not { } target) break;
            var offset = SharedRandom.InsideUnitCircle * randomnessRadius;
            var place = target.Position + new Vector3(offset.x, 0f, offset.y);
            // The ray runs from 1 above the place to 1 below it: for a target at height 5, ground
            // between 4 and 6 counts. A miss costs one try and draws a new target as well as a new
            // offset.
            if (!Physics.RayCast(place + Vector3.Up, Vector3.Down, out _, 2f, groundLayer)) continue;
            // A bomb prepared by a reset ping is used first. Otherwise, one is loaded at this
            // object's own transform, not at bombHoldTransform.
            if (!loadedProjectile.Exists()) LoadProjectile(Transform);
            if (loadedProjectile.Exists()) Throw(loadedProjectile, place);
            // Skips the warning even if no bomb could be loaded, since a landing place was found.
            return;
        }

        this.Warning("No bomb target found for {0}", Name);
    }

    protected override void OnStart()
    {
        base.OnStart();
        foreach (var template in projectileTemplates) PoolManager.PreAllocate(template, 1);
        ActivatableManager.RegisterSender(this);
    }

    protected override bool Accepts(PingParameterType type) =>
        type is PingParameterType.None or PingParameterType.Bool or PingParameterType.Int or PingParameterType.Reset;

    public override void AppearPinged(ErrorLessStateBehaviour? sender, PingParameter parameter)
    {
        switch (parameter.parameterType)
        {
            // While the component is inactive, only the throw is ignored; a type can still be
            // selected and a bomb prepared.
            case PingParameterType.None when active:
                ThrowProjectile();
                break;
            case PingParameterType.Bool:
                active = parameter.boolParameter;
                break;
            case PingParameterType.Int:
                nextBombIndex = parameter.intParameter;
                break;
            case PingParameterType.Reset:
                LoadProjectile(bombHoldTransform);
                break;
        }
    }

    public override void Propagate()
    {
        onReturnedToSender.Propagate(this, wasReturned, 0f);
        onReturningToSender.Propagate(this, wasReturning, 0f);
        onBombExplode.Propagate(this, hasBombExploded, 0f);
        onSpawnedObjectDestroyed.Propagate(this, hasSpawnedObjectBeenDestroyed, 0f);
        onBombCreate.Propagate(this, hasBombBeenCreated, 0f);
    }

    public override void SetState(IReader reader)
    {
        // A bomb held before loading doesn't belong to the restored state, so it goes back to the
        // pool first.
        PutAway();
        var flags = reader.ReadByte();
        active = BooleanPacker.Get(flags, 0);
        wasReturned = BooleanPacker.Get(flags, 1);
        wasReturning = BooleanPacker.Get(flags, 2);
        hasBombExploded = BooleanPacker.Get(flags, 4);
        hasSpawnedObjectBeenDestroyed = BooleanPacker.Get(flags, 5);
        hasBombBeenCreated = BooleanPacker.Get(flags, 6);
        int index = reader.ReadByte();
        // An index that doesn't fit the current templates is replaced by 0, so the sequence stays
        // usable.
        Bombs.Index = Bombs.IsInRange(index) ? index : 0;
        // The int follows only if bit 3 is set; reading it regardless would shift everything read
        // afterwards.
        nextBombIndex = BooleanPacker.Get(flags, 3) ? reader.ReadInt32() : null;
    }

    public override void GetState(IWriter writer)
    {
        // The bit positions are part of the save format and must match those in SetState.
        var flags = BooleanPacker.Set(0, 0, active);
        flags = BooleanPacker.Set(flags, 1, wasReturned);
        flags = BooleanPacker.Set(flags, 2, wasReturning);
        flags = BooleanPacker.Set(flags, 3, nextBombIndex is not null);
        flags = BooleanPacker.Set(flags, 4, hasBombExploded);
        flags = BooleanPacker.Set(flags, 5, hasSpawnedObjectBeenDestroyed);
        flags = BooleanPacker.Set(flags, 6, hasBombBeenCreated);
        flags = BooleanPacker.Set(flags, 7, loadedProjectile.Exists());
        writer.Write(flags);
        writer.WriteByte(Bombs.Index);
        if (nextBombIndex is { } index) writer.Write(index);
    }

    private void Throw(GenericBombProjectile bomb, Vector3 place)
    {
        // Cleared so that the next PutAway can't return a flying bomb to the pool.
        loadedProjectile = null;
        var start = bomb.Transform.Position;
        // Detaches the bomb from its holder, whose movements would otherwise carry it along in
        // flight.
        bomb.Transform.SetParent(PoolManager.Instance.Transform);
        bomb.Initialize(start, place, this, throwDelay, projectionDuration);
        bomb.OnExplode += HandleExploded;
        if (bomb is ObjectSpawnerProjectile seed) seed.OnSpawnedObjectDestroyed += HandleSpawnedObjectDestroyed;
    }

    private void LoadProjectile(Transform? holder)
    {
        // Repeated reset pings therefore leave at most one held bomb. Without a holder, the method
        // then ends with nothing loaded and the selected index kept.
        PutAway();
        if (!holder.Exists()) return;
        var template = nextBombIndex is { } index ? Bombs.Get(index, projectileMode) : Bombs.Get(projectileMode);
        nextBombIndex = null;
        // If the pool supplies nothing, the selected index is already used up, but no creation
        // signal is sent.
        if (PoolManager.Allocate(template) is not { } bomb) return;
        bomb.Transform.SetParent(holder);
        (bomb.Transform.LocalScale, bomb.Transform.LocalPosition) = (Vector3.One, HoldPlace);
        loadedProjectile = bomb;
        hasBombBeenCreated = true;
        onBombCreate.Invoke(this, true, 0f);
    }

    private void PutAway()
    {
        if (loadedProjectile.Exists()) PoolManager.Free(loadedProjectile);
        loadedProjectile = null;
    }

    private Transform? GetTarget()
    {
        var hasPlayer = includePlayer && PlayerManager.PlayerExists;
        // The hero takes an extra slot after the targets: with two targets, 0 and 1 pick from the
        // array and 2 picks the hero.
        var count = targets.Length + (hasPlayer ? 1 : 0);
        if (count == 0) return null;
        var chosen = SharedRandom.Range(0, count);
        return chosen < targets.Length ? targets[chosen].OrNull() : PlayerManager.Transform;
    }

    private void HandleExploded(Vector3 place)
    {
        // Moved before the signal is sent, so that receivers already find it at the explosion.
        if (explodePointChild.Exists()) explodePointChild.Position = place;
        hasBombExploded = true;
        onBombExplode.Invoke(this, true, 0f);
    }

    private void HandleSpawnedObjectDestroyed()
    {
        hasSpawnedObjectBeenDestroyed = true;
        onSpawnedObjectDestroyed.Invoke(this, true, 0f);
    }
}
