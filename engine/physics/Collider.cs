namespace Engine;

/// <summary>A shape that can be hit, touched or entered.</summary>
public abstract class Collider : Component
{
}
