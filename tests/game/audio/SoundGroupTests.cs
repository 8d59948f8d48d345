/*
 * Tests how volume settings combine for each sound group, and how a line owned by the player moves
 * the mouth of the hero. Both tests change the state of a stepped game and advance it a few frames
 * before reading the result.
 */
using System.Linq;
using Engine;
using Vimbrel.Tests.Kit;
using Xunit;

namespace Vimbrel.Tests.Audio;

public sealed class SoundGroupTests
{
    [Fact]
    public void A_group_is_as_loud_as_all_that_covers_it()
    {
        using var game = new SteppedGame();
        var sounds = SoundManager.Instance;
        sounds.SetSoundGroupControllerVolume(SoundGroupController.OptionsMaster, 0.5f);
        sounds.SetSoundGroupControllerVolume(SoundGroupController.OptionsMusic, 0.4f);
        game.StepFrames(2);
        // Only music is covered by two settings: 0.5 * 0.4 = 0.2.
        Assert.Equal([0.5f, 0.5f, 0.2f],
            new[] { SoundGroup.Effect, SoundGroup.Dialogue, SoundGroup.Music }.Select(sounds.GetSoundGroupVolume));
    }

    [Fact]
    public void The_hero_talks_while_one_of_his_lines_is_heard()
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
        // Registering the same line repeatedly must not count as several lines, or the hero would
        // still talk after its end.
        for (var i = 0; i < 9; i++) hero.RegisterPlaying(line);
        game.StepFrames(2);
        Assert.True(hero.IsTalking);
        // The line lasts 0.5 s, so it has ended by then.
        game.Step(0.6);
        Assert.False(hero.IsTalking);
    }

    /// <summary>
    /// Makes the inherited talking state readable for the test.
    /// </summary>
    private sealed class Mouth : TalkingAnimator
    {
        public bool IsTalking => isTalking;
    }
}
