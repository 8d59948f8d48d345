using System.Threading;

namespace Engine;

/// <summary>Anything that the engine knows by identity: scene objects, components, data assets, textures, sounds.</summary>
public abstract class EngineObject
{
    private static int lastInstanceId;

    /// <summary>Unique in this run and never given again.</summary>
    public int InstanceId { get; } = Interlocked.Increment(ref lastInstanceId);

    public virtual string Name { get; set; } = "";

    /// <summary>True from the call of <see cref="Destroy"/> on. Ask through
    /// <see cref="Liveness.Exists"/>, which also takes nothing.</summary>
    public bool IsDestroyed { get; private protected set; }

    /// <summary>While a hierarchy is being copied, what becomes of this object of it; references inside are led there.</summary>
    internal EngineObject? CopyInProgress { get; set; }

    /// <summary>Ends the object's life. Scene objects and components still finish the frame; see <see cref="SceneObject"/>.</summary>
    public virtual void Destroy() => IsDestroyed = true;

    public override string ToString() => $"{Name} ({GetType().Name})";
}
