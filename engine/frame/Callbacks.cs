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

    /// <summary>Any of the three about triggers.</summary>
    Trigger = 16,

    TriggerStay = 32,

    /// <summary>Any of the three about contacts.</summary>
    Collision = 64,

    CollisionStay = 128,

    BecameVisible = 256,
    BecameInvisible = 512,
    WillRender = 1024,
    PreCull = 2048,
    PreRender = 4096,
    PostRender = 8192,
    RenderImage = 16384,
    AudioFilter = 32768,
}
