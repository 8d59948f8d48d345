using Engine;

namespace Vimbrel.Content;

/// <summary>
/// A pose of the spider: the rotations of the body parts, and a few values from which the positions of all eight feet are calculated.
/// </summary>
internal struct SpiderPose
{
    /// <summary>Offset of the body from its rest position, and its rotation.</summary>
    public Vector3 Body, BodyTurn;

    /// <summary>Rotations of the abdomen and of the head.</summary>
    public Vector3 Tail, Head;

    /// <summary>
    /// x: distance of the feet from the body, 1 in the rest pose. y: height of the feet. z: blends the feet between standing on the ground
    /// (0) and moving with the body (1).
    /// </summary>
    public Vector3 Feet;

    /// <summary>
    /// Positions of the two front feet. x: distance that they reach forwards. y: height. z: how far they are moved towards each other, 0 to
    /// 1.
    /// </summary>
    public Vector3 Front;

    /// <summary>x: length of the thread from which the spider hangs.</summary>
    public Vector3 Thread;

    public static SpiderPose Stand => new() { Feet = new(1f, 0f, 0f) };
}
