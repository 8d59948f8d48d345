using System;
using System.Collections.Generic;
using System.IO;
using System.Linq;

namespace Vimbrel.Content;

/// <summary>Converts a score into the individual notes of each player, from the first bar to the last.</summary>
internal sealed class Copyist
{
    private readonly Score score;
    private readonly Chord[][] chords;

    public Copyist(Score score)
    {
        this.score = score;
        chords = Chord.Read(string.Join(" | ", score.Form.Select(score.Chords)));
        var bar = 0;
        foreach (var section in score.Form)
        {
            Sections.Add(bar);
            var bars = score.Chords(section).Split('|').Length;
            foreach (var part in score.Parts.Where(part => part.Sections.Contains(section))) Copy(part, section, bar, bars);
            bar += bars;
        }
    }

    public int Bars => chords.Length;

    /// <summary>The notes of the chord at the start of each bar, as bit masks.</summary>
    public int[] Harmony => Array.ConvertAll(chords, static bar => bar[0].Notes);

    /// <summary>The numbers of the bars at which the sections start.</summary>
    public List<int> Sections { get; } = [];

    public List<Cue> Cues { get; } = [];

    /// <summary>Duration of one round of the piece in seconds.</summary>
    public double Seconds => Bars * score.BeatsInBar * score.Beat;

    /// <summary>
    /// Returns the times in seconds of all events in the beat file. In a score, "0 2" means beats 0 and 2 of every bar, and "4+2:0" means
    /// beat 0 of the third bar in each group of four.
    /// </summary>
    public List<(double Time, string Event)> Marks()
    {
        var marks = new List<(double Time, string Event)>();
        foreach (var (happening, places) in score.Marks)
        {
            foreach (var place in places.Split(' '))
            {
                var cut = place.Split(':');
                int[] bars = cut.Length > 1 ? Array.ConvertAll(cut[0].Split('+'), Written.Whole) : [1];
                for (var bar = bars.Length > 1 ? bars[1] : 0; bar < Bars; bar += bars[0])
                    marks.Add((score.Swung(bar * score.BeatsInBar + Written.Number(cut[^1])) * score.Beat, happening));
            }
        }

        return marks;
    }

    /// <summary>Returns the chord at a beat. A bar with two chords changes at its third beat.</summary>
    private Chord ChordAt(double beat)
    {
        var bar = chords[(int)(beat / score.BeatsInBar + 1e-6) % Bars];
        return bar[beat % score.BeatsInBar >= 2 ? ^1 : 0];
    }

    private void Copy(Part part, char section, int start, int bars)
    {
        var player = Player.Of(part.Player);
        var sign = part.Plays.IndexOfAny(['+', '-']);
        var name = sign > 0 && part.Plays[..sign].All(char.IsLetter) ? part.Plays[..sign] : part.Plays;
        var from = (double)start * score.BeatsInBar;
        if (score.Notes(section, name == "below" ? "tune" : name) is not { } notes)
        {
            Repeat(part, player, from, bars);
            return;
        }

        var higher = name.Length < part.Plays.Length ? Written.Whole(part.Plays[name.Length..]) : 0;
        foreach (var note in notes)
        {
            var key = name == "below" ? ChordAt(from + note.Beat).Below(note.Key) : note.Key;
            Cues.Add(new Cue(part, player, 0, from + note.Beat, note.Beats, key + higher, note.Strength));
        }
    }

    private void Repeat(Part part, Player player, double from, int bars)
    {
        // A pattern such as "3×x...|x.x." has four bars, of which the first three are the same.
        var round = part.Plays.Split('|').SelectMany(static bar => bar.Split('×') is [var times, var signs]
            ? Enumerable.Repeat(signs, Written.Whole(times)) : [bar]).ToArray();
        for (var bar = 0; bar < bars; bar++)
        {
            var signs = round[bar % round.Length];
            var step = (double)score.BeatsInBar / signs.Length;
            for (var i = 0; i < signs.Length; i++)
            {
                if (signs[i] is '.' or '-') continue;
                var held = signs.AsSpan(i + 1).IndexOfAnyExcept('-');
                Play(part, player, from + bar * score.BeatsInBar + i * step, step * (1 + (held < 0 ? signs.Length - i - 1 : held)),
                    signs[i]);
            }
        }
    }

    private void Play(Part part, Player player, double beat, double beats, char sign)
    {
        var strength = char.IsUpper(sign) ? 1 : sign switch { 'o' => 0.55, ',' => 0.3, _ => 0.78 };
        if (player.Strike is not null) Cues.Add(new Cue(part, player, 0, beat, beats, 0, strength));
        else if (char.IsDigit(sign))
        {
            var (keys, place) = (ChordAt(beat).Keys(player.Lowest), sign - '1');
            Cues.Add(new Cue(part, player, 0, beat, beats, keys[place % 3] + 12 * (place / 3), 0.7));
        }
        else if (player.IsDeep && sign is not ('x' or 'X'))
            Cues.Add(new Cue(part, player, 0, beat, beats, Deep(part, player.Lowest, beat, char.ToLowerInvariant(sign)), char.IsUpper(sign)
                ? 1 : 0.85));
        else
        {
            // Plays the whole chord, with one voice for each string.
            var keys = ChordAt(beat).Keys(player.Lowest, player.Singer is null ? 4 : 3);
            if (sign == 'o') Array.Reverse(keys);
            for (var voice = 0; voice < keys.Length; voice++)
                Cues.Add(new Cue(part, player, voice, beat, beats, keys[voice], strength * 0.85));
        }
    }

    private int Deep(Part part, int lowest, double beat, char sign)
    {
        var chord = ChordAt(beat);
        return sign switch
        {
            'r' => Chord.Above(lowest, chord.Bass),
            'f' => Chord.Above(lowest + 2, chord.Fifth),
            't' => Chord.Above(lowest + 2, chord.Third),
            'o' => Chord.Above(lowest, chord.Bass) + 12,
            'a' => Chord.Above(lowest, ChordAt((Math.Floor(beat / score.BeatsInBar + 1e-6) + 1) * score.BeatsInBar).Bass) - 1,
            _ => throw new InvalidDataException(
                $"The piece {score.Name} has an unknown symbol for the instrument {part.Player}: \"{sign}\". Expected r, f, t, o or a."),
        };
    }
}
