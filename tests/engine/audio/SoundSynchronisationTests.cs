/*
 * Compares two sources frame by frame by panning one fully to the left and the other fully to the
 * right, so the channels of a stereo frame show whether both are at the same position.
 * Neighbouring frames of Tone.Steps differ by about a millionth, so a shift of one frame exceeds
 * the tolerance of 1e-7. The last test checks the limiter on the sum of several sources.
 */
using System;
using System.Linq;
using Vimbrel.Tests.Kit;
using Xunit;

namespace Engine.Tests;

/// <summary>Tests sources that follow another source, or are moved to its playback position.</summary>
public sealed class SoundSynchronisationTests
{
    [Fact]
    public void Sound_that_follows_another_sound_stays_in_sync_with_it()
    {
        using var game = new SteppedGame();
        var drums = Tone.Source(Tone.Steps(90_001), plays: false);
        drums.Loop = true;
        var strings = Tone.Source(Tone.Steps(90_001), plays: false);
        (drums.Pan, strings.Pan, strings.Leader) = (-1f, 1f, drums);
        game.StepFrames(1);
        var heard = game.Host.SteppedSound.Recording = [];
        // The leader alone is started. The strings have to start, jump, pause and stop with it.
        drums.Play();
        game.Step(0.5);
        strings.Volume = 0f;
        game.Step(0.5);
        strings.Volume = 1f;
        // Leaves 10,001 frames before the end, so the next second also crosses the loop.
        drums.SamplePosition = 80_000;
        game.Step(1.0);
        Sound.IsPaused = true;
        game.Step(0.3);
        Sound.IsPaused = false;
        drums.Pitch = 0.9f;
        game.Step(1.0);
        Assert.Equal(drums.SamplePosition, strings.SamplePosition);
        drums.Stop();
        game.Step(0.2);
        Assert.False(strings.IsPlaying);

        var fading = SoundMixer.Block / (float)heard.Count;
        var apart = Enumerable.Range(0, heard.Count / 2).Count(frame => Math.Abs(heard[2 * frame] - heard[2 * frame + 1]) > 1e-7f);
        // The left and the right channel must be equal, except while the strings were silent and during the fades before and after that.
        Assert.InRange(apart, 0.45 * Sound.Rate, 0.5 * Sound.Rate + 4 * SoundMixer.Block);
        Assert.Equal(0f, heard[^1]);
    }

    [Fact]
    public void Sounds_set_to_the_same_playback_position_play_in_sync()
    {
        using var game = new SteppedGame();
        var first = Tone.Source(Tone.Steps(400_000));
        game.Step(0.5);
        var second = Tone.Source(Tone.Steps(400_000));
        (first.Pan, second.Pan) = (-1f, 1f);
        game.Step(0.2);
        second.SamplePosition = first.SamplePosition;
        // Gives the jump time to take effect before the channels are compared.
        game.StepFrames(2);
        var heard = game.Host.SteppedSound.Mix(10);
        for (var frame = 0; frame < 10; frame++) Assert.Equal(heard[2 * frame], heard[2 * frame + 1], 1e-7f);

        var steady = Tone.Source(Tone.Constant(0.25f, 400_000));
        (first.Volume, second.Volume) = (0f, 0f);
        game.Step(0.2);
        steady.SamplePosition = 100_000;
        // A jump within a constant tone must not be audible: the old and the new position have to
        // add up to 0.25 at each moment, without a gap or a peak.
        Assert.All(game.Host.SteppedSound.Mix(2 * SoundMixer.Block), static sample => Assert.Equal(0.25f, sample, 1e-3f));
    }

    [Fact]
    public void Audio_limiter_reduces_only_the_loud_parts_of_a_sound()
    {
        using var game = new SteppedGame();
        var loud = Tone.Sine(48_000).Select(static sample => sample * 1.2f).ToArray();
        for (var i = 0; i < 3; i++) Tone.Source(Tone.Clip(loud));
        var heard = Tone.Left(game.Host.SteppedSound.Mix(4_800));
        for (var frame = 0; frame < heard.Length; frame++)
        {
            var sum = loud[frame] * 3f;
            // Quiet samples must pass unchanged even right after loud ones, and at the same frame.
            // The limiter may therefore neither delay the sound nor lower its volume for a while.
            if (Math.Abs(sum) <= 0.6f) Assert.Equal(sum, heard[frame], 1e-6f);
            else Assert.InRange(Math.Abs(heard[frame]), 0.6f, 0.98f);
        }
    }
}
