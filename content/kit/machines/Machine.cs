using Engine;

namespace Vimbrel.Content;

/// <summary>Base class of objects in a room that can be wired to each other.</summary>
public abstract class Machine
{
    protected Machine(SceneObject thing)
    {
        Object = thing;
        // Marks this object, so that plans of the room show its name instead of those of its parts.
        if (thing.Get<SetAsSelectionBase>() is null) thing.Add<SetAsSelectionBase>();
    }

    public SceneObject Object { get; }
    public Transform Transform => Object.Transform;

    /// <summary>Creates a child object with a component. Saves identify the component by the object's name.</summary>
    internal static T Part<T>(Transform? holder, string name, Vector3 at = default) where T : Component
    {
        var part = new SceneObject(name);
        part.Transform.SetParent(holder, keepWorldPlacement: false);
        part.Transform.LocalPosition = at;
        return part.Add<T>();
    }
}
