using System.Collections.Generic;
using System.Linq;
using System.Threading.Tasks;

namespace Vimbrel.Content;

/// <summary>
/// The waltz of the town square at dusk. The pipe plays the first part, the toy piano the middle, and both return together. Then the
/// accordion plays alone over a descending bass.
/// </summary>
internal static class SquareMusic
{
    private const string Harmony =
        "F | F | Dm | Dm | Gm | C7 | Fmaj7 | C7 |  F | F7/A | Bb | Bbm | F/C | D7 | Gm7 C7 | F |" +
        "Dm | Gm7 | C7 | Fmaj7 | Bbmaj7 | Em7b5 | A7 | Dm |  Gm | C7 | F | D7 | Gm | Bbm6 | Fmaj7/C | C7 |" +
        "F | F | Dm | Dm | Gm | C7 | Fmaj7 | C7 |  F | F7/A | Bb | Bbm | F/C | D7 | Gm7 C7 | F F7 |" +
        "Bb | Bb/A | Gm | Gm/F | Eb | Bb/D | Cm7 | F7 |  Bb | Bb/A | Gm | Gm/F | Eb | Edim | Bb/F F7 | Bb |" +
        "Gm | D7/F# | Gm/F | C7/E | Eb | Bb/D | Cm7 | F7 |  Bb | Bb/A | Gm | Gm/F | Eb | Bb/D | Gm7 | C7";

    /// <summary>The melody, which starts with the game's main tune.</summary>
    private const string Theme =
        "A4 F4 G4 | D5_ C5 | A4 C5 Bb4 | E4 F4_ | Bb4 G4 A4 | E5 D5_ | C5 E5 D5 | G4 Bb4_ |" +
        "A4 F4 G4 | D5_ C5 | D5 F5_ | Db5 F5_ | A5. G5' F5 | F#5 A5 D5 | Bb4 D5 E5 | F5_ -";

    private const string Middle =
        "-' A5' F5' E5' D5 | F5_ D5 | -' G5' E5' D5' C5 | E5_ C5 | -' F5' D5' C5' Bb4 | D5_ Bb4 | -' E5' C#5' Bb4' A4 | A4 D5 F5 |" +
        "G5_ Bb5 | A5 G5 E5 | F5_ A5 | G5 F#5 D5 | Bb4 D5 G5 | G5_ F5 | E5 C5 A4 | G4_ Bb4";

    private const string Return =
        "A4_ C5 | F5. E5' D5' E5' | D5_ A4 | D5' E5' D5' C5' A4 | Bb4_ D5 | G5. F5' E5' F5' | E5_ D5 | C5_ G4' Bb4' |" +
        "A4_ C5 | F5. G5' F5' Eb5' | D5_ F5 | Db5. Eb5' Db5' F5' | A5_ G5 | F#5 A5 D5 | Bb4 D5 E5 | F5_ -";

    private const string Alone =
        "D5 Bb4 C5 | G5_ F5 | D5 F5 Eb5 | A4 Bb4_ | G5. F5' Eb5 | Bb4 D5 F5 | Eb5' F5' Eb5' D5' C5 | A4 C5_ |" +
        "D5 Bb4 C5 | G5_ F5 | Bb5' A5' G5' F5' D5 | F5 D5_ | G5 Bb5 G5 | Bb5 G5 E5 | D5 F5 Eb5 | D5__ |" +
        "D5 G5 Bb5 | A5__ | D5 G5 A5 | G5__ | Bb4 Eb5 G5 | F5__ | G4 C5 Eb5 | A4 C5_ |" +
        "D5 Bb4 C5 | G5. F5' D5' F5' | D5 F5 Eb5 | A4 Bb4_ | G5 Eb5 F5 | Bb5_ F5 | D5 F5 Bb4 | E5 C5 Bb4";

