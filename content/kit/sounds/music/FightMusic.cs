/*
 * Builds a piece of 32 bars from a chord string and a melody string. Play has both parsed, then
 * runs four tasks at once, which fill one stem each: drums, strings, melody and colour. The tasks
 * share the piece and its chords, but each adds sounds to its own stem alone and draws from its
 * own Chance. Once all four are done, Play marks the events and finishes the piece. The bars form
 * four groups of eight, and the methods rely on this with literal bar and beat numbers.
 */
using System.Collections.Generic;
using System.Linq;
using System.Threading.Tasks;

namespace Vimbrel.Content;

/// <summary>A fight: a quick march of tin soldiers in D minor, with a broad middle and a stamping end.</summary>
internal static class FightMusic
{
    /// <summary>
    /// Each line holds 16 bars, and two names in a bar share it. A bar added or removed here shifts
    /// the music against the literal numbers below, such as bar 24, where the stamping starts, or
    /// beat 96, which is the same place.
    /// </summary>
    private const string Harmony =
        "Dm | Dm | Gm | A7 | Dm | Dm | Bb A7 | Dm |  Dm | Dm | Gm | A7 | Dm | F | Gm A7 | Dm C7 |" +
        "F | C7 | Dm | A7 | Bb | F/A | Gm6 | A7 |  Dm | Eb | Dm | Eb | Gm | Edim | A7 | A7";

    /// <summary>
    /// Has 32 bars like the harmony and must stay aligned with it: Deep compares the two beat by
    /// beat, and Colour picks its notes by their beat.
    /// </summary>
    private const string Theme =
        "A4' G#4'' A4'' D5' F5' A5! F5' D5' | E5' D#5'' E5'' F5' E5' D5 A4 | D5' C#5'' D5'' G5' Bb5' A5' G5' F5' E5' | C#5 E5 F5' E5' C#5' Bb4' |" +
        "A4' G#4'' A4'' D5' F5' A5! F5' D5' | E5' D#5'' E5'' F5' G5' A5 C6 | Bb5' A5' G5' F5' E5' F5'' E5'' C#5' E5' | D5 A4' C#5' D5! - |" +
        "A4' G#4'' A4'' D5' F5' A5! F5' D5' | E5' D#5'' E5'' F5' E5' D5 A4 | D5' C#5'' D5'' G5' Bb5' A5' G5' F5' E5' | C#5 E5 F5' E5' C#5' Bb4' |" +
        "A4' G#4'' A4'' D5' F5' A5! F5' D5' | C5' B4'' C5'' F5' A5' C6 A5 | Bb5' A5'' G5'' D5' G5' E5' F5'' E5'' C#5' E5' | D5! D5'' E5'' F5'' G5'' A5 - |" +
        "A5. G5' F5 C5 | E5. F5' G5_ | F5. E5' D5 A4 | C#5. D5' E5_ | D5 F5 Bb5 A5' G5' | A5. G5' F5 C5 | Bb4' D5' G5' F5' E5 D5 | C#5 E5 A5_ |" +
        "D4' F4' A4' G#4' A4! F4' D4' | Eb4' G4' Bb4' A4' Bb4! G4' Eb4' | D5' F5' A5' G#5' A5! F5' D5' | Eb5' G5' Bb5' A5' Bb5! G5' Bb5' |" +
        "Bb5' A5'' G5'' A5' G5'' F5'' G5' F5'' E5'' F5' E5'' D5'' | G5' E5' Bb5' G5' C#5' E5' G5' E5' | A4'' Bb4'' C#5'' D5'' E5'' F5'' G5'' A5'' Bb5! A5! | A5! - A5'' G5'' F5'' E5'' D5'' C#5'' Bb4'' G#4''";

    /// <summary>Accents on three, three and two: what stamps at the end.</summary>
    private static readonly double[] Stamps = [0, 1.5, 3];

    public static Music Play()
    {
        var piece = new Piece("Fight", beat: 0.5, beatsInBar: 4, Harmony);
        var tune = piece.Read(Theme);
        // Everyone has chances of his own: so all can be recorded at the same time.
        Parallel.Invoke(
            () => Drum(piece, new Chance(11)),
            () => Accompany(piece, tune, new Chance(13)),
            () => piece.Melody.Add(Instruments.Pipe.Play(tune, piece.Beat, new Chance(15), detached: 0.05), 0, 0.9, 0.1).In(new Room(0.7), 0.11f),
            () => Colour(piece, tune, new Chance(17)));
        // Beats last half a second, so a bar takes two seconds and "SpiderlingEvent" comes once a
        // second.
        for (var bar = 0; bar < piece.Bars; bar++)
        {
            piece.Mark(bar, 0, "SpiderlingEvent", "Filament", "TentacleBeat", "ClockworkMusicEvent_BigBeat");
            piece.Mark(bar, 2, "SpiderlingEvent", "ToothFall");
        }

        // Parallel.Invoke returns only when all its tasks have ended, so the stems are complete
        // from here on.
        piece.Conduct((0, 0.9), (8, 1), (15, 1.05), (16, 0.85), (23, 1.05), (24, 0.8), (30, 1.15), (31, 1));
        return piece.Finish(drums: 0.62f, strings: 0.72f, melody: 1f, colour: 0.55f);
    }

