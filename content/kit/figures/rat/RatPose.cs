using Engine;

namespace Vimbrel.Content;

/// <summary>
/// A pose of the rat, which usually looks out of its hole. Rotations are in degrees: x nods forwards, y turns right, z tilts left.
/// </summary>
internal struct RatPose
{
    /// <summary>Position of the hips relative to the ground at the hole, and their rotation.</summary>
    public Vector3 Hips, HipsTurn;

    /// <summary>Total bend of the back, and rotation of the head relative to the chest.</summary>
    public Vector3 Back, Head;

    /// <summary>x: angle of the open mouth in degrees. y: how far the chest is filled with air, 0 to 1.</summary>
    public Vector3 Breath;

    /// <summary>Positions of the paws. In the rest pose, they are on the ground.</summary>
    public Vector3 LeftPaw, RightPaw;

    /// <summary>
    /// x: blends the paws between resting on the ground (0) and moving with the chest (1). y: how far the hind legs are stretched.
    /// </summary>
    public Vector3 Held;

    /// <summary>The pose in which the rat is out of its hole down to its belly, with both paws on the rim.</summary>
    public static RatPose Out => new()
    {
        Hips = new(0f, 0.02f, -0.02f), HipsTurn = new(8f, 0f, 0f), Back = new(14f, 0f, 0f), Head = new(-14f, 0f, 0f),
        Breath = new(4f, 0f, 0f),
        LeftPaw = new(-0.34f, 0.03f, 0.34f), RightPaw = new(0.34f, 0.03f, 0.34f), Held = new(0f, 0.7f, 0f),
    };
}
