using System;
using Engine;

namespace Vimbrel.Content;

/// <summary>
/// Simulates a chain of stiff pieces with one fixed end. The chain trails behind this end and keeps swinging when it stops.
/// </summary>
/// <param name="rest">Vectors along the pieces at rest, relative to the object that holds the chain.</param>
internal sealed class Streamer(params Vector3[] rest)
{
    private readonly Vector3[] places = new Vector3[rest.Length + 1], before = new Vector3[rest.Length + 1],
        pulled = new Vector3[rest.Length + 2];

    /// <summary>Strength of the force that returns the chain to its rest shape, per second squared.</summary>
    public float Stiffness { get; init; } = 60f;

    /// <summary>Strength of the force that aligns each piece with the previous one, per second squared.</summary>
    public float Straightness { get; init; } = 90f;

    /// <summary>Share of the speed that remains after one second of air resistance.</summary>
    public float Air { get; init; } = 0.02f;

    public float Weight { get; init; } = 6f;

    /// <summary>Maximum angle between a piece and its rest direction, in degrees.</summary>
    public float Bend { get; init; } = 180f;

    /// <summary>Strength of a light wind that moves the chain.</summary>
    public float Flutter { get; init; }

    public int Pieces => rest.Length;

    public Vector3 Rest(int piece) => rest[piece];

    /// <summary>Returns the vector along a piece.</summary>
    public Vector3 Way(int piece) => places[piece + 1] - places[piece];

    /// <summary>Resets the chain to its rest shape.</summary>
    public void Begin(Vector3 at, Quaternion turn)
    {
        places[0] = at;
        for (var i = 0; i < rest.Length; i++) places[i + 1] = places[i] + turn * rest[i];
        places.CopyTo(before, 0);
        Array.Clear(pulled);
    }

    /// <summary>Advances the simulation and moves the fixed end.</summary>
    /// <param name="at">Position of the fixed end in the world.</param>
    /// <param name="turn">Rotation of the object that holds the chain.</param>
    /// <param name="seconds">Duration in seconds, at most 1/60.</param>
    /// <param name="wind">Phase of the wind, in periods.</param>
    /// <param name="around">Spheres that the chain doesn't enter.</param>
    public void Step(Vector3 at, Quaternion turn, float seconds, float wind, ReadOnlySpan<(Vector3 Middle, float Radius)> around = default)
    {
        var kept = MathF.Pow(Air, seconds);
        places[0] = at;
        for (var i = 1; i < places.Length; i++)
        {
            var wanted = places[i - 1] + turn * rest[i - 1];
            var sway = MathF.Sin(wind * MathF.Tau - i * 0.9f) * Flutter;
            var pull = (wanted - places[i]) * Stiffness + new Vector3(sway, -Weight, sway * 0.4f);
            if (i > 1) pull += (places[i - 1] + (places[i - 1] - places[i - 2]).Normalized * rest[i - 1].Length - places[i]) * Straightness;
            // A piece that is pulled along also slows down the piece that pulls it. Otherwise the chain would lash like a whip.
            var speed = (places[i] - before[i] - pulled[i + 1] * 0.92f) * kept;
            before[i] = places[i];
            places[i] += speed + pull * (seconds * seconds);
            foreach (var (middle, radius) in around)
            {
                var away = places[i] - middle;
                var distance = away.Length;
                if (distance < radius && distance > 1e-4f) places[i] += away * ((radius - distance) / distance);
            }

            var free = places[i];
            places[i] = places[i - 1] + Bent(wanted - places[i - 1], free - places[i - 1]).Normalized * rest[i - 1].Length;
            pulled[i] = places[i] - free;
        }
    }

    private Vector3 Bent(Vector3 wanted, Vector3 way)
    {
        if (Bend >= 180f) return way;
        var angle = Vector3.Angle(wanted, way);
        return angle <= Bend ? way : Quaternion.Slerp(Quaternion.Identity, Quaternion.FromTo(wanted, way), Bend / angle) * wanted;
    }
}
