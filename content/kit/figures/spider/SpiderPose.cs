using Engine;

namespace Vimbrel.Content;

/// <summary>A pose of the spider: the body in figures, the eight feet by rule.</summary>
internal struct SpiderPose
{
    /// <summary>How far the body is from where it stands at rest, and how it is turned.</summary>
    public Vector3 Body, BodyTurn;

    /// <summary>Turns of the hind body and of the head.</summary>
    public Vector3 Tail, Head;

    /// <summary>x: how far the feet stand apart, 1 at rest. y: how high they are. z: how far they belong to the body
    /// instead of the ground, 0 to 1.</summary>
    public Vector3 Feet;

    /// <summary>The foremost feet: how far they reach ahead, how high they are lifted, and how far they come together, 0 to 1.</summary>
    public Vector3 Front;

    /// <summary>x: how long the thread is by which it hangs.</summary>
    public Vector3 Thread;

    public static SpiderPose Stand => new() { Feet = new(1f, 0f, 0f) };
}
