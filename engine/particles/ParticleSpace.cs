namespace Engine;

/// <summary>The coordinate system in which particles move.</summary>
public enum ParticleSpace
{
    /// <summary>Particles move along with the system's object.</summary>
    Local,

    /// <summary>Particles stay where they are.</summary>
    World,
}
