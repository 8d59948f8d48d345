namespace Engine;

/// <summary>When a source's velocity is measured. Stored and copied only: sources have no Doppler effect.</summary>
public enum AudioVelocityUpdate
{
    Automatic = 0,
    PhysicsStep = 1,
    Frame = 2,
}
