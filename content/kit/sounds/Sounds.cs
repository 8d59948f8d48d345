using System;
using System.Threading.Tasks;
using Engine;

namespace Vimbrel.Content;

/// <summary>Everything that is heard in the game, played and recorded while the content is built.</summary>
public static class Sounds
{
    private static readonly Lazy<Music> SquarePlayed = new(SquareMusic.Play);

    /// <summary>The town at dusk: a slow waltz. A level has it played with <c>Sounds.Square.PlayFrom(bandstand)</c>.</summary>
    public static Music Square => SquarePlayed.Value;

    internal static void Add(Workshop workshop)
    {
        Pack(workshop, "music-square", Square);
    }

    private static void Pack(Workshop workshop, string name, Music music)
    {
        // Sound hardly gets smaller by packing, but opens faster without.
        var bundle = workshop.Bundle(name);
        bundle.Compress = false;
        foreach (var stem in music.Stems) bundle.Add(stem.Name, stem);
        workshop.Resources.Add($"Dialogue/Srt/{music.Beats.Name}", music.Beats);
    }
}
