using Engine;

/// <summary>Unused. Stores the template of a display that formerly showed the remaining health of an object.</summary>
public sealed class ObjectHealthDisplay : Component
{
    public SceneObject? template;
}
