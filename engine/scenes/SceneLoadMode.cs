namespace Engine;

/// <summary>Whether a loaded scene replaces the open scenes or is added to them.</summary>
public enum SceneLoadMode
{
    Single = 0,
    Additive = 1,
}
