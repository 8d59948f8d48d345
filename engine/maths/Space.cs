namespace Engine;

/// <summary>Whether coordinates refer to the world's or the object's own axes.</summary>
public enum Space
{
    World = 0,
    Self = 1,
}
