using System;

namespace Engine;

/// <summary>The callbacks that a component type overrides, of those that the engine calls in every frame or step.</summary>
[Flags]
internal enum Callbacks
{
    None = 0,
    Frame = 1,
    PhysicsStep = 2,
    AfterFrame = 4,
}
