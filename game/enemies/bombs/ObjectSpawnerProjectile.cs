using System;
using Engine;
using QuenbyCore.Utility;

/// <summary>Something grows where it has burst, and its thrower hears of the end of that, too.</summary>
public sealed class ObjectSpawnerProjectile : GenericBombProjectile
{
    public SceneObject? toSpawn;

    /// <summary>Where it grows, if not where the bomb lies.</summary>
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
        // The next throw of this very bomb has listeners of its own: what grows here keeps those of today.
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