    /// <summary>The pipe's second voice, low and soft, below the accordion.</summary>
    private const string Beside =
        "D4__ | F4__ | G4__ | D4__ | G4__ | F4__ | G4__ | Eb4__ |  D4__ | F4__ | G4__ | D4__ | G4__ | G4__ | D4_ C4 | Bb3_ - |" +
        "Bb3__ | C4__ | Bb3__ | Bb3__ | G3__ | Bb3__ | Eb4__ | F4_ Eb4 |  D4__ | F4__ | G4__ | D4__ | G4__ | F4__ | F4__ | E4__";

    /// <summary>Long notes of the pipe below the toy piano.</summary>
    private const string Held =
        "F4__ | F4__ | E4__ | E4__ | D4__ | D4__ | C#4__ | D4__ | D4__ | E4__ | F4__ | F#4__ | G4__ | G4__ | A4__ | G4_ -";

    /// <summary>Short answers of the toy piano in the pauses of the tune.</summary>
    private const string Answers =
        "-__ | -__ | -__ | - - F5' G5' | -__ | -__ | -__ | - G5' Bb5' A5' G5' | -__ | -__ | -__ | -__ | -__ | -__ | -__ | - A5' C6' F6";

    private const double Beat = 0.5;
    private const int BeatsInBar = 3;

    public static Music Record()
    {
        var chords = Chord.Read(Harmony);
        var bars = chords.Length;
        var marks = new List<(double, string)>();
        for (var bar = 0; bar < bars; bar++)
        {
            string[] events = ["SpiderlingEvent", "Filament"];
            if (bar % 2 == 0) events = [.. events, "TentacleBeat", "ToothFall", "ClockworkMusicEvent_BigBeat"];
            foreach (var happening in events) marks.Add((bar * BeatsInBar * Beat, happening));
        }

        // Notes are normally passed for the cache key, so that changed notes are recorded again. This piece's notes are part of the code,
        // which the key already covers.
        return Music.Record("Square", notes: "", BeatFile.Write("Square", marks, bars * BeatsInBar * Beat),
            System.Array.ConvertAll(chords, static bar => bar[0].Notes), leadsThere: true, Play);
    }

    private static Tape[] Play()
    {
        var piece = new Piece(Beat, BeatsInBar, Harmony);
        // Each stem has its own random source, so that all stems can be synthesized in parallel.
        Parallel.Invoke(() => Drum(piece, new Chance(3)), () => Accompany(piece, new Chance(5)), () => Sing(piece, new Chance(7)),
            () => Colour(piece, new Chance(9)));
        piece.Conduct((0, 0.9), (14, 1.05), (16, 0.85), (30, 1), (32, 1.05), (46, 1.15), (48, 0.75), (63, 0.85), (66, 1), (76, 0.85));
        return piece.Finish(-24, drums: 0.5f, strings: 0.72f, melody: 1f, colour: 0.5f);
    }

    private static void Drum(Piece piece, Chance chance)
    {
        for (var bar = 0; bar < piece.Bars; bar++)
        {
            var isMiddle = bar is >= 16 and < 32;
            var isAlone = bar >= 48;
            piece.Drums.Add(Percussion.Box((bar % 2 == 0 ? 0.75 : 0.55) * (isAlone ? 0.7 : 1), chance), piece.Time(bar), 0.3);
            piece.Drums.Add(Percussion.Sweep(0.9, 0.36, chance), piece.Time(bar), 1, -0.2);
            piece.Drums.Add(Percussion.Tap(0.62 * chance.About(0.12f), chance), piece.Time(bar, 1) + Late(chance), 1, -0.15);
            piece.Drums.Add(Percussion.Tap(0.46 * chance.About(0.12f), chance), piece.Time(bar, 2) + Late(chance), 1, -0.15);
            if (bar % 8 == 0) piece.Drums.Add(Percussion.Triangle(0.7, chance), piece.Time(bar), 0.8, 0.45);

            // Adds a ticking sound, like that of the town hall's clock, in the middle part and again when the tune returns.
            if (isMiddle || bar is >= 40 and < 48)
            {
                piece.Drums.Add(Percussion.Wood(1020, 0.5, chance), piece.Time(bar, 0), 0.55, 0.35);
                piece.Drums.Add(Percussion.Wood(820, 0.4, chance), piece.Time(bar, 1.5), 0.5, 0.35);
                for (var half = 0; half < 6; half++)
                    piece.Drums.Add(Percussion.Shaker((half % 2 == 0 ? 0.5 : 0.8) * chance.About(0.15f), chance),
                        piece.Time(bar, half * 0.5) + Late(chance), 0.7, 0.5);
            }

            if (bar % 16 != 15) continue;
            for (var i = 0; i < 4; i++) piece.Drums.Add(Percussion.Tap(0.4 + 0.1 * i, chance), piece.Time(bar, 2 + i * 0.25), 0.8, -0.15);
        }

        piece.Drums.In(new Room(0.5), 0.11f);
    }

