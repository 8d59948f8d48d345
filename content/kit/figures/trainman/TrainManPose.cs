using Engine;

namespace Vimbrel.Content;

/// <summary>A pose of the wind-up man. Rotations are in degrees: x nods forwards, y turns right, z tilts left.</summary>
internal struct TrainManPose
{
    /// <summary>x: sideways lean of the body. y: how far the body is unfolded, 0 to 1.</summary>
    public Vector3 Stand;

    /// <summary>Rotations of the body and of the hat.</summary>
    public Vector3 Turn, Hat;

    /// <summary>Offsets of the feet from their rest positions.</summary>
    public Vector3 LeftFoot, RightFoot;

    /// <summary>Angles of the arms in degrees. x: forwards. y: outwards.</summary>
    public Vector3 LeftArm, RightArm;
}
