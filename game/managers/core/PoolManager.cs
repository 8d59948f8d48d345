using System;
using System.Collections.Generic;
using Engine;
using QuenbyCore.Utility;

/// <summary>
/// Reuses copies of templates instead of creating and destroying them each time. Free copies are inactive children of the manager, and are
/// destroyed with their scene.
/// </summary>
public sealed class PoolManager : Component
{
    private static readonly Singleton<PoolManager> Single = new(perScene: true, static manager => manager.Initialize());

    private readonly SafeAction<Type> onDeallocationRequest = new();

    // Free copies by the id of their template. The copy that was freed last is on top.
    private readonly Dictionary<int, Stack<SceneObject>> objectPool = [];
    private readonly Dictionary<int, int> instanceToTemplate = [];
    private readonly HashSet<int> freeInstances = [];
    private readonly HashSet<int> returning = [];

    // Reusable lists for notifying components. Several are needed, because a component can take or free other objects while being notified.
    private readonly Stack<List<IPoolable>> allocationCaches = new();

    public static PoolManager Instance => Single.Ensure()!;

    /// <summary>Raised to request that all objects of the given type return to their pool.</summary>
    public static event Action<Type> OnDeallocationRequest
    {
        add => Instance.onDeallocationRequest.Subscribe(value);
        remove => Single.Current?.onDeallocationRequest.Unsubscribe(value);
    }

    public static void EnsureExistence() => Single.Ensure();
    public static void TryRequestDeallocation(Type type) => Instance.onDeallocationRequest.Invoke(type);

    /// <summary>Creates copies until at least the given number are free.</summary>
    public static void PreAllocate(SceneObject? template, int count) => Instance.PreAllocateInternal(template, count);
    public static void PreAllocate(Component? component, int count) => PreAllocate(component.OrNull()?.Object, count);

    public static SceneObject? Allocate(SceneObject? template) => Allocate(template, true);
    public static SceneObject? Allocate(SceneObject? template, bool activated) => Instance.AllocateInternal(template, activated, default);
    public static SceneObject? Allocate(SceneObject? template, Vector3 position) => Instance.AllocateInternal(template, true, position);
    public static T? Allocate<T>(T? component) where T : Component => Allocate(component, true, default);
    public static T? Allocate<T>(T? component, Vector3 position) where T : Component => Allocate(component, true, position);

    public static T? Allocate<T>(T? component, bool activated, Vector3 position) where T : Component
    {
        if (component.Exists()) return Instance.AllocateInternal(component.Object, activated, position)?.Get<T>();
        Warn("Attempting to allocate destroyed/null component");
        return null;
    }

    public static void Free(SceneObject? copy) => Instance.FreeInternal(copy);

    public static void Free(Component? component)
    {
        if (component.Exists()) Free(component.Object);
        else Warn("Attempting to free destroyed/null component");
    }

    /// <summary>Returns true for every copy from the pool, free or in use.</summary>
    public static bool Contains(SceneObject? copy) => copy.Exists() && Instance.instanceToTemplate.ContainsKey(copy.InstanceId);

    protected override void OnStart()
    {
        if (Single.Claim(this)) return;
        Warn("Multiple Pool Managers in scene.");
        Destroy();
    }

    private static void Warn(string format, params object?[] args) => Instance.Warning("[PoolManager] " + format, args);

    private void Initialize() => Transform.SetParent(ManagerRoot.SceneRoot);

    private void PreAllocateInternal(SceneObject? template, int count)
    {
        if (!template.Exists()) return;
        var pool = PoolOf(template.InstanceId);
        while (pool.Count < count)
        {
            var copy = CreateObject(template, template.Transform.LocalPosition);
            copy.SetActive(false);
            freeInstances.Add(copy.InstanceId);
            pool.Push(copy);
        }
    }

    private SceneObject? AllocateInternal(SceneObject? template, bool activated, Vector3 position)
    {
        if (!template.Exists())
        {
            Warn("Attempting to allocate destroyed/null template");
            return null;
        }

        // The copy is moved while it is inactive, so that it can't be seen, heard or touched at its previous position.
        var copy = TakeFree(template, position) ?? CreateObject(template, position);
        copy.SetActive(activated);
        var poolables = TakeCache();
        copy.GetAllInChildren(poolables);
        foreach (var poolable in poolables) poolable.Allocate();
        GiveBack(poolables);
        return copy;
    }

    private SceneObject? TakeFree(SceneObject template, Vector3 position)
    {
        if (!objectPool.TryGetValue(template.InstanceId, out var pool) || !pool.TryPop(out var copy)) return null;
        freeInstances.Remove(copy.InstanceId);
        if (!copy.Exists()) return null;
        copy.Transform.SetPlacement(position, template.Transform.LocalRotation);
        copy.Transform.LocalScale = template.Transform.LocalScale;
        return copy;
    }

    private void FreeInternal(SceneObject? copy)
    {
        if (!copy.Exists())
        {
            Warn("Attempting to free destroyed/null object");
            return;
        }

        if (!instanceToTemplate.TryGetValue(copy.InstanceId, out var templateId))
        {
            Warn("Object {0} was never allocated.", copy);
            return;
        }

        // Ignored if the copy is already returning, because an effect that ends when it returns to the pool tries to free itself again.
        if (!returning.Add(copy.InstanceId)) return;
        try
        {
            Return(copy, templateId);
        }
        finally
        {
            returning.Remove(copy.InstanceId);
        }
    }

    private void Return(SceneObject copy, int templateId)
    {
        var poolables = TakeCache();
        copy.GetAllInChildren(poolables, includeInactive: true);
        foreach (var poolable in poolables) poolable.Free();
        GiveBack(poolables);
        if (freeInstances.Add(copy.InstanceId)) PoolOf(templateId).Push(copy);
        else Warn("{0} was already free.", copy.Name);
        copy.SetActive(false);
        copy.Transform.SetParent(Transform);
    }

    private SceneObject CreateObject(SceneObject template, Vector3 position)
    {
        var copy = template.Copy(position, template.Transform.LocalRotation, Transform);
        instanceToTemplate.Add(copy.InstanceId, template.InstanceId);
        return copy;
    }

    private Stack<SceneObject> PoolOf(int templateId)
    {
        if (!objectPool.TryGetValue(templateId, out var pool)) objectPool.Add(templateId, pool = new Stack<SceneObject>());
        return pool;
    }

    private List<IPoolable> TakeCache() => allocationCaches.TryPop(out var cache) ? cache : new List<IPoolable>(32);

    private void GiveBack(List<IPoolable> cache)
    {
        cache.Clear();
        allocationCaches.Push(cache);
    }
}