    /// <summary>
    /// Plays the waltz accompaniment: a bass note and two chords per bar. Below the accordion, the guitar plays the chords as single notes.
    /// </summary>
    private static void Accompany(Piece piece, Chance chance)
    {
        foreach (var note in Walk(piece))
            piece.Strings.Add(Instruments.Bass.Play(note.Key, note.Beats * piece.Beat * 0.92, note.Strength * chance.About(0.06f), chance),
                note.Beat * piece.Beat, 0.8);

        for (var bar = 0; bar < piece.Bars; bar++)
        {
            for (var half = 1; bar >= 48 && half < 6; half++)
            {
                var keys = piece.ChordAt(bar, half * 0.5).Keys(55);
                piece.Strings.Add(Instruments.Guitar.Play(keys[half < 4 ? half - 1 : 5 - half], piece.Beat * 1.4,
                    (half % 2 == 0 ? 0.66 : 0.54) * chance.About(0.1f), chance), piece.Time(bar, half * 0.5) + Late(chance), 0.52, -0.3);
            }

            for (var beat = 1; bar < 48 && beat < 3; beat++)
            {
                // The second beat of the bar is slightly early, which is typical of a waltz.
                var time = piece.Time(bar, beat) - (beat == 1 ? 0.014 : 0);
                var keys = piece.ChordAt(bar, beat).Keys(55);
                for (var i = 0; i < keys.Length; i++)
                    piece.Strings.Add(Instruments.Guitar.Play(keys[i], piece.Beat * 0.72, (beat == 1 ? 0.66 : 0.54) * chance.About(0.1f),
                        chance), time + i * 0.009 + Late(chance), 0.5, -0.3);
            }
        }

        piece.Strings.In(new Room(0.6), 0.09f);
    }

    private static void Sing(Piece piece, Chance chance)
    {
        var tune = piece.Read(Theme).Concat(piece.Read(Return, 32)).ToList();
        piece.Melody.Add(Instruments.Pipe.Play(tune, piece.Beat, chance), 0, 0.9, 0.1);
        foreach (var note in piece.Read(Middle, 16))
        {
            // The guitar doubles the toy piano an octave lower, for a fuller sound.
            piece.Melody.Add(ToyPiano.Play(note.Key, note.Strength, chance), note.Beat * piece.Beat + Late(chance), 1.5, 0.2);
            piece.Melody.Add(Instruments.Guitar.Play(note.Key - 12, note.Beats * piece.Beat, note.Strength, chance),
                note.Beat * piece.Beat + Late(chance), 0.9, -0.1);
        }

        var alone = piece.Read(Alone, 48);
        piece.Melody.Add(Instruments.SqueezeBox.Play(alone, piece.Beat, chance), 0, 0.62, 0.15);
        piece.Melody.Add(Instruments.SqueezeBox.Play(alone.ConvertAll(note => note with { Key = piece.ChordAt(note).Below(note.Key) }),
            piece.Beat, chance), 0, 0.34, -0.05);
        piece.Melody.In(new Room(0.9), 0.13f);
    }

