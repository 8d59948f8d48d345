using System;
using Engine;

namespace Vimbrel.Content;

/// <summary>
/// A chain of bones that nobody poses: it hangs on the figure, streams behind when that moves, and swings on when it stops.
/// Worked out once for each clip, so that at run time it costs as little as any other bone.
/// </summary>
internal sealed class Streamer
{
    private readonly Puppet puppet;
    private readonly int[] bones;
    private readonly Vector3[] rest, places, before, pulled;

    /// <param name="puppet">Whose bones they are.</param>
    /// <param name="tip">The way from the last bone to its free end.</param>
    /// <param name="chain">The bones from the fixed end on.</param>
    public Streamer(Puppet puppet, Vector3 tip, params ReadOnlySpan<string> chain)
    {
        this.puppet = puppet;
        bones = new int[chain.Length];
        for (var i = 0; i < bones.Length; i++) bones[i] = puppet[chain[i]];
        rest = new Vector3[bones.Length];
        for (var i = 0; i < bones.Length; i++) rest[i] = i + 1 < bones.Length ? puppet.RestOffset(bones[i + 1]) : tip;
        places = new Vector3[bones.Length + 1];
        before = new Vector3[places.Length];
        pulled = new Vector3[places.Length + 1];
    }

    /// <summary>How strongly the card wants back into its rest shape, per second squared.</summary>
    public float Stiffness { get; init; } = 60f;

    /// <summary>How strongly each piece wants to go on in the direction of the one before.</summary>
    public float Straightness { get; init; } = 90f;

    /// <summary>The share of its speed that the air leaves it after a second.</summary>
    public float Air { get; init; } = 0.02f;

    public float Weight { get; init; } = 6f;

    /// <summary>How far a piece may bend away from its rest shape, in degrees.</summary>
    public float Bend { get; init; } = 180f;

    /// <summary>How strongly a light wind plays with it, in time with the clip.</summary>
    public float Flutter { get; init; }

    /// <summary>Balls that it does not enter: a bone, how far above it the middle lies, and the radius.</summary>
    public (string Bone, float Up, float Radius)[] Around { get; init; } = [];

    /// <summary>A bone behind whose back it stays, or empty.</summary>
    public string Behind { get; init; } = "";

    /// <summary>Lays the chain as it hangs at rest.</summary>
    public void Begin(Vector3 figure)
    {
        places[0] = figure + puppet.Place(bones[0]);
        var turn = Held();
        for (var i = 0; i < rest.Length; i++) places[i + 1] = places[i] + turn * rest[i];
        places.CopyTo(before, 0);
        Array.Clear(pulled);
    }

    /// <summary>Moves the chain on, while the figure stands at this place of the world.</summary>
    public void Step(Vector3 figure, float seconds, float phase)
    {
        var turn = Held();
        var kept = MathF.Pow(Air, seconds);
        places[0] = figure + puppet.Place(bones[0]);
        for (var i = 1; i < places.Length; i++)
        {
            var wanted = places[i - 1] + turn * rest[i - 1];
            var sway = MathF.Sin(phase * MathF.Tau * 2f - i * 0.9f) * Flutter;
            var pull = (wanted - places[i]) * Stiffness + new Vector3(sway, -Weight, sway * 0.4f);
            if (i > 1) pull += (places[i - 1] + (places[i - 1] - places[i - 2]).Normalized * rest[i - 1].Length - places[i]) * Straightness;
            // What a piece was pulled by the one before holds that one back, or the chain would lash like a whip.
            var speed = (places[i] - before[i] - pulled[i + 1] * 0.92f) * kept;
            before[i] = places[i];
            places[i] += speed + pull * (seconds * seconds);
            KeepOut(figure, i);
            var free = places[i];
            places[i] = places[i - 1] + Bent(wanted - places[i - 1], free - places[i - 1]).Normalized * rest[i - 1].Length;
            pulled[i] = places[i] - free;
        }
    }

    /// <summary>Turns the bones along the chain.</summary>
    public void Show()
    {
        for (var i = 0; i < bones.Length; i++)
        {
            puppet.Turn(bones[i], Quaternion.Identity);
            var hanging = puppet.Rotation(bones[i]);
            puppet.Face(bones[i], Quaternion.FromTo(hanging * rest[i], places[i + 1] - places[i]) * hanging);
        }
    }

    private Vector3 Bent(Vector3 wanted, Vector3 way)
    {
        var angle = Vector3.Angle(wanted, way);
        return angle <= Bend ? way : Quaternion.Slerp(Quaternion.Identity, Quaternion.FromTo(wanted, way), Bend / angle) * wanted;
    }

    private Quaternion Held()
    {
        puppet.Turn(bones[0], Quaternion.Identity);
        return puppet.Rotation(bones[0]);
    }

    private void KeepOut(Vector3 figure, int i)
    {
        foreach (var (bone, up, radius) in Around)
        {
            var away = places[i] - figure - puppet.Point(puppet[bone], new Vector3(0f, up, 0f));
            var distance = away.Length;
            if (distance < radius && distance > 1e-4f) places[i] += away * ((radius - distance) / distance);
        }

        if (Behind.Length > 0)
        {
            var back = puppet[Behind];
            var ahead = puppet.Rotation(back) * Vector3.Forward;
            var beyond = Vector3.Dot(places[i] - figure - puppet.Place(back), ahead) + 0.10f;
            if (beyond > 0f) places[i] -= ahead * beyond;
        }

        if (places[i].y < figure.y + 0.03f) places[i].y = figure.y + 0.03f;
    }
}
