using System;

namespace Vimbrel.Content;

/// <summary>A note with its start and length in beats. Key 60 is middle C, 0 is a rest.</summary>
internal readonly record struct Note(double Beat, double Beats, int Key, float Strength)
{
    /// <summary>
    /// Returns the note with a volume that depends on its position in a phrase: louder in the middle, softer at both ends. The parameter is
    /// the phrase's length in beats.
    /// </summary>
    public Note Breathing(double breath) =>
        this with { Strength = Strength * (0.8f + 0.2f * (float)Math.Sin(Math.PI * (Beat % breath + 0.5) / breath)) };
}
