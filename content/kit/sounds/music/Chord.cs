using System;
using System.IO;
using System.Linq;

namespace Vimbrel.Content;

/// <summary>A chord, given by its usual short name such as "Gm7" or "F/A".</summary>
internal sealed class Chord
{
    private readonly int[] steps;

    private Chord(string name)
    {
        var parts = name.Split('/');
        var root = Tune.Step(parts[0], out var read);
        // In chords with more than three notes, the root comes last because the bass plays it, and the fifth comes third.
        int[] above = parts[0][read..] switch
        {
            "" => [0, 4, 7],
            "m" => [0, 3, 7],
            "dim" => [0, 3, 6],
            "7" => [4, 10, 7, 0],
            "m7" => [3, 10, 7, 0],
            "maj7" => [4, 11, 7, 0],
            "m6" => [3, 9, 7, 0],
            "m7b5" => [3, 10, 6, 0],
            _ => throw new InvalidDataException($"Unknown chord: \"{name}\". Chord.cs lists all types of chords."),
        };
        steps = above.Select(step => (root + step) % 12).ToArray();
        Bass = parts.Length > 1 ? Tune.Step(parts[1], out _) : root;
        (Third, Fifth) = (steps.Length > 3 ? steps[0] : steps[1], steps[2]);
        foreach (var step in steps) Notes |= 1 << step;
        // In a chord of more than three notes, the bass note is moved to the end, because the other instruments needn't double it.
        if (steps.Length > 3) steps = [.. steps.Where(step => step != Bass), .. steps.Where(step => step == Bass)];
    }

    /// <summary>The bass note, in semitones above C.</summary>
    public int Bass { get; }

    /// <summary>All notes of the chord, as a bit mask of semitones above C.</summary>
    public int Notes { get; }

    public int Third { get; }
    public int Fifth { get; }

    /// <summary>Parses a list of bars with one or more chords each, such as "F | Gm C7".</summary>
    public static Chord[][] Read(string text) =>
        text.Split('|').Select(static bar => bar.Split((char[]?)null, StringSplitOptions.RemoveEmptyEntries)
            .Select(static name => new Chord(name)).ToArray()).ToArray();

    /// <summary>
    /// Returns the lowest key that plays the given note and isn't below the given lowest key. The note is given in semitones above C.
    /// </summary>
    public static int Above(int lowest, int step) => lowest + ((step - lowest) % 12 + 12) % 12;

    /// <summary>
    /// Returns the key closest to <paramref name="key"/> that plays a note, given in semitones above C. The result is at most an octave and
    /// a third above the lowest key.
    /// </summary>
    public static int Near(int key, int step, int lowest)
    {
        var below = Above(lowest, step);
        return below <= lowest + 4 && key - below > 6 ? below + 12 : below;
    }

    /// <summary>
    /// Returns the notes of the chord, each as closely as possible above the given key, so that the steps between successive chords are
    /// small.
    /// </summary>
    public int[] Keys(int lowest, int count = 3) => steps.Take(count).Select(step => Above(lowest, step)).Order().ToArray();

    /// <summary>Returns the chord's closest note that is at least a third below a melody note.</summary>
    public int Below(int key) => steps.Max(step => Above(key - 14, step));
}
