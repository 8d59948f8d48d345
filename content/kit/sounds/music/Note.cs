using System;

namespace Vimbrel.Content;

/// <summary>A note with its start and length in beats. Key 60 is middle C, 0 is a rest.</summary>
internal readonly record struct Note(double Beat, double Beats, int Key, float Strength)
{
    /// <summary>Returns a louder or softer copy of the note, depending on its position in a phrase of the given number of beats.</summary>
    public Note Breathing(double breath) =>
        this with { Strength = Strength * (0.8f + 0.2f * (float)Math.Sin(Math.PI * (Beat % breath + 0.5) / breath)) };
}
