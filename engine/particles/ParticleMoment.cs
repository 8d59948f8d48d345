namespace Engine;

/// <summary>The event in a particle's life that triggers a sub-emitter.</summary>
public enum ParticleMoment
{
    Birth,
    Collision,
    Death,
}
