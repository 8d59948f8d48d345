using System;
using Engine;
using QuenbyCore.Utility;

/// <summary>A bomb that spawns an object where it explodes. It also notifies its subscribers when that object is destroyed.</summary>
public sealed class ObjectSpawnerProjectile : GenericBombProjectile
{
    public SceneObject? toSpawn;

    /// <summary>Position of the spawned object. If null, it appears where the bomb lies.</summary>
    public Transform? spawnTransform;

    private SafeAction onSpawnedObjectDestroyed = new();

    public event Action OnSpawnedObjectDestroyed
    {
        add => onSpawnedObjectDestroyed.Subscribe(value);
        remove => onSpawnedObjectDestroyed.Unsubscribe(value);
    }

    protected override void OnStart()
    {
        base.OnStart();
        PoolManager.PreAllocate(toSpawn, 1);
    }

    protected override void Explode()
    {
        var place = spawnTransform.Exists() ? spawnTransform.Position
            : NavMeshUtility.GetClosestPosition(Navigation.AllAreas, Transform.Position);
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
    }
}
