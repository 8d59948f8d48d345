namespace Engine;

/// <summary>Whose axes count.</summary>
public enum Space
{
    World = 0,
    Self = 1,
}
