using Engine;

namespace Vimbrel.Content;

/// <summary>A piece of music in stems of equal length. They play together, and each can join and leave by its volume.</summary>
public sealed class Music
{
    internal Music(AudioClip drums, AudioClip strings, AudioClip melody, AudioClip colour, TextAsset beats) =>
        (Stems, Beats) = ([drums, strings, melody, colour], beats);

    internal AudioClip[] Stems { get; }

    /// <summary>The stem that the beat file belongs to: it always plays, if need be without a sound.</summary>
    public AudioClip Drums => Stems[0];

    /// <summary>Bass and chords.</summary>
    public AudioClip Strings => Stems[1];

    public AudioClip Melody => Stems[2];
    public AudioClip Colour => Stems[3];

    /// <summary>The moments that enemies and things wait for.</summary>
    public TextAsset Beats { get; }

    /// <summary>Gives an object a source for each stem, in the order above. They begin in the same frame and stay together.</summary>
    public AudioSource[] PlayFrom(SceneObject band, float volume = 1f)
    {
        var sources = new AudioSource[Stems.Length];
        for (var i = 0; i < sources.Length; i++)
        {
            var source = sources[i] = band.Add<AudioSource>();
            (source.Clip, source.Volume, source.Loop, source.PlayOnCreation) = (Stems[i], volume, true, true);
        }

        return sources;
    }
}
