namespace Engine;

/// <summary>When a particle makes its system's sub-emitters act.</summary>
public enum ParticleMoment
{
    Birth,
    Collision,
    Death,
}
