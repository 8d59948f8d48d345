using Engine;

namespace Vimbrel.Content;

/// <summary>A pose of the stoker. Turns are in degrees: nods ahead, turns right, tilts left.</summary>
internal struct StokerPose
{
    /// <summary>How far he is from where he stands, and how all of him is turned.</summary>
    public Vector3 Hips, Turn;

    public Vector3 Chest, Head;

    /// <summary>How far the arms are swung: ahead, and out.</summary>
    public Vector3 LeftArm, RightArm;
}
