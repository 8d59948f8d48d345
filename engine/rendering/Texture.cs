namespace Engine;

/// <summary>A picture on the graphics card.</summary>
public abstract class Texture : EngineObject
{
}
