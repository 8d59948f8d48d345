using System;
using System.Collections.Generic;
using Engine;
using QuenbyCore.Utility;

namespace QuenbyCore.Managers.ObjectPool;

/// <summary>
/// Provides copies of templates and takes them back at the end of the frame. The copy returned last is reused first. A component is copied
/// with its object. Vimbrel uses PoolManager instead.
/// </summary>
public sealed partial class ObjectPoolManager : Manager
{
    public List<ObjectPoolPreloader> preloaders = [];

    private static ObjectPoolManager? managerInstanceField;

    private readonly Dictionary<EngineObject, HashSet<EngineObject>> pools = [];
    private readonly Dictionary<EngineObject, Stack<EngineObject>> freeObjects = [];
    private readonly Dictionary<EngineObject, EngineObject> checkedOutObjects = [];
    private HashSet<EngineObject> objectsToFree = [];
    private HashSet<EngineObject> objectsBeingFreed = [];

    static ObjectPoolManager() => CleanStart.Register(static () => managerInstanceField = null);

    /// <summary>A parent object that survives scene loads. Callers can use it for their copies; the pool itself doesn't.</summary>
    public Transform? DefaultParent { get; private set; }

    public Transform? StorageParent { get; private set; }

    private static ObjectPoolManager managerInstance =>
        managerInstanceField.OrNull() ?? (managerInstanceField = MainManager.Instance?.GetManager<ObjectPoolManager>()
        ?? throw new InvalidOperationException("The MainManager doesn't exist or has no ObjectPoolManager."));

    protected internal override void InitializeManager()
    {
        Updater.AfterFrameEvent += OnAfterFrame;
        var root = new SceneObject("ObjectPool");
        (DefaultParent, StorageParent) = (new SceneObject("DefaultParent").Transform, new SceneObject("StorageParent").Transform);
        DefaultParent.SetParent(root.Transform);
        StorageParent.SetParent(root.Transform);
        Scenes.Keep(root);
        foreach (var preloader in preloaders)
            foreach (var container in preloader.GetObjectsToPreload()) PreloadObject(container.template, container.numberToPreload);
    }

    /// <summary>Ensures that the pool has the given number of free copies.</summary>
    public void PreloadObject(EngineObject template, int count)
    {
        var copies = new EngineObject[count];
        for (var i = 0; i < count; i++) copies[i] = GetInstance(KeyOf(template));
        foreach (var copy in copies) ReleaseInternal(copy);
    }

    /// <summary>Destroys all copies of a template, including those in use.</summary>
    public void ClearPool(EngineObject template)
    {
        if (!pools.TryGetValue(template, out var pool)) return;
        freeObjects[template].Clear();
        foreach (var copy in pool)
        {
            checkedOutObjects.Remove(copy);
            copy.Destroy();
        }

        pool.Clear();
    }

    private void ClearAllInternal()
    {
        foreach (var template in pools.Keys) ClearPool(template);
        objectsToFree.Clear();
        checkedOutObjects.Clear();
        freeObjects.Clear();
        pools.Clear();
    }

    private EngineObject GetInstance(EngineObject template)
    {
        var free = GetFreeObjectStack(template);
        EngineObject? copy = null;
        // A free copy may have been destroyed while it was in the pool.
        while (!copy.Exists() && free.Count > 0) copy = free.Pop();
        if (!copy.Exists()) GetPool(template).Add(copy = template.Copy());
        checkedOutObjects[copy] = template;
        if (copy is not SceneObject sceneObject) return copy;
        sceneObject.SetActive(true);
        Scenes.Keep(sceneObject);
        return copy;
    }

    private Stack<EngineObject> GetFreeObjectStack(EngineObject template)
    {
        GetPool(template);
        return freeObjects[template];
    }

    private HashSet<EngineObject> GetPool(EngineObject template)
    {
        if (pools.TryGetValue(template, out var pool)) return pool;
        freeObjects.Add(template, new Stack<EngineObject>());
        pools.Add(template, pool = []);
        return pool;
    }

    private bool QueueReleasedInstances(EngineObject? released)
    {
        if (!released.Exists()) return false;
        var key = KeyOf(released);
        if (released is PoolableObject || (checkedOutObjects.TryGetValue(key, out var template) && template.Exists()))
        {
            objectsToFree.Add(released);
            return true;
        }

        // An object that is already free stays in its pool. If it were destroyed here, the pool would contain a destroyed copy.
        if (IsFree(key)) return true;
        key.Destroy();
        return false;
    }

    private bool IsFree(EngineObject copy)
    {
        foreach (var pool in pools.Values)
            if (pool.Contains(copy)) return true;
        return false;
    }

    private void OnAfterFrame()
    {
        if (objectsToFree.Count == 0) return;
        // Objects released during this loop are processed in the next frame.
        (objectsToFree, objectsBeingFreed) = (objectsBeingFreed, objectsToFree);
        foreach (var released in objectsBeingFreed)
        {
            if (!released.Exists()) continue;
            try
            {
                ReleaseInternal(released);
            }
            catch (Exception error)
            {
                EngineLog.Exception(error, released);
            }
        }

        objectsBeingFreed.Clear();
    }

    private void ReleaseInternal(EngineObject released)
    {
        (released as IPoolable)?.OnRelease();
        if (released is IPoolable poolable and not PoolableObject)
        {
            ReleaseInstance(KeyOf(poolable.Self));
            return;
        }

        var copy = KeyOf(released);
        if (copy is SceneObject sceneObject) PutAway(sceneObject);
        if (!ReleaseInstance(copy) && released is PoolableObject { OriginalObject: { } original } && GetPool(original).Add(copy))
            freeObjects[original].Push(copy);
    }

    private static void PutAway(SceneObject sceneObject)
    {
        sceneObject.SetActive(false);
        sceneObject.Transform.SetParent(null);
        Scenes.Keep(sceneObject);
    }

    private bool ReleaseInstance(EngineObject copy)
    {
        if (!copy.Exists() || !checkedOutObjects.Remove(copy, out var template)) return false;
        GetFreeObjectStack(template).Push(copy);
        return true;
    }

    private static EngineObject KeyOf(EngineObject engineObject) => engineObject is Component component ? component.Object : engineObject;
}
