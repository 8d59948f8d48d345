using Engine;

namespace Vimbrel.Content;

/// <summary>A pose of the little lamp. Turns are in degrees: nods ahead, turns right, tilts left.</summary>
internal struct LampPose
{
    /// <summary>Where it hovers, measured from its usual place, and how it is turned.</summary>
    public Vector3 Body, Turn;

    /// <summary>x: how far its wings are up, in degrees. y: how far its pleats are drawn out.</summary>
    public Vector3 Wings;

    /// <summary>Where its hat is, which is its brow as well.</summary>
    public Vector3 Hat;
}
