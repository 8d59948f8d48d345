using System;
using System.Collections.Generic;
using System.Globalization;
using System.Linq;
using System.Text;
using Engine;

namespace Vimbrel.Content;

/// <summary>Writes the beat file of a piece, which lists the times of the events for which enemies and machines wait.</summary>
internal static class BeatFile
{
    /// <summary>
    /// Events for which enemies look up the time of the next occurrence in advance. To all other events, enemies only react when they
    /// occur.
    /// </summary>
    private static readonly string[] Foreseen = ["SpiderlingEvent", "TentacleBeat", "ClockworkMusicEvent_BigBeat", "FearofLossStomp"];

    /// <param name="seconds">Duration of the piece in seconds, without repetitions.</param>
    public static TextAsset Write(string piece, IReadOnlyCollection<(double Time, string Event)> marks, double seconds)
    {
        // Repeats the first events after the end of the piece, so that a search near the end finds the events of the next round.
        var ahead = marks.Where(static mark => mark.Time < 4 && Foreseen.Contains(mark.Event))
            .Select(mark => (Time: mark.Time + seconds, mark.Event));
        var text = new StringBuilder();
        var entry = 0;
        foreach (var moment in marks.Concat(ahead).GroupBy(static mark => mark.Time).OrderBy(static moment => moment.Key))
        {
            text.Append(CultureInfo.InvariantCulture, $"{++entry}\n{TimeSpan.FromSeconds(moment.Key):hh\\:mm\\:ss\\,fff}\n");
            text.AppendJoin('\n', moment.Select(static mark => $"[{mark.Event}]")).Append("\n\n");
        }

        return new TextAsset(text.ToString()) { Name = $"{piece}{Stem.Drums}" };
    }
}
