using System;
using Engine;

namespace Vimbrel.Content.W00;

/// <summary>Hops to the music and moves the hands: high on his own beat of the bar, and a little on the others.</summary>
public sealed class Musician : Component
{
    public Band music = null!;
    public int beat;
    public float secondsPerBeat = 0.5f;
    public int beatsPerBar = 3;

    /// <summary>What moves with the hands, and how far it turns, in degrees.</summary>
    public Transform hands = null!;

    public Vector3 swing;

    /// <summary>The hands go to and fro, a bar each way, instead of striking.</summary>
    public bool saws;

    /// <summary>What rises from his instrument while he plays.</summary>
    public ParticleSystem? notes;

    public float notesPerSecond;

    private Vector3 place;

    protected override void OnCreated() => place = Transform.LocalPosition;

    // Nothing rises from an empty stand.
    protected override void OnDisabled()
    {
        if (notes.Exists()) notes.EmissionRate = 0f;
    }

    protected override void OnFrame()
    {
        var rests = music.IsSilent;
        if (notes.Exists()) notes.EmissionRate = rests ? 0f : notesPerSecond;
        // At rest he sits a little lower, with his hands down.
        var beats = rests ? 0f : music.PlaybackTime / secondsPerBeat;
        var weight = (int)beats % beatsPerBar == beat ? 1f : 0.35f;
        var hop = MathF.Sin(beats % 1f * MathF.PI) * weight;
        Transform.LocalPosition = place + Vector3.Up * (hop * 0.09f);
        Transform.LocalScale = new Vector3(1.03f - 0.05f * hop, 0.95f + 0.08f * hop, 1.03f - 0.05f * hop);
        // A stroke falls fast onto the beat and rises slowly from it.
        var stroke = saws ? MathF.Sin(beats / beatsPerBar * MathF.PI) : MathF.Sin(MathF.Sqrt(beats % 1f) * MathF.PI) * weight;
        hands.LocalRotation = Quaternion.Euler(swing * stroke);
    }
}
