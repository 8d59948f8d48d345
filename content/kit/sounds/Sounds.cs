using System;
using System.Collections.Generic;
using System.Threading.Tasks;
using Engine;

namespace Vimbrel.Content;

/// <summary>
/// Everything that is heard in the game, played and recorded while the content is built. Where there are several takes of
/// a sound, playing them in turn keeps it alive.
/// </summary>
public static class Sounds
{
    private static readonly List<AudioClip> Effects = [];
    private static readonly Lazy<Music> SquarePlayed = new(SquareMusic.Play), FightPlayed = new(FightMusic.Play);

    /// <summary>The town at dusk: a slow waltz. A level has it played with <c>Sounds.Square.MakeBand(bandstand)</c>.</summary>
    public static Music Square => SquarePlayed.Value;

    /// <summary>A fight: a quick march to whose beat the enemies strike.</summary>
    public static Music Fight => FightPlayed.Value;

    public static AudioClip[] StepCard { get; } = Record(nameof(StepCard), 5, 0.22f, Footsteps.OnCard);
    public static AudioClip[] StepWood { get; } = Record(nameof(StepWood), 5, 0.22f, Footsteps.OnWood);
    public static AudioClip[] StepStone { get; } = Record(nameof(StepStone), 5, 0.22f, Footsteps.OnStone);

    public static AudioClip[] SwordSwing { get; } = Record(nameof(SwordSwing), 4, 0.5f, Fighting.Swing);
    public static AudioClip[] SwordHit { get; } = Record(nameof(SwordHit), 4, 1f, Fighting.Hit);
    public static AudioClip[] SwordClang { get; } = Record(nameof(SwordClang), 3, 0.9f, Fighting.Clang);
    public static AudioClip[] Hurt { get; } = Record(nameof(Hurt), 3, 1f, Fighting.Hurt);

    public static AudioClip[] Lever { get; } = Record(nameof(Lever), 2, 0.7f, Stagecraft.Lever);
    public static AudioClip[] Door { get; } = Record(nameof(Door), 2, 0.7f, Stagecraft.Door);
    public static AudioClip[] Curtain { get; } = Record(nameof(Curtain), 1, 0.3f, Stagecraft.Curtain);
    public static AudioClip[] Leaves { get; } = Record(nameof(Leaves), 3, 0.25f, Stagecraft.Leaves);

    public static AudioClip[] Pickup { get; } = Record(nameof(Pickup), 1, 0.6f, Signs.Pickup);
    public static AudioClip[] MenuMove { get; } = Record(nameof(MenuMove), 2, 0.35f, Signs.Move);
    public static AudioClip[] MenuChoose { get; } = Record(nameof(MenuChoose), 1, 0.5f, Signs.Choose);
    public static AudioClip[] MenuBack { get; } = Record(nameof(MenuBack), 1, 0.5f, Signs.Back);

    internal static void Add(Workshop workshop)
    {
        foreach (var effect in Effects) workshop.Shared.Add($"Sounds/{effect.Name}", effect);
        Parallel.Invoke(static () => _ = Square, static () => _ = Fight);
        Pack(workshop, "music-square", Square);
        Pack(workshop, "music-fight", Fight);
    }

    private static void Pack(Workshop workshop, string name, Music music)
    {
        // Sound hardly gets smaller by packing, but opens faster without.
        var bundle = workshop.Bundle(name);
        bundle.Compress = false;
        foreach (var stem in music.Stems) bundle.Add(stem.Name, stem);
        workshop.Resources.Add($"Dialogue/Srt/{music.Beats.Name}", music.Beats);
    }

    /// <param name="loudness">Beside a blow of the sword.</param>
    private static AudioClip[] Record(string name, int takes, float loudness, Func<Chance, float[]> play)
    {
        var clips = new AudioClip[takes];
        for (var take = 0; take < takes; take++)
        {
            var sound = play(new Chance(take * 31 + name.Length));
            var tape = new Tape((double)sound.Length / Tape.Rate).Add(sound).Fade(0.03);
            var measured = Tape.Measure(tape);
            var factor = loudness * Loudness.Blow / measured.Loudest;
            if (measured.Peak * factor > 1f) throw new InvalidOperationException($"{name} is {measured.Peak * factor:0.00} high and would be cut off.");
            clips[take] = tape.Louder(factor).ToClip(takes > 1 ? $"{name}{take + 1}" : name);
        }

        Effects.AddRange(clips);
        return clips;
    }
}
