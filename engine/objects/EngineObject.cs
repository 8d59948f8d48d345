using System.Threading;

namespace Engine;

/// <summary>
/// Base class of all objects that are compared by reference: scene objects, components, data assets, textures and sounds.
/// </summary>
public abstract class EngineObject
{
    private static int lastInstanceId;

    /// <summary>An identifier that is unique during this run of the program.</summary>
    public int InstanceId { get; } = Interlocked.Increment(ref lastInstanceId);

    public virtual string Name { get; set; } = "";

    /// <summary>
    /// True as soon as <see cref="Destroy"/> was called. <see cref="Liveness.Exists"/> combines this test with a null check.
    /// </summary>
    public bool IsDestroyed { get; private protected set; }

    /// <summary>
    /// The copy of this object while its hierarchy is being copied. References within the hierarchy are redirected to it.
    /// </summary>
    internal EngineObject? CopyInProgress { get; set; }

    /// <summary>
    /// Destroys the object. Scene objects and components remain usable until the end of the frame; see <see cref="SceneObject"/>.
    /// </summary>
    public virtual void Destroy() => IsDestroyed = true;

    public override string ToString() => $"{Name} ({GetType().Name})";
}
