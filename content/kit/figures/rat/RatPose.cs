using Engine;

namespace Vimbrel.Content;

/// <summary>A pose of the rat, which mostly looks out of its hole. Turns are in degrees: nods ahead, turns right, tilts left.</summary>
internal struct RatPose
{
    /// <summary>Where the hips are, measured from the ground at the hole, and how they are turned.</summary>
    public Vector3 Hips, HipsTurn;

    /// <summary>How the back bends in all, and where the head looks as seen by the chest.</summary>
    public Vector3 Back, Head;

    /// <summary>x: how far the mouth is open, in degrees. y: how far the chest is filled, 0 to 1.</summary>
    public Vector3 Breath;

    /// <summary>Where the paws are: on the ground at rest.</summary>
    public Vector3 LeftPaw, RightPaw;

    /// <summary>x: how far paws belong to the chest instead of the ground, 0 to 1. y: how far the hind legs are stretched.</summary>
    public Vector3 Held;

    /// <summary>Up to the belly out of the hole, paws on its rim.</summary>
    public static RatPose Out => new()
    {
        Hips = new(0f, 0.02f, -0.02f), HipsTurn = new(8f, 0f, 0f), Back = new(14f, 0f, 0f), Head = new(-14f, 0f, 0f),
        Breath = new(4f, 0f, 0f),
        LeftPaw = new(-0.34f, 0.03f, 0.34f), RightPaw = new(0.34f, 0.03f, 0.34f), Held = new(0f, 0.7f, 0f),
    };
}
