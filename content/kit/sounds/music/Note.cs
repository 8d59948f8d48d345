using System;

namespace Vimbrel.Content;

/// <summary>One note: when it begins and how long it is written, in beats; key 60 is the middle C, 0 a rest.</summary>
internal readonly record struct Note(double Beat, double Beats, int Key, float Strength)
{
    /// <summary>A breath of so many beats grows and sinks.</summary>
    public Note Breathing(double breath) =>
        this with { Strength = Strength * (0.8f + 0.2f * (float)Math.Sin(Math.PI * (Beat % breath + 0.5) / breath)) };
}
