using System;
using System.Collections.Generic;
using System.Linq;
using Engine;

namespace Vimbrel.Content;

/// <summary>
/// All sound effects of the game, synthesized while the content is built. Several takes should be played in turn, so that they don't sound
/// repetitive.
/// </summary>
public static partial class Sounds
{
    private static readonly Dictionary<string, AudioClip[]> Recorded = new(StringComparer.Ordinal);

    public static AudioClip[] StepCard { get; } = Record(nameof(StepCard), 12, 0.05f, Footsteps.OnCard);
    public static AudioClip[] StepWood { get; } = Record(nameof(StepWood), 12, 0.05f, Footsteps.OnWood);
    public static AudioClip[] StepStone { get; } = Record(nameof(StepStone), 12, 0.06f, Footsteps.OnStone);
    public static AudioClip[] StepGrass { get; } = Record(nameof(StepGrass), 12, 0.05f, Footsteps.OnGrass);
    public static AudioClip[] StepGravel { get; } = Record(nameof(StepGravel), 12, 0.05f, Footsteps.OnGravel);
    public static AudioClip[] StepTin { get; } = Record(nameof(StepTin), 12, 0.06f, Footsteps.OnTin);

    public static AudioClip[] SwordSwing { get; } = Record(nameof(SwordSwing), 4, 0.5f, Fighting.Swing);
    public static AudioClip[] SwordSpin { get; } = Record(nameof(SwordSpin), 2, 0.6f, HeroSounds.Spin);
    public static AudioClip[] SwordReady { get; } = Record(nameof(SwordReady), 1, 0.45f, HeroSounds.Ready);
    public static AudioClip[] SwordHit { get; } = Record(nameof(SwordHit), 4, 1f, Fighting.Hit);
    public static AudioClip[] SwordClang { get; } = Record(nameof(SwordClang), 3, 0.9f, Fighting.Clang);

    public static AudioClip[] HeroJump { get; } = Record(nameof(HeroJump), 3, 0.4f, HeroSounds.Jump);
    public static AudioClip[] HeroLand { get; } = Record(nameof(HeroLand), 3, 0.5f, HeroSounds.Land);
    public static AudioClip[] HeroDodge { get; } = Record(nameof(HeroDodge), 3, 0.5f, HeroSounds.Dodge);
    public static AudioClip[] HeroEffort { get; } = Record(nameof(HeroEffort), 5, 0.45f, HeroSounds.Effort);
    public static AudioClip[] HeroHurt { get; } = Record(nameof(HeroHurt), 4, 0.7f, HeroSounds.Hurt);
    public static AudioClip[] HeroDeath { get; } = Record(nameof(HeroDeath), 1, 0.8f, HeroSounds.Death);
    public static AudioClip[] HeroCough { get; } = Record(nameof(HeroCough), 2, 0.5f, HeroSounds.Cough);
    public static AudioClip[] HeroTalk { get; } = Record(nameof(HeroTalk), 6, 0.5f, HeroSounds.Talk);

    public static AudioClip[] SpiderDescend { get; } = Record(nameof(SpiderDescend), 2, 0.6f, FoeSounds.SpiderDescend);
    public static AudioClip[] SpiderHop { get; } = Record(nameof(SpiderHop), 4, 0.7f, FoeSounds.SpiderHop);
    public static AudioClip[] SpiderLand { get; } = Record(nameof(SpiderLand), 3, 0.6f, FoeSounds.SpiderLand);
    public static AudioClip[] SpiderAttack { get; } = Record(nameof(SpiderAttack), 3, 1.05f, FoeSounds.SpiderAttack);
    public static AudioClip[] SpiderSpit { get; } = Record(nameof(SpiderSpit), 4, 0.8f, FoeSounds.SpiderSpit);
    public static AudioClip[] SpiderHurt { get; } = Record(nameof(SpiderHurt), 3, 0.9f, FoeSounds.SpiderHurt);
    public static AudioClip[] SpiderBurst { get; } = Record(nameof(SpiderBurst), 3, 0.9f, FoeSounds.SpiderBurst);

    public static AudioClip[] RatSqueak { get; } = Record(nameof(RatSqueak), 4, 0.5f, FoeSounds.RatSqueak);
    public static AudioClip[] RatSneeze { get; } = Record(nameof(RatSneeze), 2, 0.7f, FoeSounds.RatSneeze);
    public static AudioClip[] RatDig { get; } = Record(nameof(RatDig), 3, 0.5f, FoeSounds.RatDig);

    public static AudioClip[] TentacleRise { get; } = Record(nameof(TentacleRise), 4, 0.8f, FoeSounds.TentacleRise);
    public static AudioClip[] TentacleSwing { get; } = Record(nameof(TentacleSwing), 3, 1.4f, FoeSounds.TentacleSwing);
    public static AudioClip[] TentacleSlam { get; } = Record(nameof(TentacleSlam), 3, 0.75f, FoeSounds.TentacleSlam);
    public static AudioClip[] TentacleHurt { get; } = Record(nameof(TentacleHurt), 3, 0.9f, FoeSounds.TentacleHurt);

