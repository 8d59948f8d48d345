namespace Engine;

/// <summary>Draw arguments that lie on the graphics card. No drawing uses them yet: the calls that take one refuse.</summary>
public sealed class ArgumentBuffer : EngineObject
{
}
