using System;
using System.Linq;
using Engine;
using Vimbrel.Tests.Kit;
using Xunit;

namespace Vimbrel.Content.Tests;

/// <summary>Tests the music of the orchard before, during and after a fight.</summary>
public sealed class SoundMixerTests
{
    [Fact]
    public void Fight_music_replaces_the_music_of_the_room_during_a_fight()
    {
        using var game = new SteppedGame();
        game.Host.Arguments = ["vimbrel", "W01_L01_Demo"];
        WholeGame.Launch();
        new Rehearsal(game).Until(static () => PlayerManager.PlayerExists && PlayerManager.CanWalk, "the level has begun");
        var band = SceneObject.FindFirst<Band>()!;
        game.Step(1);
        Assert.True(band.leader.IsPlaying);
        var walk = Listen(6);

        // When a fight starts, the music must change without a jump in its playback position.
        var foe = new Foe();
        var before = band.leader.SampleTime;
        CombatManager.Instance!.AddCombatant(foe);
        game.Step(0.5);
        Assert.Equal(before + 0.5, band.leader.SampleTime, 0.05);
        Assert.InRange(Listen(6) - walk, 2.5, 9);

        game.Step(15);
        var flourish = SceneObject.FindFirst<Cadence>()!.flourish;
        CombatManager.Instance.RemoveCombatant(foe, CombatExitType.Victory);
        var bar = 4 * 0.36;
        var end = Math.Ceiling((band.leader.SampleTime + 0.1) / bar) * bar;
        game.Step(end - band.leader.SampleTime + 0.3);
        Assert.Equal(0.3, flourish.PlaybackTime, 0.05);
        Assert.All(band.stems, static stem => Assert.Equal(0f, stem.Volume));

        // The normal music must start again at the beginning of the fourth bar of the flourish that ends a fight.
        game.Step(3 * bar);
        Assert.Equal(0.3, band.leader.SampleTime, 0.05);
        Assert.Equal(1f, band.stems[0].Volume);
        Assert.InRange(Listen(6) - walk, -3, 2.5);

        // After the ukulele has been sold, its stem must be silent.
        CollectibleManager.AddCollectible(CollectibleType.SoldUkulele);
        game.Step(band.fade + 0.1);
        Assert.Equal([1f, 0f, 1f, 1f], band.stems.Take(4).Select(static stem => stem.Volume));

        double Listen(double seconds)
        {
            var heard = game.Host.SteppedSound.Recording = [];
            game.Step(seconds);
            game.Host.SteppedSound.Recording = null;
            return Hearing.Loudness([.. heard.Where(static (_, at) => at % 2 == 0)], [.. heard.Where(static (_, at) => at % 2 == 1)],
                Sound.Rate);
        }
    }

    [Fact]
    public void Other_sounds_become_quieter_when_a_character_starts_to_speak()
    {
        using var game = new SteppedGame();
        game.Host.Arguments = ["vimbrel", "W00_L00"];
        WholeGame.Launch();
        new Rehearsal(game).Until(static () => PlayerManager.PlayerExists && PlayerManager.CanWalk, "the level has begun");
        var others = SceneObject.FindFirst<StepBackForVoice>()!;
        var speaker = others.voice;
        Assert.Equal(Mixing.Of(Moment.Play, false).Name, Mood());
        speaker.Play();
        game.StepFrames(3);
        Assert.Equal(Mixing.Of(Moment.Speech, false).Name, Mood());
        // The other sounds return to their normal volume while the voice is still speaking, because players can also read the subtitles.
        game.Step(others.seconds + 0.1);
        Assert.True(speaker.IsPlaying);
        Assert.Equal(Mixing.Of(Moment.Play, false).Name, Mood());

        PlayerManager.Health!.Health = 1;
        game.StepFrames(3);
        Assert.Equal(Mixing.Of(Moment.LastHeart, false).Name, Mood());
        PlayerManager.Health.Health = 2;
        game.StepFrames(3);
        Assert.Equal(Mixing.Of(Moment.Play, false).Name, Mood());

        static string? Mood() => DeprecatedAudioManager.Instance?.CurrentAudioMixerSnapshotState?.snapshot?.Name;
    }

    [Fact]
    public void Warning_sounds_never_become_too_loud_during_a_mixer_transition()
    {
        using var game = new SteppedGame();
        var tone = Tone.Source(Tone.Clip(Tone.Sine(Sound.Rate)));
        (tone.Group, tone.Loop) = (Mixing.Signs, true);
        var loudest = 0f;
        foreach (var moment in Enum.GetValues<Moment>())
            foreach (var next in (Moment[])[moment, Moment.Play])
            {
                var before = loudest;
                Mixing.Of(next, inFight: false).TransitionTo(0.2f);
                var onTheWay = Listen(0.2);
                loudest = Listen(0.1);
                Assert.True(onTheWay <= 1.01f * MathF.Max(before, loudest), $"{moment}: {before}, {onTheWay}, {loudest}");
            }

        float Listen(double seconds) => game.Host.SteppedSound.Mix((int)(seconds * Sound.Rate)).Max(MathF.Abs);
    }

    private sealed class Foe : ICombatant
    {
        public CombatantType CombatantType => default;
        public Transform Transform { get; } = new SceneObject("Foe").Transform;
    }
}
