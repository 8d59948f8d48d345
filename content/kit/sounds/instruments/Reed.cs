using System;
using System.Collections.Generic;

namespace Vimbrel.Content;

/// <summary>A wooden pipe with a reed: one breath carries a whole line, the tongue parts its notes.</summary>
internal static class Reed
{
    private const int Partials = 14;

    // Low notes have nearly only the odd partials; high notes are rounder.
    private static readonly float[] Low = [1f, 0.03f, 0.62f, 0.05f, 0.36f, 0.08f, 0.2f, 0.09f, 0.13f, 0.07f, 0.07f, 0.05f, 0.04f, 0.02f];
    private static readonly float[] High = [1f, 0.27f, 0.42f, 0.17f, 0.16f, 0.1f, 0.07f, 0.04f, 0.03f, 0.02f, 0.01f, 0f, 0f, 0f];

    /// <summary>Plays a line from its beginning; the notes' times are in beats.</summary>
    public static float[] Play(IReadOnlyList<Note> line, double beat, Chance chance, double detached = 0.035)
    {
        var end = line[^1].Beat + line[^1].Beats;
        var sound = Sounding.Stretch(end * beat + 0.25);
        var breath = Filter.BandPass(1900, 0.7);
        Span<float> partials = stackalloc float[Partials];
        double phase = 0, pitch = 0, vibrato = 0;
        float open = 0f, blown = 0f;
        var next = 0;
        var note = default(Note);
        double from = 0, until = 0;
        for (var i = 0; i < sound.Length; i++)
        {
            var time = (double)i / Tape.Rate;
            if (next < line.Count && time >= line[next].Beat * beat)
            {
                note = line[next++];
                from = time;
                var length = note.Beats * beat;
                until = time + length - Math.Min(detached, length * 0.2);
                // After a breath the pitch comes from a little below.
                if (blown < 0.05f) pitch = Tune.Frequency(note.Key) * 0.985;
            }

            var sounds = note.Key > 0 && time < until;
            var held = time - from;
            // Long notes swell a little and then sink.
            var swell = 0.86 + 0.2 * Math.Sin(Math.Min(1, held / 0.9) * Math.PI * 0.8);
            var wanted = sounds ? (float)(note.Strength * swell) : 0f;
            open += (wanted - open) * (wanted > open ? 0.0035f : 0.0022f);
            blown += (open - blown) * 0.004f;

            if (i % 32 == 0)
            {
                vibrato = 0.0035 * Math.Clamp((held - 0.22) * 3, 0, 1) * Math.Sin(2 * Math.PI * 5.1 * time) + 0.0008 * chance.Next();
                if (note.Key > 0) pitch += (Tune.Frequency(note.Key) - pitch) * 0.2;
                var high = Math.Clamp((note.Key - 62) / 20f, 0f, 1f);
                for (var n = 0; n < Partials; n++)
                {
                    var dim = MathF.Pow(Math.Clamp(blown, 0.02f, 1f), 0.22f * n);
                    partials[n] = pitch * (n + 1) < Tape.Rate * 0.42 ? (Low[n] + (High[n] - Low[n]) * high) * dim : 0f;
                }
            }

            var noise = breath.Pass(chance.Next());
            if (blown < 1e-4f) continue;
            phase += pitch * (1 + vibrato) / Tape.Rate;
            if (phase >= 1) phase -= 1;
            var (sine, cosine) = MathF.SinCos((float)(phase * 2 * Math.PI));
            float before = 0f, now = sine, sum = 0f;
            for (var n = 0; n < Partials; n++)
            {
                sum += now * partials[n];
                (before, now) = (now, 2f * cosine * now - before);
            }

            sound[i] = blown * (sum * 0.42f + noise * 0.05f);
        }

        return sound.Through(Filter.Peak(1250, 0.9, 3)).Through(Filter.LowPass(6500));
    }
}
