using System;

namespace Engine;

/// <summary>The callbacks that a component type overrides, of those that the engine keeps lists for.</summary>
[Flags]
internal enum Callbacks
{
    None = 0,
    ImmediateDraw = 1 << 15,
    Frame = 1,
    PhysicsStep = 2,
    AfterFrame = 4,
    Start = 8,
}
