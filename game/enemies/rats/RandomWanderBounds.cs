using System;
using Engine;

/// <summary>A rectangular area, parallel to the world's axes, that provides random positions for walking characters.</summary>
public sealed class RandomWanderBounds : Component
{
    /// <summary>Size of the area along x and z.</summary>
    public Vector2 size;

    /// <summary>Seed for the random positions; 0 for different ones each time.</summary>
    public int randomSeed;

    private Random random = null!;

    public Vector3 GetRandomPosition() => Transform.Position + new Vector3(Share() * size.x, 0f, Share() * size.y) / 2f;

    protected override void OnCreated() => random = randomSeed == 0 ? new Random() : new Random(randomSeed);

    private float Share() => random.NextSingle() * 2f - 1f;
}
