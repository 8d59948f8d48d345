using Engine;

namespace Vimbrel.Content;

/// <summary>A pose of the stoker. Rotations are in degrees: x nods forwards, y turns right, z tilts left.</summary>
internal struct StokerPose
{
    /// <summary>Offset of the stoker from his rest position, and the rotation of his whole body.</summary>
    public Vector3 Hips, Turn;

    public Vector3 Chest, Head;

    /// <summary>Angles of the arms in degrees. x: forwards. y: outwards.</summary>
    public Vector3 LeftArm, RightArm;
}
