using Engine;

namespace QuenbyCore.Managers.ObjectPool;

/// <summary>An object that returns to a pool between uses.</summary>
public interface IPoolable
{
    EngineObject Self { get; }

    /// <summary>Called when the object returns to the pool.</summary>
    void OnRelease();
}
