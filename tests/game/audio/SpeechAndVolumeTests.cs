/*
 * Tests the volume of sound groups, the mouth of the speaking hero, and music that fades out on
 * request. Objects are created inside game.Build, and the game is stepped before the results are
 * read, so that components have processed the changes.
 */
using System.Linq;
using Engine;
using Vimbrel.Tests.Kit;
using Xunit;

namespace Vimbrel.Tests.Audio;

public sealed class SpeechAndVolumeTests
{
    [Fact]
    public void Music_volume_is_multiplied_by_the_master_volume()
    {
        using var game = new SteppedGame();
        var sounds = SoundManager.Instance;
        sounds.SetSoundGroupControllerVolume(SoundGroupController.OptionsMaster, 0.5f);
        sounds.SetSoundGroupControllerVolume(SoundGroupController.OptionsMusic, 0.4f);
        game.StepFrames(2);
        // Effects and dialogue follow the master volume alone, while music is 0.5 * 0.4 = 0.2.
        Assert.Equal([0.5f, 0.5f, 0.2f],
            new[] { SoundGroup.Effect, SoundGroup.Dialogue, SoundGroup.Music }.Select(sounds.GetSoundGroupVolume));
    }

    [Fact]
    public void Hero_moves_his_mouth_while_he_speaks()
    {
        using var game = new SteppedGame();
        var (hero, line) = game.Build(static () =>
        {
            var hero = new SceneObject("Hero") { Tag = PlayerManager.PLAYER_TAG }.Add<Mouth>();
            hero.Object.Add<PlayerTalk>();
            var line = Sounds.Source<SubtitledAudioSource>(0f, Sounds.Clip(0.25f, 24_000));
            line.actorOwner = SubtitledAudioSource.ActorOwner.Player;
            return (hero, line);
        });
        game.StepFrames(2);
        line.Play();
        Assert.Same(PlayerManager.Talk, line.TalkAnimator);
        // Nine further registrations of one line must end together with it.
        for (var i = 0; i < 9; i++) hero.RegisterPlaying(line);
        game.StepFrames(2);
        Assert.True(hero.IsTalking);
        // Longer than the line, which lasts 24,000 frames or 0.5 s.
        game.Step(0.6);
        Assert.False(hero.IsTalking);
    }

    [Fact]
    public void Music_fades_out_before_it_stops()
    {
        using var game = new SteppedGame();
        var plays = game.Build(static () =>
        {
            var music = Sounds.Source<SubtitledAudioSource>(0f, Sounds.Clip(0.25f, 10 * Sound.Rate));
            var plays = music.Object.Add<SubtitledAudioSourcePingable>();
            // Far shorter than the ten-second clip, so the music can only stop because of the
            // fade, not because it has ended.
            plays.fadeOutDuration = 1f;
            return plays;
        });
        var music = plays.Get<SubtitledAudioSource>()!;
        game.StepFrames(2);
        plays.AppearPinged(null, new PingParameter(true));
        game.Step(0.5);
        // Starting does not fade in: the volume is full.
        Assert.Equal(1f, music.Volume);
        plays.AppearPinged(null, new PingParameter(false));
        game.Step(0.5);
        Assert.True(music.IsPlaying);
        // Halfway through the fade the source still plays at half volume. The tolerance allows for
        // about three frames.
        Assert.Equal(0.5f, music.Volume, 0.05f);
        // The total of 1.1 s exceeds the fade, after which the source must have stopped.
        game.Step(0.6);
        Assert.False(music.IsPlaying);
    }

    private sealed class Mouth : TalkingAnimator
    {
        public bool IsTalking => isTalking;
    }
}
