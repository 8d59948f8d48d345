using System;
using System.Collections.Generic;
using System.Globalization;
using System.Linq;
using System.Text;
using Engine;

namespace Vimbrel.Content;

/// <summary>What the drums of a piece tell the game: the moments for which enemies and machines wait.</summary>
internal static class BeatFile
{
    /// <summary>What enemies look for ahead of time; all other events are awaited.</summary>
    private static readonly string[] Foreseen = ["SpiderlingEvent", "TentacleBeat", "ClockworkMusicEvent_BigBeat", "FearofLossStomp"];

    /// <param name="seconds">One round.</param>
    public static TextAsset Write(string piece, IReadOnlyCollection<(double Time, string Event)> marks, double seconds)
    {
        // Whoever looks for a beat near the end must find those with which the next round begins.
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
