using Engine;

namespace Vimbrel.Content;

/// <summary>A pose of the wind-up man. Turns are in degrees: nods ahead, turns right, tilts left.</summary>
internal struct TrainManPose
{
    /// <summary>x: how far his body leans aside as he sways, y: how tall he stands, from 0 all folded to 1.</summary>
    public Vector3 Stand;

    /// <summary>How body and hat are turned.</summary>
    public Vector3 Turn, Hat;

    /// <summary>Where the feet are, seen from their usual places.</summary>
    public Vector3 LeftFoot, RightFoot;

    /// <summary>How far the arms are swung: ahead, and out.</summary>
    public Vector3 LeftArm, RightArm;
}
