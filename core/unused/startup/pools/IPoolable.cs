using Engine;

namespace QuenbyCore.Managers.ObjectPool;

/// <summary>Something that lies in a pool between its uses.</summary>
public interface IPoolable
{
    /// <summary>The object that stands for it in the pool.</summary>
    EngineObject Self { get; }

    /// <summary>Called when it goes back to the pool.</summary>
    void OnRelease();
}
