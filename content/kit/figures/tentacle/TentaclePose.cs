using Engine;

namespace Vimbrel.Content;

/// <summary>
/// A pose of the tentacle, given as the total bend of each section in degrees. x: forwards. y: around its own axis. z: to the left.
/// </summary>
internal struct TentaclePose
{
    /// <summary>Bends of the section near the ground, of the whole stem, and of the upper half.</summary>
    public Vector3 Root, Stem, Top;

    /// <summary>A wave that runs through the tentacle. x: degrees forwards. y: degrees sideways. z: phase in periods.</summary>
    public Vector3 Wave;

    /// <summary>x: height above the fully raised position, negative in the ground. y: how far the bud is open, 0 to 1.</summary>
    public Vector3 Rise;
}
