using System;
using Engine;

namespace Vimbrel.Content.W00;

/// <summary>Makes an object hop around randomly within a limited area, with a pause after each hop.</summary>
public sealed class Hopping : Component
{
    private const float Hop = 0.5f, High = 0.45f;

    public RandomWanderBounds ground = null!;
    public float rest = 2f;

    private Vector3 from;
    private Vector3 to;
    private float seconds;

    protected override void OnStart() => from = to = Transform.Position;

    protected override void OnFrame()
    {
        seconds += Time.Delta;
        if (seconds > Hop + rest)
        {
            from = to;
            to = ground.GetRandomPosition();
            seconds = 0f;
        }
        var share = Math.Min(seconds / Hop, 1f);
        var arc = MathF.Sin(share * MathF.PI);
        Transform.Position = Vector3.Lerp(from, to, share) + Vector3.Up * (arc * High);
        // The object is stretched in the air and squashed on landing.
        Transform.LocalScale = new Vector3(1f - 0.2f * arc, 0.85f + 0.4f * arc, 1f - 0.2f * arc);
    }
}
