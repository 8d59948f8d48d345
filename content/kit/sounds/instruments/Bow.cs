using System;
using System.Collections.Generic;

namespace Vimbrel.Content;

/// <summary>
/// Synthesizes a bowed string instrument. The string produces all partials evenly, and the wooden body amplifies or damps each of them.
/// With vibrato, each partial therefore varies independently, which distinguishes a fiddle from an organ.
/// </summary>
internal sealed class Bow : ISinger
{
    private const int Partials = 30, Step = 32;

    /// <summary>Position of the bow as a fraction of the string's length. Partials that have a node there are missing.</summary>
    private const double Place = 0.105;

    /// <summary>Depth of the vibrato of long notes, in cents.</summary>
    public double Tremble { get; init; } = 20;

    public float[] Play(IReadOnlyList<Note> line, double beat, Chance chance, double detached = 0.035)
    {
        var sound = Sounding.Stretch((line[^1].Beat + line[^1].Beats) * beat + 0.3);
        var stroke = new Stroke();
        var hair = Filter.BandPass(3400, 0.6);
        Span<float> loud = stackalloc float[Partials], change = stackalloc float[Partials];
        loud.Clear();
        change.Clear();
        double phase = 0, height = 0, pitch = 0, sway = 0, drift = 0;
        float open = 0f, bite = 0f;
        var next = 0;
        for (var i = 0; i < sound.Length; i++)
        {
            var time = (double)i / Tape.Rate;
            if (next < line.Count && time >= line[next].Beat * beat)
            {
                stroke = new Stroke(stroke, line[next++], time, beat, detached, isSounding: open > 0.2f, chance);
                if (!stroke.IsSlurred) bite = 1f;
                // After a rest, the pitch starts slightly too low and slides up to the note.
                if (open < 0.05f) pitch = stroke.Height * 0.988;
            }

            var held = time - stroke.Begins;
            if (i % Step == 0)
            {
                drift += 0.05 * (chance.Next() - drift);
                sway += Math.Tau * stroke.Pace * (1 + 0.15 * drift) * Step / Tape.Rate;
                pitch += (stroke.Height - pitch) * (stroke.IsSlurred ? 0.07 : 0.16);
                var trembles = stroke.Length > 0.28 ? Tremble * Math.Clamp((held - 0.14) / 0.3, 0, 1) : 0;
                height = pitch * Math.Pow(2, (trembles * Math.Sin(sway) + stroke.Cents + 14 * drift) / 1200);
                // A note starts with more bow pressure, which emphasizes the high partials.
                Lead(loud, change, height, stroke.Note.Strength * (0.75 + 0.5 * Math.Exp(-held / 0.06)), 1 + 0.25 * drift);
            }

            var swell = 0.84 + 0.22 * Math.Sin(Math.Min(1, held / Math.Max(0.35, stroke.Length)) * Math.PI);
            var wanted = time < stroke.Ends ? (float)(stroke.Note.Strength * swell) : 0f;
            open += (wanted - open) * (wanted > open ? stroke.Attack : 0.0028f);
            bite *= 0.9986f;
            if (open < 1e-4f) continue;
            phase = (phase + height / Tape.Rate) % 1;
            // The noise of the bow's hair is louder while the string slips, and loudest at the start of a stroke.
            var slips = phase < 0.2 ? 1f : 0.35f;
            sound[i] = open * (Sum(loud, change, phase) * 0.42f + hair.Pass(chance.Next()) * slips * (0.004f + 0.05f * bite));
        }

        return sound;
    }

    /// <summary>Calculates the change of each partial's volume for the next step.</summary>
    private static void Lead(ReadOnlySpan<float> loud, Span<float> change, double height, double press, double lean)
    {
        var top = 1700 + 3600 * press;
        for (var n = 0; n < Partials; n++)
        {
            var at = height * (n + 1);
            var wanted = at > Tape.Rate * 0.42 ? 0 : Math.Abs(Math.Sin(Math.PI * Place * (n + 1))) / (Math.PI * Place * (n + 1))
                * Math.Exp(-at / top) * FiddleWood.Through(at) * lean;
            change[n] = ((float)wanted - loud[n]) / Step;
        }
    }

    private static float Sum(Span<float> loud, ReadOnlySpan<float> change, double phase)
    {
        var (sine, cosine) = MathF.SinCos((float)(phase * Math.Tau));
        float before = 0f, now = sine, sum = 0f;
        for (var n = 0; n < Partials; n++)
        {
            loud[n] += change[n];
            sum += now * loud[n];
            (before, now) = (now, 2f * cosine * now - before);
        }

        return sum;
    }

    /// <summary>One stroke of the bow with its note.</summary>
    private readonly struct Stroke
    {
        public Stroke(Stroke before, Note note, double time, double beat, double detached, bool isSounding, Chance chance)
        {
            Note = note;
            Begins = time;
            Length = note.Beats * beat;
            Height = Tune.Frequency(note.Key);
            // A short note between the beats is played on the same stroke as the previous one.
            IsSlurred = isSounding && before.Note.Beats < 0.8 && note.Beat % 1 > 0.01 && Math.Abs(note.Key - before.Note.Key) < 8;
            Ends = time + Length - (IsSlurred ? 0.004 : Math.Min(detached * 0.8, Length * 0.15));
            (Cents, Pace) = (4 * chance.Next(), 5.7 + 0.5 * chance.Next());
            Attack = 1f / ((note.Strength > 0.85f ? 0.032f : 0.05f) * Tape.Rate);
        }

        public Note Note { get; }
        public double Begins { get; }
        public double Ends { get; }
        public double Length { get; }
        public double Height { get; }
        public bool IsSlurred { get; }

        /// <summary>Deviation from the exact pitch, in cents.</summary>
        public double Cents { get; }

        /// <summary>Rate of the vibrato in hertz.</summary>
        public double Pace { get; }

        public float Attack { get; }
    }
}
