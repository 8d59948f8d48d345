using Engine;

namespace Vimbrel.Content;

/// <summary>A pose of the hero in the words of someone who draws it. Turns are in degrees: nods ahead, turns right, tilts left.</summary>
internal struct HeroPose
{
    /// <summary>How far the hips are from where they stand at rest, and how they are turned.</summary>
    public Vector3 Hips, HipsTurn;

    /// <summary>The turn of the chest against the hips.</summary>
    public Vector3 Chest;

    /// <summary>Where the head looks, as seen by the whole figure: it stays on its aim while the body works.</summary>
    public Vector3 Look;

    /// <summary>Degrees outwards, degrees ahead from hanging down (90 is level, 180 up), and how far the arm is
    /// stretched, 0 to 1. As seen by the chest.</summary>
    public Vector3 RightArm, LeftArm;

    /// <summary>Where the blade points, in the same degrees as the arms.</summary>
    public Vector3 Blade;

    /// <summary>Where the soles stand on the ground, from where the clip began: planted feet stay
    /// planted while the figure travels.</summary>
    public Vector3 LeftFoot, RightFoot;

    /// <summary>Heel up, toes out.</summary>
    public Vector3 LeftSole, RightSole;

    /// <summary>x: how far feet and gaze belong to the hips instead of the ground, as in a roll or a jump, 0 to 1.</summary>
    public Vector3 Tuck;

    /// <summary>Standing easily, the sword low at the side.</summary>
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

    /// <summary>Standing with free hands.</summary>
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
