using System;
using Engine;
using QuenbyCore.Identifiable;

namespace Vimbrel.Content.W00;

/// <summary>Carries something from place to place, over and over. It finds its own way, round whoever stands there.</summary>
public sealed class Errand : Component
{
    public ManualNavMeshAgent legs = null!;
    public Vector3[] places = [];

    /// <summary>Seconds at each place.</summary>
    public float rest = 3f;

    /// <summary>What hops along: it has no legs to speak of.</summary>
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
            // The mesh lies a little above the ground.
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
