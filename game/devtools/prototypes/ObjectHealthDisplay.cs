using Engine;

/// <summary>Keeps the template of a sign that showed how much a thing still bears.</summary>
public sealed class ObjectHealthDisplay : Component
{
    public SceneObject? template;
}
