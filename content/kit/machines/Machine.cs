using Engine;

namespace Vimbrel.Content;

/// <summary>A thing of a room that wires lead to or from.</summary>
public abstract class Machine
{
    protected Machine(SceneObject thing)
    {
        Object = thing;
        // Plans show its name, not those of its parts.
        if (thing.Get<SetAsSelectionBase>() is null) thing.Add<SetAsSelectionBase>();
    }

    public SceneObject Object { get; }
    public Transform Transform => Object.Transform;

    /// <summary>A part of its own, with a name by which saves know it.</summary>
    internal static T Part<T>(Transform? holder, string name, Vector3 at = default) where T : Component
    {
        var part = new SceneObject(name);
        part.Transform.SetParent(holder, keepWorldPlacement: false);
        part.Transform.LocalPosition = at;
        return part.Add<T>();
    }
}
