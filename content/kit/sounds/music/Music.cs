using System;
using System.Threading.Tasks;
using Engine;

namespace Vimbrel.Content;

/// <summary>A piece of music in stems of equal length, with a beat file for enemies and machines.</summary>
public sealed class Music
{
    private Music(AudioClip[] stems, AudioClip? way, TextAsset beats, int[] harmony) =>
        (Stems, Way, Beats, Harmony) = (stems, way, beats, harmony);

    /// <summary>The clips in the order of <see cref="Stem"/>. A piece that doesn't loop has a single clip.</summary>
    public AudioClip[] Stems { get; }

    /// <summary>
    /// The version of the piece for the load screen, with only the stems for strings and colour. Null if the piece has no such version.
    /// </summary>
    public AudioClip? Way { get; }

    /// <summary>The beat file, which belongs to the drums.</summary>
    public TextAsset Beats { get; }

    /// <summary>The notes of the chord at the start of each bar, as a bit mask of semitones above C.</summary>
    public int[] Harmony { get; }

    /// <param name="play">Synthesizes and returns the stems.</param>
    /// <param name="leadsThere">Whether the piece also has a version for the load screen.</param>
    internal static Music Record(string name, string notes, TextAsset beats, int[] harmony, bool leadsThere, Func<Tape[]> play)
    {
        var clips = Recordings.Recall(name, notes, () =>
        {
            var tapes = play();
            if (leadsThere) tapes = [.. tapes, Tape.Mix(tapes[(int)Stem.Strings], tapes[(int)Stem.Colour])];
            var packed = new AudioClip[tapes.Length];
            Parallel.For(0, tapes.Length, i => packed[i] = Vorbis.Pack(name + (Enum.GetName((Stem)i) ?? nameof(Way)), tapes[i]));
            return packed;
        });
        return leadsThere ? new Music(clips[..^1], clips[^1], beats, harmony) : new Music(clips, null, beats, harmony);
    }

    /// <summary>Synthesizes a piece from a score file.</summary>
    internal static Music Read(string page, string name, bool leadsThere = false)
    {
        var score = Score.Of(page, name);
        var sheet = new Copyist(score);
        return Record(name, Score.Text(page) + Score.Text("players"), BeatFile.Write(name, sheet.Marks(), sheet.Seconds), sheet.Harmony,
            leadsThere, Play);

        Tape[] Play()
        {
            var stems = new Performance(score, sheet).Stems;
            return score.IsOnce ? [Tape.Mix(stems)] : stems;
        }
    }

    /// <summary>
    /// Creates a band that plays the piece in a loop. If <paramref name="plays"/> is false, the loop only starts when the band's leader is
    /// played.
    /// </summary>
    public Band MakeBand(SceneObject? at = null, bool plays = true) => Band.Make(this, null, at, plays);
}
