using Engine;

namespace Vimbrel.Content;

/// <summary>A thing of a room that wires lead to or from.</summary>
public abstract class Machine(SceneObject thing)
{
    public SceneObject Object { get; } = thing;
    public Transform Transform => Object.Transform;
}
