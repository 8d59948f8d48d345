using System;
using System.Runtime.InteropServices;

namespace Engine;

/// <summary>One particle as it is now. Positions and velocities count in the system's own space or
/// in the world, as the system says.</summary>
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

    /// <summary>Seconds still to live.</summary>
    public float RemainingLifetime
    {
        readonly get => remainingLifetime;
        set => remainingLifetime = value;
    }

    /// <summary>Seconds to live from its start.</summary>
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

    /// <summary>One size for all three axes.</summary>
    public float StartSize
    {
        readonly get => startSize.x;
        set => startSize = new Vector3(value, value, value);
    }

    /// <summary>In degrees.</summary>
    public Vector3 Rotation3D
    {
        readonly get => rotation;
        set => rotation = value;
    }

    /// <summary>The turn in the picture's plane, in degrees.</summary>
    public float Rotation
    {
        readonly get => rotation.z;
        set => rotation = new Vector3(0f, 0f, value);
    }

    /// <summary>In degrees a second.</summary>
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

    /// <summary>Unlike that of every other living particle of the system, and never changed.</summary>
    public uint RandomSeed
    {
        readonly get => randomSeed;
        set => randomSeed = value;
    }
}
