using Engine;

namespace QuenbyCore.Managers.ObjectPool;

/// <summary>Lets an object that was placed in a scene join the pool of its template when it is released.</summary>
public class PoolableObject : Component, IPoolable
{
    [Serialized] private SceneObject? originalObject;

    /// <summary>The template of which this is a copy.</summary>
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
