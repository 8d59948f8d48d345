using System;
using System.Collections.Generic;

namespace Vimbrel.Content;

/// <summary>A reed that is blown: one breath carries a whole line, the tongue parts its notes.</summary>
internal sealed class Reed
{
    /// <summary>How loud the partials of low notes are.</summary>
    public required float[] Low { get; init; }

    /// <summary>The same for high notes.</summary>
    public required float[] High { get; init; }

    /// <summary>How far a second reed is out of tune with the first, so that they tremble together; 0 has one reed.</summary>
    public double Pair { get; init; }

    /// <summary>How far long notes waver.</summary>
    public double Vibrato { get; init; }

    /// <summary>The air that is heard.</summary>
    public float Air { get; init; } = 0.05f;

    /// <summary>Plays a line from its beginning; the notes' times are in beats.</summary>
    public float[] Play(IReadOnlyList<Note> line, double beat, Chance chance, double detached = 0.035)
    {
        var end = line[^1].Beat + line[^1].Beats;
        var sound = Sounding.Stretch(end * beat + 0.25);
        Blow(sound, line, beat, chance, detached, 1 - Pair / 2);
        if (Pair > 0) Blow(sound, line, beat, chance, detached, 1 + Pair / 2);
        return sound.Through(Filter.Peak(1250, 0.9, 3)).Through(Filter.LowPass(6500));
    }

    private void Blow(float[] sound, IReadOnlyList<Note> line, double beat, Chance chance, double detached, double tuning)
    {
        var breath = Filter.BandPass(1900, 0.7);
        Span<float> partials = stackalloc float[Low.Length];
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
                if (blown < 0.05f) pitch = Tune.Frequency(note.Key) * tuning * 0.985;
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
                vibrato = Vibrato * Math.Clamp((held - 0.22) * 3, 0, 1) * Math.Sin(2 * Math.PI * 5.1 * time) + 0.0008 * chance.Next();
                if (note.Key > 0) pitch += (Tune.Frequency(note.Key) * tuning - pitch) * 0.2;
                var high = Math.Clamp((note.Key - 62) / 20f, 0f, 1f);
                for (var n = 0; n < partials.Length; n++)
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
            for (var n = 0; n < partials.Length; n++)
            {
                sum += now * partials[n];
                (before, now) = (now, 2f * cosine * now - before);
            }

            sound[i] += blown * (sum * 0.42f + noise * Air);
        }
    }
}
