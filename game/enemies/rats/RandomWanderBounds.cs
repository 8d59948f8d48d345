using System;
using Engine;

/// <summary>Ground for strolling: answers places in a rectangle along the world's axes.</summary>
public sealed class RandomWanderBounds : Component
{
    /// <summary>How far it reaches along x and z.</summary>
    public Vector2 size;

    /// <summary>The same number gives the same places; 0 gives others each time.</summary>
    public int randomSeed;

    private Random random = null!;

    public Vector3 GetRandomPosition() => Transform.Position + new Vector3(Share() * size.x, 0f, Share() * size.y) / 2f;

    protected override void OnCreated() => random = randomSeed == 0 ? new Random() : new Random(randomSeed);

    private float Share() => random.NextSingle() * 2f - 1f;
}
