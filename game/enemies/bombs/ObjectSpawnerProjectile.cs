using System;
using Engine;
using QuenbyCore.Utility;

/// <summary>A bomb that spawns an object where it explodes. It also notifies its subscribers when that object is destroyed.</summary>
public sealed class ObjectSpawnerProjectile : GenericBombProjectile
{
    public SceneObject? toSpawn;

    /// <summary>Position of the spawned object. If null, it appears where the bomb lies.</summary>
    public Transform? spawnTransform;

    /// <summary>Distance between the spawned object and an obstacle that has stopped the bomb, in metres.</summary>
    private const float Clearance = 1f;

    private SafeAction onSpawnedObjectDestroyed = new();

    /// <summary>The position at which the hero has struck the bomb, or null.</summary>
    private Vector3? struckAt;

    public event Action OnSpawnedObjectDestroyed
    {
        add => onSpawnedObjectDestroyed.Subscribe(value);
        remove => onSpawnedObjectDestroyed.Unsubscribe(value);
    }

    public override bool ReceiveDamage(int amount, Component? source, DamageType damageType)
    {
        var here = Transform.Position;
        if (!base.ReceiveDamage(amount, source, damageType)) return false;
        struckAt = here;
        return true;
    }

    protected override void OnStart()
    {
        base.OnStart();
        PoolManager.PreAllocate(toSpawn, 1);
    }

    protected override void Explode()
    {
        var place = spawnTransform.Exists() ? spawnTransform.Position : FindGround();
        // The subscribers are passed on to the spawned object, because this bomb is pooled and gets new subscribers for its next throw.
        var listeners = onSpawnedObjectDestroyed;
        onSpawnedObjectDestroyed = new SafeAction();
        base.Explode();
        if (!toSpawn.Exists() || PoolManager.Allocate(toSpawn, place) is not { } grown) return;
        if (grown.Get<IOnDestroyedFeedback>() is { } life) life.OnDestroyed += listeners.Invoke;
    }

    protected override void DoReset()
    {
        base.DoReset();
        onSpawnedObjectDestroyed.Clear();
        struckAt = null;
    }

    /// <summary>
    /// Returns the ground on which the object appears. A bomb that the hero has struck may land behind a wall, where he couldn't reach the
    /// object. In this case, it appears in front of the wall.
    /// </summary>
    private Vector3 FindGround()
    {
        if (struckAt is not { } from) return NavMeshUtility.GetClosestPosition(Navigation.AllAreas, Transform.Position);
        var ground = NavMeshUtility.GetReachablePosition(Navigation.AllAreas, from, Transform.Position);
        var way = (ground - from).x0z();
        // The navmesh continues below closed gates.
        var isBarred = Physics.RayCast(from + Vector3.Up * 0.8f, way.Normalized, out var wall, way.Length,
            LayerUtility.LayerToMask(GameLayers.Player), TriggerRule.Ignore);
        return isBarred ? from + way.Normalized * MathF.Max(wall.Distance - Clearance, 0f) : ground;
    }
}
