using System;
using System.Threading.Tasks;
using Engine;

namespace Vimbrel.Content;

/// <summary>A piece of music in stems of equal length, and the moments that enemies and things wait for.</summary>
public sealed class Music
{
    private Music(AudioClip[] stems, AudioClip? way, TextAsset beats, int[] harmony) =>
        (Stems, Way, Beats, Harmony) = (stems, way, beats, harmony);

    /// <summary>In the order of <see cref="Stem"/>; a piece that ends is a single one.</summary>
    public AudioClip[] Stems { get; }

    /// <summary>What one hears of a place while its map is there: only strings and colour, as from behind a curtain.</summary>
    public AudioClip? Way { get; }

    /// <summary>The beat file of the drums.</summary>
    public TextAsset Beats { get; }

    /// <summary>The notes of the chord with which each bar begins, a bit for each half-tone above C.</summary>
    public int[] Harmony { get; }

    /// <param name="play">Answers the stems.</param>
    /// <param name="leadsThere">It is also heard on the way.</param>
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

    /// <summary>Plays a piece of a page among the scores.</summary>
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

    /// <summary>Makes a band that plays the piece over and over, from the level's start or when the leader is told to.</summary>
    public Band MakeBand(SceneObject? at = null, bool plays = true) => Band.Make(this, null, at, plays);
}
