using Engine;

namespace QuenbyCore.Managers.ObjectPool;

/// <summary>
/// Belongs on objects that were placed in a scene instead of taken from a pool. When such an object is released, it is added to the pool of
/// its template.
/// </summary>
public class PoolableObject : Component, IPoolable
{
    [Serialized] private SceneObject? originalObject;

    /// <summary>The template from which this object was copied.</summary>
    public SceneObject? OriginalObject
    {
        get => originalObject;
        set => originalObject = value;
    }

    public virtual EngineObject Self => Object;

    public virtual void OnRelease()
    {
    }
}
