using System;
using System.Linq;
using Engine;

namespace Vimbrel.Content;

/// <summary>A piece of music in stems of equal length, and the moments that enemies and things wait for.</summary>
public sealed class Music
{
    private Music(AudioClip[] stems, TextAsset beats) => (Stems, Beats) = (stems, beats);

    /// <summary>In the order of <see cref="Stem"/>; a piece that ends is a single one.</summary>
    public AudioClip[] Stems { get; }

    /// <summary>The beat file of the drums.</summary>
    public TextAsset Beats { get; }

    /// <param name="play">Answers the stems.</param>
    internal static Music Record(string name, string notes, TextAsset beats, Func<Tape[]> play) =>
        new(Recordings.Recall(name, notes, () =>
            [.. play().AsParallel().AsOrdered().Select((stem, i) => Vorbis.Pack(name + (Stem)i, stem))]), beats);

    /// <summary>Plays a piece of a page among the scores.</summary>
    internal static Music Read(string page, string name)
    {
        var score = Score.Of(page, name);
        var sheet = new Copyist(score);
        return Record(name, Score.Text(page) + Score.Text("players"), BeatFile.Write(name, sheet.Marks(), sheet.Seconds), Play);

        Tape[] Play()
        {
            var stems = new Performance(score, sheet).Stems;
            return score.IsOnce ? [Tape.Mix(stems)] : stems;
        }
    }

    /// <summary>Makes a band that plays the piece over and over, from the level's start or when the leader is told to.</summary>
    public Band MakeBand(SceneObject? at = null, bool plays = true) => Band.Make(this, null, at, plays);
}