    private static void Drum(Piece piece, Chance chance)
    {
        for (var bar = 0; bar < piece.Bars; bar++)
        {
            var stamps = bar >= 24;
            if (bar % 8 == 0) piece.Drums.Add(Percussion.Tin(1, chance), piece.Time(bar), 0.9, 0.35);
            // The last bar has one stroke and then a roll of three beats. Skipping the rest also
            // avoids a second roll, since bar 31 would meet the condition at the end of the loop,
            // too.
            if (bar == piece.Bars - 1)
            {
                Roll(piece, bar, 1, chance);
                piece.Drums.Add(Percussion.Box(1, chance), piece.Time(bar), 0.36).Add(Percussion.Tin(1, chance), piece.Time(bar), 0.8, 0.35);
                continue;
            }

            for (var beat = 0; beat < 4; beat++)
            {
                // The box has no random delay, so it marks the beat exactly, while the snare
                // between the beats may lag slightly.
                if (!stamps) piece.Drums.Add(Percussion.Box((beat % 2 == 0 ? 0.95 : 0.6) * chance.About(0.05f), chance), piece.Time(bar, beat), 0.3);
                piece.Drums.Add(Percussion.Snare((beat % 2 == 1 ? 0.72 : 0.5) * chance.About(0.1f), chance), piece.Time(bar, beat + 0.5) + Late(chance), 0.75, -0.2);
                if (beat % 2 == 1) piece.Drums.Add(Percussion.Snare(0.3 * chance.About(0.15f), chance), piece.Time(bar, beat + 0.75) + Late(chance), 0.75, -0.2);
            }

            if (stamps)
            {
                // What strikes in the middle of the bar hears a beat there, too.
                piece.Drums.Add(Percussion.Box(0.7, chance), piece.Time(bar, 2), 0.3);
                foreach (var stamp in Stamps) piece.Drums.Add(Percussion.Box(1, chance), piece.Time(bar, stamp), 0.36).Add(Percussion.Tin(0.55, chance), piece.Time(bar, stamp) + Late(chance), 0.7, 0.35);
            }
            else if (bar >= 8)
            {
                // Wooden clogs dance along.
                foreach (var (beat, height) in ((double, double)[])[(0, 980), (0.75, 980), (1.5, 1240), (2, 980), (2.75, 980), (3.5, 1240)])
                    piece.Drums.Add(Percussion.Wood(height, 0.6 * chance.About(0.12f), chance), piece.Time(bar, beat) + Late(chance), 0.7, 0.4);
            }

            if (bar % 8 == 7) Roll(piece, bar, 3, chance);
        }

        // Reverb is computed from what the stem holds at this moment, so all strokes have to be
        // added before.
        piece.Drums.In(new Room(0.45), 0.09f);
    }

    /// <summary>The small drum swells to the next part.</summary>
    private static void Roll(Piece piece, int bar, int fromBeat, Chance chance)
    {
        // Eight strokes per beat: 8 from beat 3, 24 from beat 1. Before the random variation, the
        // strength climbs from 0.3 to about 0.87 in the short roll. The divisor 8.0 keeps the
        // fractions of a beat; with a whole 8, the strokes would pile up on the beats.
        var strokes = (4 - fromBeat) * 8;
        for (var i = 0; i < strokes; i++) piece.Drums.Add(Percussion.Snare((0.3 + 0.65 * i / strokes) * chance.About(0.1f), chance), piece.Time(bar, fromBeat + i / 8.0), 0.7, -0.2);
    }

