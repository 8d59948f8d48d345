using System;
using System.Collections.Generic;
using System.Globalization;
using System.IO;

namespace Vimbrel.Content;

/// <summary>
/// Parses notes: "A4" is an A for one beat; each "_" extends it by a beat, each "'" halves it, and "." makes it half as long again. "-" is
/// a rest, "!" an accent. Bars are separated by "|" and must be complete.
/// </summary>
internal static class Tune
{
    private const string Names = "C D EF G A B";

    public static double Frequency(int key) => 440 * Math.Pow(2, (key - 69) / 12.0);

    /// <summary>Returns the notes in order, without rests. The first bar starts at the given beat.</summary>
    public static List<Note> Read(int beatsInBar, string text, double from = 0)
    {
        var notes = new List<Note>();
        var bars = text.Split('|');
        for (var bar = 0; bar < bars.Length; bar++)
        {
            double start = from + bar * beatsInBar, beat = start;
            foreach (var word in bars[bar].Split((char[]?)null, StringSplitOptions.RemoveEmptyEntries))
            {
                var name = word.TrimEnd('_', '\'', '.', '!');
                var length = 1.0;
                var strength = Math.Abs(beat - start) < 1e-6 ? 0.9f : beat % 1 < 1e-6 ? 0.8f : 0.72f;
                foreach (var mark in word.AsSpan(name.Length))
                {
                    if (mark == '_') length += 1;
                    if (mark == '\'') length /= 2;
                    if (mark == '.') length *= 1.5;
                    if (mark == '!') strength = 1f;
                }

                if (name != "-") notes.Add(new Note(beat, length, Key(name), strength));
                beat += length;
            }

            if (Math.Abs(beat - start - beatsInBar) > 1e-6)
                throw new InvalidDataException(
                    $"Bar {bar + 1} of \"{text[..Math.Min(24, text.Length)]}…\" has {beat - start} beats, expected {beatsInBar}.");
        }

        return notes;
    }

    /// <summary>Returns the MIDI key number of a note name, for example 60 for "C4". The signs "#" and "b" follow the letter.</summary>
    public static int Key(string name)
    {
        var step = Step(name, out var read);
        if (!int.TryParse(name.AsSpan(read), CultureInfo.InvariantCulture, out var octave))
            throw new InvalidDataException($"The note \"{name}\" has no octave. Expected a note such as \"C4\" or \"F#5\".");
        return step + 12 * (octave + 1);
    }

    /// <summary>Returns how many semitones a note is above C. Only the letter and the sign at the start of its name are read.</summary>
    public static int Step(string name, out int read)
    {
        var step = name.Length > 0 && name[0] != ' ' ? Names.IndexOf(name[0]) : -1;
        if (step < 0) throw new InvalidDataException($"Unknown note: \"{name}\". A note starts with a letter from A to G.");
        read = 1;
        if (name.Length > 1 && name[1] is '#' or 'b') step += name[read++] == '#' ? 1 : -1;
        return step;
    }
}
