namespace Engine;

/// <summary>
/// Properties of particles that are emitted by code. For each property that is null, the particle system's own value is used.
/// </summary>
public struct ParticleEmission
{
    public Vector3? Position { get; set; }
    public Vector3? Velocity { get; set; }
    public float? StartLifetime { get; set; }
    public Vector3? StartSize3D { get; set; }

    /// <summary>The initial size, equal on all three axes.</summary>
    public float? StartSize
    {
        readonly get => StartSize3D?.x;
        set => StartSize3D = value is { } size ? new Vector3(size, size, size) : null;
    }

    public Vector3? Rotation3D { get; set; }
    public Vector3? AngularVelocity3D { get; set; }
    public Vector3? AxisOfRotation { get; set; }
    public Color32? StartColor { get; set; }
    public uint? RandomSeed { get; set; }
}