    public static AudioClip[] BossTalk { get; } = Record(nameof(BossTalk), 5, 0.7f, FoeSounds.BossTalk);
    public static AudioClip[] ToadHums { get; } = Record(nameof(ToadHums), 1, 0.7f, FoeSounds.ToadHums);
    public static AudioClip[] BossCrush { get; } = Record(nameof(BossCrush), 2, 1f, FoeSounds.BossCrush);
    public static AudioClip[] ToothFall { get; } = Record(nameof(ToothFall), 5, 1.05f, FoeSounds.ToothFall);
    public static AudioClip[] ToothLand { get; } = Record(nameof(ToothLand), 4, 0.9f, FoeSounds.ToothLand);

    public static AudioClip[] LampTalk { get; } = Record(nameof(LampTalk), 8, 0.4f, FriendSounds.LampTalk);
    public static AudioClip[] LampLaugh { get; } = Record(nameof(LampLaugh), 2, 0.4f, FriendSounds.LampLaugh);
    public static AudioClip[] LampFright { get; } = Record(nameof(LampFright), 2, 0.45f, FriendSounds.LampFright);
    public static AudioClip[] ManTalk { get; } = Record(nameof(ManTalk), 6, 0.6f, FriendSounds.ManTalk);
    public static AudioClip[] ManAsk { get; } = Record(nameof(ManAsk), 2, 0.6f, FriendSounds.ManAsk);

    public static AudioClip[] Lever { get; } = Record(nameof(Lever), 2, 0.7f, Stagecraft.Lever);
    public static AudioClip[] Door { get; } = Record(nameof(Door), 2, 0.7f, Stagecraft.Door);
    public static AudioClip[] Curtain { get; } = Record(nameof(Curtain), 1, 0.3f, Stagecraft.Curtain);

    public static AudioClip[] MenuMove { get; } = Record(nameof(MenuMove), 2, 0.35f, Signs.Move);
    public static AudioClip[] MenuChoose { get; } = Record(nameof(MenuChoose), 1, 0.5f, Signs.Choose);
    public static AudioClip[] MenuBack { get; } = Record(nameof(MenuBack), 1, 0.5f, Signs.Back);
    public static AudioClip[] MenuOpen { get; } = Record(nameof(MenuOpen), 2, 0.35f, Signs.Unfold);
    public static AudioClip[] MenuClose { get; } = Record(nameof(MenuClose), 2, 0.3f, Signs.Fold);
    public static AudioClip[] Ropes { get; } = Record(nameof(Ropes), 1, 0.06f, Stagecraft.Ropes);

    /// <summary>Returns the sounds of footsteps on a kind of ground.</summary>
    public static AudioClip[] StepOn(SubstanceType ground) => ground switch
    {
        SubstanceType.Wood or SubstanceType.WoodPallet => StepWood,
        SubstanceType.Cement or SubstanceType.HardStone => StepStone,
        SubstanceType.Grass or SubstanceType.Organic => StepGrass,
        SubstanceType.Dirt or SubstanceType.Gravel => StepGravel,
        SubstanceType.Metal01 or SubstanceType.Metal02 => StepTin,
        _ => StepCard,
    };

    /// <summary>Returns all takes of a sound by its name, such as "BlockPush". A loop has a single take.</summary>
    public static AudioClip[] Of(string name) => Recorded.TryGetValue(name, out var takes) ? takes : WrittenSounds.Get(name);

    public static bool IsLoop(string name) => WrittenSounds.IsLoop(name);

    /// <summary>Returns a hummed note of Mum or of the theatre's maker.</summary>
    public static AudioClip[] Hum(string note, bool isMum)
    {
        var name = $"{(isMum ? "Mum" : "Maker")}Hums{note}";
        return Recorded.TryGetValue(name, out var hum) ? hum : Record(name, 1, 0.45f, chance => Humming.Hum(note, isMum, chance));
    }

    internal static void Add(Workshop workshop)
    {
        Album.HumAll();
        foreach (var effect in Recorded.Values.SelectMany(static takes => takes).Concat(WrittenSounds.All))
            workshop.Shared.Add($"Sounds/{effect.Name}", effect);
    }

    /// <param name="loudness">Loudness relative to a hit of the sword.</param>
    private static AudioClip[] Record(string name, int takes, float loudness, Func<Chance, float[]> play)
    {
        return Recorded[name] = Recordings.Recall(name, FormattableString.Invariant($"{Recordings.EffectsInCode} {takes} {loudness}"), () =>
        {
            var clips = new AudioClip[takes];
            for (var take = 0; take < takes; take++)
            {
                var tape = Tape.OnStage(play(new Chance(take * 31 + takes)));
                clips[take] = Master(takes > 1 ? $"{name}{take + 1}" : name, tape, loudness);
            }

            return clips;
        });
    }

    /// <summary>Adds the same reverb to all effects. In a loop, the reverb of its last sounds continues at its beginning.</summary>
    internal static Tape OnStage(this Tape tape) => tape.In(new Room(0.42, 0.5), 0.15f);

    /// <summary>Scales a recording to its loudness. Throws if it would be clipped.</summary>
    internal static AudioClip Master(string name, Tape tape, float loudness)
    {
        var measured = Tape.Measure(tape);
        var factor = loudness * Loudness.Blow / measured.Loudest;
        if (measured.Peak * factor > 1f)
            throw new InvalidOperationException(
                $"The sound {name} is too loud: its peak is {measured.Peak * factor:0.00}, but the maximum is 1. Reduce its loudness.");
        return tape.Louder(factor).ToClip(name);
    }
}
