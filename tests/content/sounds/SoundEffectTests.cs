using System;
using System.Collections.Generic;
using System.Linq;
using Engine;
using Vimbrel.Tests.Kit;
using Xunit;

namespace Vimbrel.Content.Tests;

/// <summary>Tests the mixed sound when several sounds overlap, start or end.</summary>
public sealed class SoundEffectTests
{
    [Fact]
    public void Stars_that_appear_at_the_same_time_play_a_single_sound()
    {
        using var game = new SteppedGame();
        WholeGame.Launch("W01_L04");
        var player = new Rehearsal(game);
        player.Begin();
        var spill = Arena.All<OrbSpawnPingable>().First(static spill => spill.spawnInfos[0].orbTemplate is XPOrb);
        (spill.persistOrbs, spill.Transform.Position) = (true, Rehearsal.Hero + new Vector3(4f, 0.5f, 0f));
        spill.Spawn(12);
        player.Wait(0.1);
        Assert.Single(Heard("OrbRise"));
        player.Wait(2.0);
        player.GoBack();
        Assert.Equal(12, Arena.All<XPOrb>().Count);
        player.Wait(0.1);
        Assert.Empty(Heard("OrbRise"));
    }

    [Theory]
    [InlineData("W01_L01")]
    [InlineData("W03_L01")]
    public void Sound_is_played_when_a_room_shows_its_first_objective(string level)
    {
        using var game = new SteppedGame();
        WholeGame.Launch(level);
        new Rehearsal(game).Until(static () => Heard("Objective").Count > 0, "the chime is heard", 10.0);
    }

    [Fact]
    public void All_sounds_have_faded_out_when_the_screen_is_black()
    {
        using var game = new SteppedGame();
        WholeGame.Launch();
        var menu = MenuHand.PassTitle(game, "pad");
        AssertFades(() => menu.Choose("MENUITEM_NEWGAME"));
        WholePlayTests.Arrive(game, "W00_L01");
        AssertFades(static () =>
            SceneManager.LoadScene(SceneEntryPoint.W01_L04_E01, SceneManager.LoadMode.DirectTransition, doSave: true));
        WholePlayTests.Arrive(game, "W01_L04");
        AssertFades(static () => SceneManager.SetBack(Way.LoadCheckpoint));

        void AssertFades(Action leave)
        {
            game.Step(3.0);
            var heard = game.Host.SteppedSound.Recording = [];
            game.Step(2.0);
            var before = heard.Max(MathF.Abs);
            leave();
            for (var frames = 0; frames < 600 && ScreenFadeManager.ScreenFader!.T < 1f; frames++) game.StepFrames(1);
            Assert.InRange(heard.TakeLast(Sound.Rate / 20).Max(MathF.Abs), 0f, 0.1f * before);
            game.Host.SteppedSound.Recording = null;
        }
    }

    [Theory]
    [InlineData("W01_L06", "SPEAK_WORM_06", "SPEAK_SPIDERQUEEN_02")]
    [InlineData("W03_L03", "SPEAK_TOAD_02", "SONG_W3L03_FEAROFLOSS_ENCOUNTER02_INTROSONG_01")]
    public void Less_important_speech_is_silenced_by_more_important_speech(string level, string less, string more)
    {
        using var game = new SteppedGame();
        WholeGame.Launch(level);
        new Rehearsal(game).Begin();
        var voices = Arena.All<SubtitledAudioSource>();
        foreach (var line in (string[])[less, more, less])
        {
            voices.Find(voice => voice[0]?.Name == line)!.Play();
            game.Step(0.1);
        }

        Assert.Empty(Heard(less));
        Assert.Single(Heard(more));
    }

    [Fact]
    public void Only_the_death_sound_is_played_when_a_hit_kills_the_hero()
    {
        using var game = new SteppedGame();
        WholeGame.Launch("W01_L04");
        new Rehearsal(game).Begin();
        PlayerManager.Health!.Hit(100, overrideDamageTime: true);
        game.Step(0.1);
        Assert.Single(Heard("HeroDeath"));
        Assert.Empty(Heard("HeroHurt"));
    }

    [Fact]
    public void Heartbeat_pauses_with_the_game_and_ends_with_the_heros_death()
    {
        using var game = new SteppedGame();
        WholeGame.Launch("W01_L06");
        var player = new Rehearsal(game);
        player.Begin();
        PlayerManager.Health!.Health = 1;
        player.Until(static () => Heard("HeartBeat").Count > 0, "the heartbeat is heard in a fight");
        // It reaches its full volume after one second.
        player.Wait(1.0);
        player.Press(DeviceControl.Start);
        player.Wait(1.0);
        var heard = game.Host.SteppedSound.Recording = [];
        player.Wait(2.0);
        Assert.InRange(heard.Max(MathF.Abs), 0f, 0.1f);

        player.Press(DeviceControl.Start);
        player.Wait(1.5);
        Assert.Single(Heard("HeartBeat"));
        PlayerManager.Health.Hit(100, overrideDamageTime: true);
        player.Until(static () => Sound.IsPaused, "the room is loaded again");
        player.Until(static () =>
        {
            Assert.True(Sound.IsPaused || Heard("HeartBeat").Count == 0);
            return !SceneManager.IsUnderWay && PlayerManager.PlayerExists && PlayerManager.CanWalk;
        }, "he stands again");
    }

    [Fact]
    public void Each_step_of_a_volume_slider_changes_the_volume_audibly()
    {
        using var game = new SteppedGame();
        WholeGame.Launch("W00_L01");
        new Rehearsal(game).Begin();
        var volumes = DeprecatedAudioManager.Instance!.Get<AudioMixerVolumeController>()!;
        Assert.Equal((-80f, 0f), (volumes.MapValue(0f), volumes.MapValue(1f)));
        Assert.Equal(-10f, volumes.MapValue(0.5f), 0.5f);
        for (var step = 1; step < 10; step++)
            Assert.InRange(volumes.MapValue((step + 1) / 10f) - volumes.MapValue(step / 10f), 1.4f, 10.5f);
    }

    [Fact]
    public void Loom_makes_a_sound_while_it_sinks()
    {
        using var game = new SteppedGame();
        WholeGame.Launch("W01_L06");
        new Rehearsal(game).Begin();
        var sinks = new PingParameter { parameterType = PingParameterType.PlayDirection, playDirectionParameter = PlayDirection.Forward };
        Arena.All<TransformPingable>().Find(static mover => mover.Name == "Loom")!.AppearPinged(null, sinks);
        game.Step(1.0);
        Assert.Single(Heard("LoomSinks"));
    }

    /// <summary>Returns all sources that play a variant of a sound.</summary>
    private static List<AudioSource> Heard(string sound)
    {
        var heard = new List<AudioSource>();
        Sound.FindHeard(heard);
        return heard.FindAll(source => source.Clip!.Name.StartsWith(sound, StringComparison.Ordinal));
    }
}
