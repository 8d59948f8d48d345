using System;
using System.Collections.Generic;
using System.Globalization;
using System.Text;
using Engine;

namespace Vimbrel.Content;

/// <summary>A piece of music while it is being played and recorded.</summary>
internal sealed class Piece
{
    private readonly string name;
    private readonly StringBuilder beats = new();
    private int beatEntries;

    /// <param name="beat">Seconds; whole milliseconds and whole samples, so that beat file and sound agree for ever.</param>
    public Piece(string name, double beat, int beatsInBar, string harmony)
    {
        this.name = name;
        Beat = beat;
        BeatsInBar = beatsInBar;
        Harmony = Chord.Read(harmony);
        Drums = new Tape(Seconds, stereo: true, loops: true);
        Strings = new Tape(Seconds, loops: true);
        Melody = new Tape(Seconds, loops: true);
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

    /// <summary>Writes down what happens at a beat; in the order of time.</summary>
    public void Mark(int bar, int beat, params ReadOnlySpan<string> events)
    {
        var time = TimeSpan.FromSeconds(Time(bar, beat));
        beats.Append(CultureInfo.InvariantCulture, $"{++beatEntries}\n{time:hh\\:mm\\:ss\\,fff}\n");
        foreach (var happening in events) beats.Append('[').Append(happening).Append("]\n");
        beats.Append('\n');
    }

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
            new TextAsset(beats.ToString()) { Name = $"{name}Drums" });
    }
}
