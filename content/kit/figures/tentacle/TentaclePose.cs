using Engine;

namespace Vimbrel.Content;

/// <summary>A pose of the tentacle: how far each part of it bends in all. Bends are in degrees:
/// ahead, around itself, to the left.</summary>
internal struct TentaclePose
{
    /// <summary>The bend close to the ground, along the stem, and of the upper half.</summary>
    public Vector3 Root, Stem, Top;

    /// <summary>A wave that runs through it: degrees ahead, degrees sideways, and where it is, in rounds.</summary>
    public Vector3 Wave;

    /// <summary>x: how far it stands out of the ground; 0 is all. y: how far the bud is open, 0 to 1.</summary>
    public Vector3 Rise;
}
