using System;

namespace Engine;

/// <summary>
/// Flags for the callbacks that a component type overrides. There are only flags for callbacks for which the engine keeps lists of
/// components.
/// </summary>
[Flags]
internal enum Callbacks
{
    None = 0,
    Start = 1 << 0,
    PhysicsStep = 1 << 1,
    Frame = 1 << 2,
    AfterFrame = 1 << 3,
    ImmediateDraw = 1 << 4,

    /// <summary>Any of the three trigger callbacks.</summary>
    Trigger = 1 << 5,
    TriggerStay = 1 << 6,

    /// <summary>Any of the three collision callbacks.</summary>
    Collision = 1 << 7,
    CollisionStay = 1 << 8,

    BecameVisible = 1 << 9,
    BecameInvisible = 1 << 10,
    WillRender = 1 << 11,
    PreCull = 1 << 12,
    PreRender = 1 << 13,
    PostRender = 1 << 14,
    RenderImage = 1 << 15,
    AudioFilter = 1 << 16,
    ControllerHit = 1 << 17,
}
