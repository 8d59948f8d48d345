namespace Engine;

/// <summary>Arguments of draw calls on the graphics card. Not supported yet: methods that take them throw an exception.</summary>
public sealed class ArgumentBuffer : EngineObject
{
}
