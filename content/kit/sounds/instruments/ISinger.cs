using System.Collections.Generic;

namespace Vimbrel.Content;

/// <summary>Whoever holds his notes: one breath, or one bow, carries a whole line.</summary>
internal interface ISinger
{
    /// <summary>Plays a line from its beginning; the notes' times are in beats.</summary>
    /// <param name="line">Its notes in order.</param>
    /// <param name="beat">Seconds.</param>
    /// <param name="chance">What makes him himself.</param>
    /// <param name="detached">Seconds of silence between two notes.</param>
    float[] Play(IReadOnlyList<Note> line, double beat, Chance chance, double detached = 0.035);
}
