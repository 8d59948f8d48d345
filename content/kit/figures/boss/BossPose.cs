using Engine;

namespace Vimbrel.Content;

/// <summary>A pose of the boss. Turns are in degrees: nods ahead, turns right, tilts left.</summary>
internal struct BossPose
{
    /// <summary>How far the hips are from where they sit at rest, and how they are turned.</summary>
    public Vector3 Hips, HipsTurn;

    /// <summary>Turns of the chest and of the head.</summary>
    public Vector3 Chest, Head;

    /// <summary>x: how far the mouth is open, in degrees. y: how full the throat is, 0 to 1.</summary>
    public Vector3 Mouth;

    /// <summary>The hands, from the middle of the chest: outwards, up, ahead.</summary>
    public Vector3 LeftHand, RightHand;

    /// <summary>The feet on the ground: outwards, up, ahead.</summary>
    public Vector3 LeftFoot, RightFoot;

    /// <summary>x: how far the feet belong to the body instead of the ground, 0 to 1.</summary>
    public Vector3 Held;

    /// <summary>Squatting like somebody who owns the stage.</summary>
    public static BossPose Sit => new()
    {
        Mouth = new(3f, 0.1f, 0f),
        LeftHand = new(1.02f, -0.42f, 0.42f), RightHand = new(1.02f, -0.42f, 0.42f),
        LeftFoot = new(1.02f, 0f, 0.36f), RightFoot = new(1.02f, 0f, 0.36f),
    };
}
