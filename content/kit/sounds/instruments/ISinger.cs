using System.Collections.Generic;

namespace Vimbrel.Content;

/// <summary>An instrument that plays a whole line of notes with one breath or bow, instead of separate notes.</summary>
internal interface ISinger
{
    /// <summary>Plays a line from its beginning. The times of the notes are in beats.</summary>
    /// <param name="beat">Duration of a beat in seconds.</param>
    /// <param name="detached">Silence between two notes in seconds.</param>
    float[] Play(IReadOnlyList<Note> line, double beat, Chance chance, double detached = 0.035);
}
