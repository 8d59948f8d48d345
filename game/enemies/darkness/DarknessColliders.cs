using System;
using Engine;

/// <summary>The area in which a wave hurts the hero: everywhere except behind its blockers.</summary>
public sealed class DarknessColliders : Component
{
    private const float BLOCKER_SIZE = 2f;
    private const float COLLIDER_CAST_DISTANCE = 80f;
    private const float COLLIDER_SIZE_REDUCTION = 0.2f;
    private const float Tall = 100f;

    // Time of the last hit by any wave. Shared by all waves, so that several waves don't hurt the hero more often than one.
    private static float lastTick = float.NegativeInfinity;

    public BoxCollider collider = null!;
    public ColliderEvents colliderEvents = null!;

    /// <summary>Layers that are searched for the hero behind each blocker. If he is found there, the wave doesn't hurt him.</summary>
    public LayerMask mask;

    /// <summary>Minimum time between two hits by the darkness, in seconds.</summary>
    public float damageTickSpeed;

    private DarknessSpawner.DarknessData? data;
    private Vector3 direction;

    static DarknessColliders() => CleanStart.Register(static () => lastTick = float.NegativeInfinity);

    /// <summary>Whether the wave can still hurt the hero: it hasn't passed him yet, and he doesn't stand behind a blocker.</summary>
    public bool ThreatensPlayer => data is { } wave && PlayerManager.PlayerExists
        && Vector3.Dot(PlayerManager.Position - Transform.Position, direction) > -wave.size.y && !IsSheltered(wave);

    public void Setup(Vector3 direction, DarknessSpawner.DarknessData data)
    {
        (this.direction, this.data) = (direction, data);
        collider.Size = new Vector3(data.size.x, 1f, data.size.y);
        collider.Center = Vector3.Forward * (data.size.y / 2f * Math.Clamp(data.size.y / 16f, 0f, 1f));
    }

    protected override void OnReset() => collider = GetInChildren<BoxCollider>(includeInactive: true)!;

    protected override void OnStart() => colliderEvents.TriggerStay += HandleStay;

    private void HandleStay(ColliderEvents source, Collider other)
    {
        if (data is null || !PlayerManager.IsPlayer(other) || IsResting || IsSheltered(data)) return;
        PlayerManager.Health?.Hit(data.damage, DamageType.Darkness, overrideDamageTime: true);
        lastTick = Time.Now;
    }

    // Whether the last hit was too recent for another hit. If the game's clock has restarted since the last hit, the last hit is ignored.
    private bool IsResting => Time.Now >= lastTick && Time.Now <= lastTick + damageTickSpeed;

    private bool IsSheltered(DarknessSpawner.DarknessData wave)
    {
        for (var i = 0; i < wave.blockers.Length; i++)
        {
            if (wave.blockers[i] is not { IsDestroyed: false } blocker) continue;
            var size = BLOCKER_SIZE * wave.ScaleOf(i) - COLLIDER_SIZE_REDUCTION;
            var extents = new Vector3(size / 2f, Tall, size / 2f);
            if (Physics.BoxCast(blocker.Position - direction * size, extents, Quaternion.Identity, direction, out _, COLLIDER_CAST_DISTANCE,
                mask))
                return true;
        }

        return false;
    }
}
