using System;
using System.Security.Cryptography;
using Engine;

namespace Vimbrel.Content;

/// <summary>What one hears of a world while its map is there: only strings and colour, as from behind a curtain.</summary>
internal static class WayMusic
{
    private static readonly Lazy<AudioClip> Square = new(static () => Of(Sounds.Square)), Meadow = new(static () => Of(Sounds.Meadow.Walk)),
        Town = new(static () => Of(Sounds.Town.Walk)), Hollow = new(static () => Of(Sounds.Hollow.Walk));

    /// <summary>One for each <see cref="World"/>, by its number.</summary>
    public static AudioClip[] Worlds =>
        Array.ConvertAll(Enum.GetValues<World>(), static world => world switch
        {
            World.ZevezozIziva => Meadow.Value,
            World.ClockworkTown or World.MountainOfStress => Town.Value,
            World.TheHollow => Hollow.Value,
            _ => Square.Value,
        });

    private static AudioClip Of(Music music)
    {
        AudioClip strings = music.Stems[(int)Stem.Strings], colour = music.Stems[(int)Stem.Colour];
        var take = Convert.ToHexString(SHA256.HashData([.. strings.Encode(), .. colour.Encode()]));
        return Recordings.Recall($"{strings.Name}Way", take, () =>
            [Vorbis.Pack($"{strings.Name}Way", Tape.Mix(new Tape(strings), new Tape(colour)))])[0];
    }
}
