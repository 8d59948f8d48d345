using System;
using Engine;
using QuenbyCore.Identifiable;

namespace Vimbrel.Content.W00;

/// <summary>Makes a character carry an object from one position to the next, forever, walking around obstacles.</summary>
public sealed class Errand : Component
{
    public ManualNavMeshAgent legs = null!;
    public Vector3[] places = [];

    /// <summary>Seconds that the character waits at each position.</summary>
    public float rest = 3f;

    /// <summary>The visible figure, which hops because it has no legs that could be animated.</summary>
    public Transform body = null!;

    private const float Hops = 2.2f, High = 0.16f;

    private int next;
    private float since;
    private bool isOnItsWay;

    protected override void OnFrame()
    {
        since += Time.Delta;
        if (isOnItsWay)
        {
            legs.Move();
            var arrives = legs.IsDestinationReached;
            var hop = arrives ? 0f : High * MathF.Abs(MathF.Sin(since * Hops * MathF.PI));
            // Lowers the figure onto the ground, because the navmesh is slightly above it.
            body.LocalPosition = Vector3.Up * (hop - HeroMeasures.MeshLift);
            if (arrives) (isOnItsWay, since) = (false, 0f);
        }
        else if (since >= rest)
        {
            (isOnItsWay, since) = (legs.SetDestination(places[next]), 0f);
            next = (next + 1) % places.Length;
        }
    }
}
