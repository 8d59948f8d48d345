using System.Threading;

namespace Engine;

/// <summary>
/// Base class of all objects that are compared by reference: scene objects, components, data assets, textures and sounds.
/// </summary>
public abstract class EngineObject
{
    private static int lastInstanceId;

    /// <summary>A unique identifier during this run of the program.</summary>
    public int InstanceId { get; } = Interlocked.Increment(ref lastInstanceId);

    public virtual string Name { get; set; } = "";

    /// <summary>True after <see cref="Destroy"/>. <see cref="Liveness.Exists"/> also checks for null.</summary>
    public bool IsDestroyed { get; private protected set; }

    /// <summary>
    /// The copy of this object while its hierarchy is being copied. References within the hierarchy are redirected to it.
    /// </summary>
    internal EngineObject? CopyInProgress { get; set; }

    /// <summary>Scene objects and components remain usable until the end of the frame; see <see cref="SceneObject"/>.</summary>
    public virtual void Destroy() => IsDestroyed = true;

    public override string ToString() => $"{Name} ({GetType().Name})";
}
