using System;
using Engine;

namespace Vimbrel.Content.W00;

/// <summary>
/// Animates a musician in time with the music. The movement is large on the musician's own beat of the bar and small on the others.
/// </summary>
public sealed class Musician : Component
{
    public Band music = null!;
    public int beat;
    public float secondsPerBeat = 0.5f;
    public int beatsPerBar = 3;

    /// <summary>
    /// The object that contains the musician's hands and swings while he plays. <see cref="swing"/> is its maximum rotation in degrees.
    /// </summary>
    public Transform hands = null!;

    public Vector3 swing;

    /// <summary>
    /// Whether the hands move like those of a fiddler, with one stroke of the bow per bar. Otherwise they move down on every beat.
    /// </summary>
    public bool saws;

    /// <summary>Particles that rise from the instrument while it plays.</summary>
    public ParticleSystem? notes;

    public float notesPerSecond;

    private Vector3 place;

    protected override void OnCreated() => place = Transform.LocalPosition;

    // Stops the particles when the musician leaves the bandstand.
    protected override void OnDisabled()
    {
        if (notes.Exists()) notes.EmissionRate = 0f;
    }

    protected override void OnFrame()
    {
        var rests = music.IsSilent;
        if (notes.Exists()) notes.EmissionRate = rests ? 0f : notesPerSecond;
        // While the music is silent, the musician sits a little lower, with his hands down.
        var beats = rests ? 0f : music.PlaybackTime / secondsPerBeat;
        var weight = (int)beats % beatsPerBar == beat ? 1f : 0.35f;
        var hop = MathF.Sin(beats % 1f * MathF.PI) * weight;
        Transform.LocalPosition = place + Vector3.Up * (hop * 0.09f);
        Transform.LocalScale = new Vector3(1.03f - 0.05f * hop, 0.95f + 0.08f * hop, 1.03f - 0.05f * hop);
        // The hands move down quickly onto the beat and rise slowly after it.
        var stroke = saws ? MathF.Sin(beats / beatsPerBar * MathF.PI) : MathF.Sin(MathF.Sqrt(beats % 1f) * MathF.PI) * weight;
        hands.LocalRotation = Quaternion.Euler(swing * stroke);
    }
}
