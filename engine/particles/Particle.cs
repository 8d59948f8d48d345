using System;
using System.Runtime.InteropServices;

namespace Engine;

/// <summary>
/// A particle's current state. Position and velocity are in local or world space, depending on <see cref="ParticleSystem.Space"/>.
/// </summary>
[Serializable]
[StructLayout(LayoutKind.Sequential)]
public struct Particle
{
    private Vector3 position;
    private float remainingLifetime;
    private Vector3 velocity;
    private float startLifetime;
    private Vector3 startSize;
    private uint randomSeed;
    private Vector3 rotation;
    private Color32 startColor;
    private Vector3 angularVelocity;
    private Vector3 axisOfRotation;

    public Vector3 Position
    {
        readonly get => position;
        set => position = value;
    }

    public Vector3 Velocity
    {
        readonly get => velocity;
        set => velocity = value;
    }

    /// <summary>Remaining lifetime in seconds.</summary>
    public float RemainingLifetime
    {
        readonly get => remainingLifetime;
        set => remainingLifetime = value;
    }

    /// <summary>Total lifetime in seconds.</summary>
    public float StartLifetime
    {
        readonly get => startLifetime;
        set => startLifetime = value;
    }

    public Vector3 StartSize3D
    {
        readonly get => startSize;
        set => startSize = value;
    }

    /// <summary>The initial size, equal on all three axes.</summary>
    public float StartSize
    {
        readonly get => startSize.x;
        set => startSize = new Vector3(value, value, value);
    }

    /// <summary>Rotation in degrees.</summary>
    public Vector3 Rotation3D
    {
        readonly get => rotation;
        set => rotation = value;
    }

    /// <summary>Rotation in the image plane, in degrees.</summary>
    public float Rotation
    {
        readonly get => rotation.z;
        set => rotation = new Vector3(0f, 0f, value);
    }

    /// <summary>Angular velocity in degrees per second.</summary>
    public Vector3 AngularVelocity3D
    {
        readonly get => angularVelocity;
        set => angularVelocity = value;
    }

    public float AngularVelocity
    {
        readonly get => angularVelocity.z;
        set => angularVelocity = new Vector3(0f, 0f, value);
    }

    public Vector3 AxisOfRotation
    {
        readonly get => axisOfRotation;
        set => axisOfRotation = value;
    }

    public Color32 StartColor
    {
        readonly get => startColor;
        set => startColor = value;
    }

    /// <summary>The seed of the particle's random values. It never changes and is unique among the system's living particles.</summary>
    public uint RandomSeed
    {
        readonly get => randomSeed;
        set => randomSeed = value;
    }
}
