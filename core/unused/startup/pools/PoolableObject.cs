using Engine;

namespace QuenbyCore.Managers.ObjectPool;

/// <summary>Adds an object that was placed in a scene to the pool of its template when it is released.</summary>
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
