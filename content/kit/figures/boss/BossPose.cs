using Engine;

namespace Vimbrel.Content;

/// <summary>A pose of the boss. Rotations are in degrees: x nods forwards, y turns right, z tilts left.</summary>
internal struct BossPose
{
    /// <summary>Offset of the hips from their rest position, and their rotation.</summary>
    public Vector3 Hips, HipsTurn;

    public Vector3 Chest, Head;

    /// <summary>x: angle of the open mouth in degrees. y: how far the throat is inflated, 0 to 1.</summary>
    public Vector3 Mouth;

    /// <summary>Positions of the hands relative to the centre of the chest: outwards, up, forwards.</summary>
    public Vector3 LeftHand, RightHand;

    /// <summary>Positions of the feet on the ground: outwards, up, forwards.</summary>
    public Vector3 LeftFoot, RightFoot;

    /// <summary>Only x is used. 0 keeps the feet on the ground, 1 moves them with the body, and values in between blend both.</summary>
    public Vector3 Held;

    /// <summary>The squatting pose in which the boss rests.</summary>
    public static BossPose Sit => new()
    {
        Mouth = new(3f, 0.1f, 0f),
        LeftHand = new(1.02f, -0.42f, 0.42f), RightHand = new(1.02f, -0.42f, 0.42f),
        LeftFoot = new(1.02f, 0f, 0.36f), RightFoot = new(1.02f, 0f, 0.36f),
    };
}
