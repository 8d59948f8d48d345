namespace Engine;

/// <summary>When the velocity of a source is measured. Saved and copied, but unused, because there is no Doppler effect.</summary>
public enum AudioVelocityUpdate
{
    Automatic = 0,
    PhysicsStep = 1,
    Frame = 2,
}
