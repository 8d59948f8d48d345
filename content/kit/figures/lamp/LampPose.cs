using Engine;

namespace Vimbrel.Content;

/// <summary>A pose of the lamp. Rotations are in degrees: x nods forwards, y turns right, z tilts left.</summary>
internal struct LampPose
{
    /// <summary>Offset of the body from its usual position, and its rotation.</summary>
    public Vector3 Body, Turn;

    /// <summary>x: angle of the raised wings in degrees. y: how far the pleats are stretched.</summary>
    public Vector3 Wings;

    /// <summary>Rotation of the hat, which also serves as the lamp's eyebrows.</summary>
    public Vector3 Hat;
}