    private static void Accompany(Piece piece, List<Note> tune, Chance chance)
    {
        for (var bar = 0; bar < piece.Bars - 1; bar++)
        {
            var stamps = bar >= 24;
            for (var beat = 0; !stamps && beat < 4; beat++)
            {
                piece.Strings.Add(Instruments.Bass.Play(Deep(piece, tune, bar, beat), piece.Beat * 0.8, 0.95 * chance.About(0.06f), chance), piece.Time(bar, beat), 0.8);
                Chop(piece, bar, beat + 0.5, 0.7, chance);
            }

            for (var half = 0; stamps && half < 8; half++)
            {
                // Half beats 0, 3 and 6 are the beats 0, 1.5 and 3 in Stamps, so both places must
                // change together.
                var isStamp = half is 0 or 3 or 6;
                piece.Strings.Add(Instruments.Bass.Play(Chord.Above(41, piece.ChordAt(bar).Bass), piece.Beat * 0.45, (isStamp ? 1 : 0.6) * chance.About(0.06f), chance), piece.Time(bar, half * 0.5), 0.8);
                if (isStamp) Chop(piece, bar, half * 0.5, 0.95, chance);
            }
        }

        // The last bar: one stroke, and the drum alone.
        var last = piece.Bars - 1;
        // The note is fixed and fits the A7 of the last bar. Another final chord would need
        // another note here, whereas Chop follows the harmony by itself.
        piece.Strings.Add(Instruments.Bass.Play(Tune.Key("A2"), piece.Beat, 1, chance), piece.Time(last), 0.8);
        Chop(piece, last, 0, 1, chance);
        piece.Strings.In(new Room(0.5), 0.07f);
    }

    /// <summary>The bass marches between root and fifth, and steps aside where the tune is already.</summary>
    private static int Deep(Piece piece, List<Note> tune, int bar, int beat)
    {
        var chord = piece.ChordAt(bar, beat);
        // Finds the note that began last, at or before this beat. This relies on notes sorted by
        // beat and on a tune that starts at beat 0.
        var sung = tune.FindLast(note => note.Beat <= bar * piece.BeatsInBar + beat).Key % 12;
        // Over Dm, the fifth is A, key 45. If the tune is on an A in any octave, the bass takes
        // the third instead: F, key 41.
        return Chord.Above(41, beat % 2 == 0 ? chord.Bass : chord.Fifth == sung ? chord.Third : chord.Fifth);
    }

    private static void Chop(Piece piece, int bar, double beat, double strength, Chance chance)
    {
        // Takes three notes from key 57 upwards. A chord of four loses its bass note, which the
        // bass plays anyway: A7 gives C#, E and G, keys 61, 64 and 67.
        var keys = piece.ChordAt(bar, beat).Keys(57);
        // Strings follow each other by 6 ms from the lowest up. Late adds no more than that, so
        // their order holds.
        for (var i = 0; i < keys.Length; i++)
            piece.Strings.Add(Instruments.Guitar.Play(keys[i], piece.Beat * 0.22, strength * chance.About(0.1f), chance), piece.Time(bar, beat) + i * 0.006 + Late(chance), 0.5, -0.3);
    }

    private static void Colour(Piece piece, List<Note> tune, Chance chance)
    {
        // The second time the toy piano has the tune, too, and at the end the mandolin below it.
        foreach (var note in tune.Where(static note => note.Beat is >= 32 and < 64))
            piece.Colour.Add(ToyPiano.Play(note.Key + 12, note.Strength * 0.6, chance), note.Beat * piece.Beat + Late(chance), 0.5, 0.4);
        // In bars 24 and 25 the tune is low and the mandolin doubles it at pitch. From beat 104,
        // bar 26, the tune leaps up, and the mandolin stays an octave below.
        foreach (var note in tune.Where(static note => note.Beat >= 96))
            piece.Colour.Add(Instruments.Mandolin.Play(note.Key - (note.Beat < 104 ? 0 : 12), note.Beats * piece.Beat, note.Strength * 0.7, chance), note.Beat * piece.Beat + Late(chance), 0.6, -0.45);

        // In the middle the mandolin runs up and down the chords.
        for (var bar = 16; bar < 24; bar++)
        {
            for (var quarter = 0; quarter < 16; quarter++)
            {
                var keys = piece.ChordAt(bar, quarter / 4).Keys(69, 4);
                // The cycle goes up and back without repeating the top or bottom key: three keys
                // give 0, 1, 2, 1 and four give 0, 1, 2, 3, 2, 1. It needs at least two keys, as
                // one would make the divisor zero.
                var step = quarter % (2 * keys.Length - 2);
                var key = keys[step < keys.Length ? step : 2 * keys.Length - 2 - step];
                piece.Colour.Add(Instruments.Mandolin.Play(key, piece.Beat * 0.4, (quarter % 4 == 0 ? 0.6 : 0.42) * chance.About(0.12f), chance), piece.Time(bar, quarter * 0.25) + Late(chance), 0.5, -0.45);
            }
        }

        piece.Colour.In(new Room(0.7), 0.14f);
    }

    /// <summary>
    /// Delays by up to 6 ms and is never negative, so no sound at the very start begins before the
    /// buffer does.
    /// </summary>
    private static double Late(Chance chance) => chance.Between(0f, 0.006f);
}
