using System;
using Engine;

namespace Vimbrel.Content;

/// <summary>A piece of music in stems of equal length, and the moments that enemies and things wait for.</summary>
public sealed class Music
{
    internal Music(AudioClip[] stems, TextAsset beats) => (Stems, Beats) = (stems, beats);

    /// <summary>In the order of <see cref="Stem"/>.</summary>
    public AudioClip[] Stems { get; }

    /// <summary>The beat file of the drums.</summary>
    public TextAsset Beats { get; }

    /// <summary>
    /// Makes a band that plays the piece over and over, from the level's start or, as the music of a mood, when the leader
    /// is told to.
    /// </summary>
    public Band MakeBand(SceneObject? at = null, bool plays = true)
    {
        var band = new SceneObject("Music").Add<Band>();
        band.Transform.SetParent(at?.Transform, keepWorldPlacement: false);
        var sources = Array.ConvertAll(Stems, Seat);
        sources[0].PlayOnCreation = plays;
        foreach (var other in sources[1..]) other.Leader = sources[0];
        band.leader = sources[0].Object.Add<SubtitledAudioSource>();
        band.others = sources[1..];
        return band;

        AudioSource Seat(AudioClip stem)
        {
            var source = new SceneObject(stem.Name).Add<AudioSource>();
            source.Transform.SetParent(band.Transform, keepWorldPlacement: false);
            (source.Clip, source.Group, source.Loop) = (stem, Mixing.Music, true);
            return source;
        }
    }
}
