using Engine;

/// <summary>Unused. Formerly a display of an object's remaining health.</summary>
public sealed class ObjectHealthDisplay : Component
{
    public SceneObject? template;
}
