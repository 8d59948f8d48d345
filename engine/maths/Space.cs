namespace Engine;

/// <summary>Whether coordinates refer to the axes of the world or to the object's own axes.</summary>
public enum Space
{
    World = 0,
    Self = 1,
}
