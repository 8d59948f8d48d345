using System;
using System.Collections.Generic;
using System.Globalization;
using System.Linq;
using System.Text;
using System.Threading.Tasks;
using Engine;

namespace Vimbrel.Content;

/// <summary>A piece of music while it is being played and recorded.</summary>
internal sealed class Piece
{
    /// <summary>What enemies look for ahead of time; all other events are awaited.</summary>
    private static readonly string[] Foreseen = ["SpiderlingEvent", "TentacleBeat", "ClockworkMusicEvent_BigBeat"];

    private readonly string name;
    private readonly List<(double Time, string[] Events)> marks = [];

    /// <param name="beat">Seconds; whole milliseconds and whole samples, so that beat file and sound agree for ever.</param>
    public Piece(string name, double beat, int beatsInBar, string harmony)
    {
        this.name = name;
        Beat = beat;
        BeatsInBar = beatsInBar;
        Harmony = Chord.Read(harmony);
        Drums = new Tape(Seconds, stereo: true, loops: true);
        Strings = new Tape(Seconds, stereo: true, loops: true);
        Melody = new Tape(Seconds, stereo: true, loops: true);
        Colour = new Tape(Seconds, stereo: true, loops: true);
    }

    public double Beat { get; }
    public int BeatsInBar { get; }
    public Chord[][] Harmony { get; }
    public int Bars => Harmony.Length;
    public Tape Drums { get; }
    public Tape Strings { get; }
    public Tape Melody { get; }
    public Tape Colour { get; }
    private double Seconds => Bars * BeatsInBar * Beat;

    public double Time(int bar, double beat = 0) => (bar * BeatsInBar + beat) * Beat;

    /// <summary>A bar with two chords changes at its third beat.</summary>
    public Chord ChordAt(int bar, double beat = 0)
    {
        var chords = Harmony[bar % Bars];
        return chords[beat >= 2 ? ^1 : 0];
    }

    public Chord ChordAt(Note note) => ChordAt((int)(note.Beat / BeatsInBar), note.Beat % BeatsInBar);

    /// <summary>A tune that begins at a bar. Every four bars are one breath, which grows and sinks.</summary>
    public List<Note> Read(string tune, int fromBar = 0)
    {
        var breath = 4.0 * BeatsInBar;
        return Tune.Read(BeatsInBar, tune, fromBar * BeatsInBar).ConvertAll(note => note with { Strength = note.Strength * (0.8f + 0.2f * (float)Math.Sin(Math.PI * (note.Beat % breath + 0.5) / breath)) });
    }

    /// <summary>How loud all play together at certain bars, the first of which is 0; from one to the next they grow or sink.</summary>
    public void Conduct(params (int Bar, double Volume)[] signs)
    {
        signs = [.. signs, (Bars, signs[0].Volume)];
        Parallel.ForEach([Drums, Strings, Melody, Colour], tape => tape.Follow(time =>
        {
            var bar = time / Time(1);
            var next = Array.FindIndex(signs, sign => sign.Bar > bar);
            var (from, to) = (signs[next - 1], signs[next]);
            return from.Volume + (to.Volume - from.Volume) * (bar - from.Bar) / (to.Bar - from.Bar);
        }));
    }

    /// <summary>Notes what happens at a beat; in the order of time.</summary>
    public void Mark(int bar, int beat, params string[] events) => marks.Add((Time(bar, beat), events));

    /// <summary>Brings the stems to their places in the whole, and the whole to the loudness of all music.</summary>
    public Music Finish(float drums, float strings, float melody, float colour)
    {
        foreach (var (tape, level) in new[] { (Drums, drums), (Strings, strings), (Melody, melody), (Colour, colour) })
            tape.Louder(level / Tape.Measure(tape).Average);
        var whole = Tape.Measure(Drums, Strings, Melody, Colour);
        var factor = Loudness.Music / whole.Average;
        if (whole.Peak * factor > 0.98f) throw new InvalidOperationException($"{name} is {whole.Peak * factor:0.00} high and would be cut off.");
        foreach (var tape in new[] { Drums, Strings, Melody, Colour }) tape.Louder(factor);
        return new Music(
            [Drums.ToClip($"{name}Drums"), Strings.ToClip($"{name}Strings"), Melody.ToClip($"{name}Melody"), Colour.ToClip($"{name}Colour")],
            new TextAsset(BeatFile()) { Name = $"{name}Drums" });
    }

    private string BeatFile()
    {
        // Whoever looks for a beat near the end must find those with which the next round begins.
        var ahead = marks.Where(static mark => mark.Time < 4).Select(mark => (mark.Time + Seconds, Events: mark.Events.Intersect(Foreseen).ToArray()));
        var text = new StringBuilder();
        var entry = 0;
        foreach (var (time, events) in marks.Concat(ahead))
            text.Append(CultureInfo.InvariantCulture, $"{++entry}\n{TimeSpan.FromSeconds(time):hh\\:mm\\:ss\\,fff}\n").AppendJoin('\n', events.Select(static happening => $"[{happening}]")).Append("\n\n");
        return text.ToString();
    }
}
