using Engine;

namespace Vimbrel.Content;

/// <summary>A pose of the hero. Rotations are in degrees: x nods forwards, y turns right, z tilts left.</summary>
internal struct HeroPose
{
    /// <summary>Offset of the hips from their rest position, and their rotation.</summary>
    public Vector3 Hips, HipsTurn;

    /// <summary>Rotation of the chest relative to the hips.</summary>
    public Vector3 Chest;

    /// <summary>Rotation of the head relative to the whole figure, so that the head keeps its direction while the body moves.</summary>
    public Vector3 Look;

    /// <summary>
    /// Direction of the arm relative to the chest. x: degrees outwards. y: degrees forwards from hanging down (90 is horizontal, 180 is
    /// up). z: how far the arm is stretched, 0 to 1.
    /// </summary>
    public Vector3 RightArm, LeftArm;

    /// <summary>Direction of the blade, with the same angles as for the arms.</summary>
    public Vector3 Blade;

    /// <summary>
    /// Positions of the soles, relative to the figure's position at the start of the clip, so that planted feet stay in place.
    /// </summary>
    public Vector3 LeftFoot, RightFoot;

    /// <summary>Rotation of the feet in degrees. x: heel up. y: toes outwards.</summary>
    public Vector3 LeftSole, RightSole;

    /// <summary>x: how far the feet and the head follow the hips, as in a jump (1), instead of the ground (0).</summary>
    public Vector3 Tuck;

    /// <summary>The pose in which the hero stands relaxed, with the sword low at his side.</summary>
    public static HeroPose Ready => new()
    {
        Hips = new(0f, -0.035f, 0f),
        HipsTurn = new(0f, 12f, 0f),
        Chest = new(6f, 6f, 0f),
        Look = new(2f, 0f, 0f),
        RightArm = new(26f, 34f, 0.84f),
        Blade = new(22f, 76f, 0f),
        LeftArm = new(28f, 32f, 0.78f),
        LeftFoot = new(-0.13f, 0f, 0.09f),
        RightFoot = new(0.14f, 0f, -0.08f),
        LeftSole = new(0f, 8f, 0f),
        RightSole = new(0f, 28f, 0f),
    };

    /// <summary>The pose in which the hero stands with empty hands.</summary>
    public static HeroPose Easy => Ready with
    {
        Hips = new(0f, -0.02f, 0f),
        HipsTurn = new(0f, 4f, 0f),
        Chest = new(2f, 0f, 0f),
        RightArm = new(17f, 6f, 0.95f),
        LeftArm = new(17f, 6f, 0.95f),
        LeftFoot = new(-0.12f, 0f, 0.03f),
        RightFoot = new(0.12f, 0f, -0.02f),
        RightSole = new(0f, 14f, 0f),
    };
}
