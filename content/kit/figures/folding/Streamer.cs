using System;
using Engine;

namespace Vimbrel.Content;

/// <summary>A chain of stiff pieces that hangs on something: it streams behind when that moves, and swings on when it stops.</summary>
/// <param name="rest">The way along each piece when nothing moves, as seen by what it hangs on.</param>
internal sealed class Streamer(params Vector3[] rest)
{
    private readonly Vector3[] places = new Vector3[rest.Length + 1], before = new Vector3[rest.Length + 1],
        pulled = new Vector3[rest.Length + 2];

    /// <summary>How strongly the card wants back into its rest shape, per second squared.</summary>
    public float Stiffness { get; init; } = 60f;

    /// <summary>How strongly each piece wants to go on in the direction of the one before.</summary>
    public float Straightness { get; init; } = 90f;

    /// <summary>The share of its speed that the air leaves it after a second.</summary>
    public float Air { get; init; } = 0.02f;

    public float Weight { get; init; } = 6f;

    /// <summary>How far a piece may bend away from its rest shape, in degrees.</summary>
    public float Bend { get; init; } = 180f;

    /// <summary>How strongly a light wind plays with it.</summary>
    public float Flutter { get; init; }

    public int Pieces => rest.Length;

    public Vector3 Rest(int piece) => rest[piece];

    /// <summary>The present way along a piece.</summary>
    public Vector3 Way(int piece) => places[piece + 1] - places[piece];

    /// <summary>Lays the chain as it hangs at rest.</summary>
    public void Begin(Vector3 at, Quaternion turn)
    {
        places[0] = at;
        for (var i = 0; i < rest.Length; i++) places[i + 1] = places[i] + turn * rest[i];
        places.CopyTo(before, 0);
        Array.Clear(pulled);
    }

    /// <summary>Moves the chain on, now that its fixed end is there.</summary>
    /// <param name="at">The fixed end in the world.</param>
    /// <param name="turn">The rotation of what it hangs on.</param>
    /// <param name="seconds">No more than a 60th.</param>
    /// <param name="wind">The wind's time, in rounds.</param>
    /// <param name="around">What it does not enter.</param>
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
            // What a piece was pulled by the one before holds that one back, or the chain would lash like a whip.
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