    /// <summary>
    /// Returns the notes of the bass: the lowest note of each new chord, or the fifth if the chord doesn't change, as close as possible to
    /// the previous note. At the end of a line, it leads to the next line.
    /// </summary>
    private static List<Note> Walk(Piece piece)
    {
        var line = new List<Note>();
        var key = 41;
        for (var bar = 0; bar < piece.Bars; bar++)
        {
            Chord chord = piece.ChordAt(bar), last = piece.ChordAt(bar, 2);
            var isNew = bar == 0 || piece.ChordAt(bar - 1).Bass != chord.Bass;
            var leads = bar % 8 == 7 || (bar < 48 && bar % 8 == 3);
            var dances = bar is >= 32 and < 48;
            Play(0, leads || dances || last != chord ? 2 : 3, isNew ? chord.Bass : chord.Fifth, 0.9f);
            if (leads) Play(2, 1, (piece.ChordAt(bar + 1).Bass + 11) % 12, 0.65f);
            else if (last != chord) Play(2, 1, last.Bass, 0.7f);
            else if (dances) Play(2, 1, chord.Third, 0.5f);

            void Play(int beat, int beats, int step, float strength) =>
                line.Add(new Note(bar * 3 + beat, beats, key = Chord.Near(key, step, 36), strength));
        }

        return line;
    }

    private static void Colour(Piece piece, Chance chance)
    {
        foreach (var note in piece.Read(Answers).Concat(piece.Read(Answers, 32)))
            piece.Colour.Add(ToyPiano.Play(note.Key, note.Strength * 0.7, chance), note.Beat * piece.Beat + Late(chance), 0.6, 0.4);

        // The mandolin plays the chords of these bars as single notes.
        for (var bar = 8; bar < 16; bar++)
        {
            var keys = piece.ChordAt(bar).Keys(65, 4);
            for (var half = 0; half < 6; half++)
            {
                var step = half < keys.Length ? half : 2 * (keys.Length - 1) - half;
                piece.Colour.Add(Instruments.Mandolin.Play(keys[System.Math.Abs(step) % keys.Length], piece.Beat * 0.9,
                    (half == 0 ? 0.55 : 0.42) * chance.About(0.12f), chance), piece.Time(bar, half * 0.5) + Late(chance), 0.45, -0.45);
            }
        }

        piece.Colour.Add(Instruments.Pipe.Play(piece.Read(Held), piece.Beat, chance, detached: 0.02), piece.Time(16), 0.15, -0.25);
        piece.Colour.Add(Instruments.Pipe.Play(piece.Read(Beside), piece.Beat, chance, detached: 0.02), piece.Time(48), 0.22, -0.25);
        Tremble(piece, piece.Read(Return, 32), chance);
        piece.Colour.In(new Room(0.9), 0.16f);
    }

    /// <summary>Adds a mandolin voice below the tune, with tremolo on long notes.</summary>
    private static void Tremble(Piece piece, List<Note> tune, Chance chance)
    {
        foreach (var note in tune)
        {
            var key = piece.ChordAt(note).Below(note.Key);
            var strokes = note.Beats < 1 ? 1 : (int)(note.Beats * 4);
            var length = note.Beats / strokes * piece.Beat;
            for (var i = 0; i < strokes; i++)
            {
                var strength = strokes == 1 ? 0.5 : 0.34 + 0.14 * System.Math.Sin(System.Math.PI * (i + 1) / (strokes + 1));
                piece.Colour.Add(Instruments.Mandolin.Play(key, length * 1.05, strength * chance.About(0.12f), chance),
                    note.Beat * piece.Beat + i * length + Late(chance), 0.5, -0.45);
            }
        }
    }

    /// <summary>Returns a small random delay in seconds, because only the drum plays exactly on the beat.</summary>
    private static double Late(Chance chance) => chance.Between(0f, 0.009f);
}
