using System;
using System.Collections.Generic;
using System.Linq;
using System.Threading.Tasks;

namespace Vimbrel.Content;

/// <summary>Synthesizes a piece of music whose notes are written in code instead of a score file.</summary>
internal sealed class Piece
{
    /// <param name="beat">Duration of a beat in seconds. It must be a whole number of milliseconds and of samples, so that beat file and
    /// sound stay in sync.</param>
    public Piece(double beat, int beatsInBar, string harmony)
    {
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

    /// <summary>Returns the chord at a beat. A bar with two chords changes at its third beat.</summary>
    public Chord ChordAt(int bar, double beat = 0)
    {
        var chords = Harmony[bar % Bars];
        return chords[beat >= 2 ? ^1 : 0];
    }

    public Chord ChordAt(Note note) => ChordAt((int)(note.Beat / BeatsInBar), note.Beat % BeatsInBar);

    /// <summary>Parses a tune that starts at the given bar. Each phrase of four bars gets louder and softer again.</summary>
    public List<Note> Read(string tune, int fromBar = 0)
    {
        return Tune.Read(BeatsInBar, tune, fromBar * BeatsInBar).ConvertAll(note => note.Breathing(4.0 * BeatsInBar));
    }

    /// <summary>Sets the volume of all stems at certain bars and interpolates between them. The first entry must be for bar 0.</summary>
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

    /// <summary>Balances the stems against each other and scales all of them to the given loudness in LUFS.</summary>
    public Tape[] Finish(double loudness, float drums, float strings, float melody, float colour)
    {
        Tape[] stems = [Drums, Strings, Melody, Colour];
        foreach (var (tape, level) in stems.Zip([drums, strings, melody, colour])) tape.Louder(level / Tape.Measure(tape).Average);
        var factor = (float)Math.Pow(10, (loudness - Hearing.Loudness(stems)) / 20);
        foreach (var tape in stems) tape.Louder(factor);
        return stems;
    }
}
