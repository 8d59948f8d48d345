using System;

namespace QuenbyCore.Identifiable;

/// <summary>The particle properties that can be saved, in the order in which they are written.</summary>
[Flags]
public enum ParticleProperty
{
    None = 0,
    StartSize3D = 1,
    RandomSeed = 2,
    StartColor = 4,
    AngularVelocity3D = 8,
    AngularVelocity = 16,
    Rotation3D = 32,
    Rotation = 64,
    AxisOfRotation = 128,
    StartSize = 256,
    StartLifetime = 512,
    RemainingLifetime = 1024,
    Velocity = 2048,
    Position = 4096,
}
