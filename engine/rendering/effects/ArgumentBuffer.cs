namespace Engine;

/// <summary>
/// Arguments of draw calls, stored on the graphics card. Not supported yet: methods that take such a buffer throw an exception.
/// </summary>
public sealed class ArgumentBuffer : EngineObject
{
}
