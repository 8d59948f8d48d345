namespace Engine;

/// <summary>What living particles move with.</summary>
public enum ParticleSpace
{
    /// <summary>They follow the system's object.</summary>
    Local,

    /// <summary>They stay where they are in the world.</summary>
    World,
}
