/*
 * Checks the playback of sounds down to single samples. Tone makes the clips and sources, and the
 * stepped sound output of SteppedGame hands over the mixed samples, either directly from Mix or
 * through Recording while the game steps. Mix counts frames, and Tone.Left picks one channel out
 * of its result. The expected numbers rely on an output of 48,000 frames per second. In clips from
 * Tone.Steps, sample i has the value (i + 1) / 1,000,000, so a heard value tells its position in
 * the clip.
 */
using System;
using System.Linq;
using Vimbrel.Tests.Kit;
using Xunit;

namespace Engine.Tests;

public sealed class AudioSourceTests
{
    [Fact]
    public void Sound_scheduled_for_the_end_of_another_sound_starts_without_a_gap()
    {
        using var game = new SteppedGame();
        var whole = Tone.Sine(48_000);
        // Both clips together make up the one sine, so a gap or an overlap at the cut would shift
        // the rest and fail the comparison below.
        var first = Tone.Source(Tone.Clip(whole[..20_011]));
        var second = Tone.Source(Tone.Clip(whole[20_011..]), plays: false);
        game.StepFrames(1);
        game.Host.SteppedSound.Recording = [];

        // Calculates when the first clip ends in the same way as an audio sequence: from two readings of the clock and the playback
        // position.
        game.StepFrames(5);
        double clock = Sound.Clock;
        var position = first.SamplePosition;
        game.StepFrames(1);
        // The clock and the position are read together before and after a frame. The quotient is
        // the length of a sample, and the remaining samples times this length give the delay:
        // 15,211 samples would be about 0.317 s.
        var secondsPerSample = (Sound.Clock - clock) / (first.SamplePosition - position);
        second.PlayAt(Sound.Clock + secondsPerSample * (first.Clip!.FrameCount - first.SamplePosition));
        game.Step(1.0);

        var heard = Tone.Left([.. game.Host.SteppedSound.Recording]);
        for (var frame = 0; frame < whole.Length; frame++) Assert.Equal(whole[frame], heard[frame], 1e-6f);
        Assert.False(first.IsPlaying || second.IsPlaying);
    }

    [Fact]
    public void Sound_stops_when_its_scene_is_replaced()
    {
        using var game = new SteppedGame();
        var music = game.Build(() => Tone.Source(Tone.Steps(48_000)));
        game.StepFrames(3);
        Assert.True(music.IsPlaying);
        game.Build(() => 0);
        game.StepFrames(2);
        Assert.False(music.IsPlaying);
    }

    [Theory]
    [InlineData(20.0)]
    [InlineData(50.0)]
    [InlineData(60.0)]
    [InlineData(144.0)]
    public void Audio_clock_stays_in_sync_with_playing_sounds_at_every_frame_rate(double rate)
    {
        using var game = new SteppedGame();
        game.StepFrames(3, 1.0 / rate);
        // At 48,000 samples per second the clip lasts over 4 s. It must outlast the 2 s of the
        // loop below, because the position of a finished sound returns to 0 and the loop would not
        // end.
        var source = Tone.Source(Tone.Steps(200_000));
        game.StepFrames(1, 1.0 / rate);
        var start = Sound.Clock + Sound.Latency;
        while (source.SamplePosition < 2.0 * Sound.Rate) game.StepFrames(1, 1.0 / rate);
        Assert.Equal(source.SamplePosition, (Sound.Clock - start) * Sound.Rate, 1.0);
    }

    [Fact]
    public void Pausing_audio_stops_all_sounds_except_those_set_to_ignore_the_pause()
    {
        using var game = new SteppedGame();
        var music = Tone.Source(Tone.Steps(48_000));
        var next = Tone.Source(Tone.Steps(48_000), plays: false);
        // Lasts 12.5 s and so is still audible at the end of the 10 s pause.
        var menu = Tone.Source(Tone.Constant(0.25f, 600_000));
        menu.IgnoreListenerPause = true;
        game.Step(0.5);
        // EndTime must be read before the pause, since it is infinite during one.
        next.PlayAt(music.EndTime);
        Sound.IsPaused = true;
        // Samples that were mixed before the pause are still played.
        game.StepFrames(4);
        var (position, clock) = (music.SamplePosition, Sound.Clock);

        game.Step(10.0);
        Assert.Equal(position, music.SamplePosition);
        Assert.Equal(10.0, Sound.Clock - clock, 1e-4);
        Assert.True(music.IsPlaying && next.IsPlaying);
        Assert.All(game.Host.SteppedSound.Mix(100), static sample => Assert.Equal(0.25f, sample));

        // After the pause, the next clip must still follow the music without a gap or an overlap.
        menu.Stop();
        Sound.IsPaused = false;
        // Lets the menu sound fade out before the recording, as its 0.25 would be added to the
        // samples at the join.
        game.Step(0.1);
        game.Host.SteppedSound.Recording = [];
        game.Step(0.6);
        var heard = Tone.Left([.. game.Host.SteppedSound.Recording]);
        // The music is past its own first sample, so this value marks the first sample of the next
        // clip. The sample before it must be the last of the music, 48,000 / 1,000,000 = 0.048.
        var join = Array.IndexOf(heard, 1 / 1_000_000f);
        Assert.Equal(0.048f, heard[join - 1], 1e-6f);
        Assert.Equal(2 / 1_000_000f, heard[join + 1], 1e-9f);
    }

    /// <summary>Only the last requested start time counts. A time in the past or NaN starts the clip immediately.</summary>
    [Theory]
    [InlineData(0.1, 4800)]
    [InlineData(0.0, 0)]
    [InlineData(-3.0, 0)]
    [InlineData(double.NaN, 0)]
    [InlineData(double.PositiveInfinity, -1)]
    public void Scheduled_sound_starts_at_exactly_the_given_time(double clock, int expected)
    {
        using var game = new SteppedGame();
        var source = Tone.Source(Tone.Steps(48_000), plays: false);
        source.PlayAt(0.05);
        source.PlayAt(clock);
        Assert.True(source.IsPlaying);
        // The index is the start time times 48,000, so 0.1 s gives 4800, while the earlier request
        // for 0.05 s would give 2400. FindIndex returns -1 if the whole 0.2 s are silent, as with
        // an infinite time.
        Assert.Equal(expected, Array.FindIndex(Tone.Left(game.Host.SteppedSound.Mix(9600)), static sample => sample != 0f));

        // A pause postpones scheduled clips. An infinite start time must not cause an overflow.
        Sound.IsPaused = true;
        game.StepFrames(2);
        Assert.True(source.IsPlaying);
    }

    [Fact]
    public void End_time_of_a_sound_is_known_only_while_it_plays()
    {
        using var game = new SteppedGame();
        var source = Tone.Source(Tone.Steps(48_000), plays: false);
        source.PlayAt(1.0);
        game.Step(0.5);
        Assert.Equal(double.PositiveInfinity, source.EndTime);
        game.Step(0.75);
        Assert.Equal(2.0, source.EndTime, 1e-4);
        Sound.IsPaused = true;
        game.Step(0.5);
        Assert.Equal(double.PositiveInfinity, source.EndTime);
        Sound.IsPaused = false;
        game.Step(0.1);
        // The pause of 0.5 s moves the end from 2.0 to 2.5 s, because the clock runs on while the
        // sound waits.
        Assert.Equal(2.5, source.EndTime, 1e-4);
    }

    [Fact]
    public void Playback_position_of_a_sound_can_be_set_exactly()
    {
        using var game = new SteppedGame();
        var source = Tone.Source(Tone.Steps(100_000));
        source.SamplePosition = 44_100;
        Assert.Equal(44_100, source.SamplePosition);
        Assert.Equal(44_101 / 1_000_000f, game.Host.SteppedSound.Mix(1)[0], 1e-9f);
        Assert.Equal(44_101, source.SamplePosition);

        // Valid positions here run from 0 to 99,999, one less than the frame count. A refused
        // value leaves the position unchanged.
        Assert.Throws<ArgumentOutOfRangeException>(() => source.SamplePosition = 100_000);
        Assert.Throws<ArgumentOutOfRangeException>(() => source.SamplePosition = -1);
        Assert.Equal(44_101, source.SamplePosition);
    }

    [Fact]
    public void Invalid_volume_or_pitch_of_a_sound_is_ignored()
    {
        using var game = new SteppedGame();
        var source = Tone.Source(Tone.Constant(0.5f, 48_000));
        Sound.IsPaused = true;
        // 0 / 0 gives NaN, calculated at run time because the divisor is parsed.
        source.Volume = 0f / float.Parse("0", System.Globalization.CultureInfo.InvariantCulture);
        source.Pitch = float.PositiveInfinity;
        source.Pan = float.NaN;
        game.StepFrames(2);
        Sound.IsPaused = false;
        // This block is discarded, so that the check sees the level after the sound has resumed.
        game.Host.SteppedSound.Mix(SoundMixer.Block);
        Assert.All(game.Host.SteppedSound.Mix(100), static sample => Assert.Equal(0.5f, sample));
        source.Volume = 1.7f;
        Assert.Equal(1f, source.Volume);
    }

    [Fact]
    public void Sounds_started_in_the_same_frame_begin_at_the_same_moment()
    {
        using var game = new SteppedGame();
        Tone.Source(Tone.Clip(0.125f));
        Tone.Source(Tone.Clip(0.25f));
        Tone.Source(Tone.Constant(1f, 48_000)).Stop();
        // 0.125 + 0.25 = 0.375, which floats hold exactly. The source that was stopped before
        // mixing adds nothing, not even a fade.
        Assert.Equal([0.375f, 0f, 0f], Tone.Left(game.Host.SteppedSound.Mix(3)));
    }

    [Fact]
    public void Looping_sound_repeats_without_a_gap()
    {
        using var game = new SteppedGame();
        var once = Tone.Source(Tone.Clip(0.1f, 0.2f, 0.3f));
        // A muted sound still runs to its end, so it adds nothing to the mix, but its final state
        // and position can be checked.
        once.Mute = true;
        var looping = Tone.Source(Tone.Clip(0.1f, 0.2f, 0.3f));
        looping.Loop = true;
        Assert.Equal([0.1f, 0.2f, 0.3f, 0.1f, 0.2f], Tone.Left(game.Host.SteppedSound.Mix(5)));
        Assert.False(once.IsPlaying);
        Assert.Equal(0, once.SamplePosition);
        Assert.True(looping.IsPlaying);
        // Five frames in a clip of three leave the position at 5 - 3 = 2.
        Assert.Equal(2, looping.SamplePosition);

        looping.Object.SetActive(false);
        Assert.False(looping.IsPlaying);
        looping.Play();
        Assert.False(looping.IsPlaying);
        looping.PlayOnCreation = true;
        looping.Object.SetActive(true);
        Assert.True(looping.IsPlaying);
    }

    /// <summary>
    /// A fast loop jumps past the end of its clip again and again. Even if the pitch is set to 0 at such a moment, the playback position
    /// must be inside the clip.
    /// </summary>
    [Theory]
    [InlineData(0)]
    [InlineData(1)]
    [InlineData(100)]
    public void Playback_position_of_a_looping_sound_stays_valid_when_its_pitch_becomes_zero(int frames)
    {
        using var game = new SteppedGame();
        var source = Tone.Source(Tone.Clip(Tone.Sine(frames, 5000.0, from: 1)));
        source.Loop = true;
        for (var moment = 0; moment < 50; moment++)
        {
            source.Pitch = 7.3f;
            // The extra frames shift the moment at which the pitch becomes 0, so that the loop is
            // caught at different positions.
            game.Host.SteppedSound.Mix(SoundMixer.Block + moment);
            source.Pitch = 0f;
            Assert.All(game.Host.SteppedSound.Mix(SoundMixer.Block), static sample => Assert.InRange(sample, -0.6f, 0.6f));
            source.Play();
            game.Host.SteppedSound.Mix(1);
        }
    }

    [Fact]
    public void Stopping_a_sound_causes_no_audible_click()
    {
        using var game = new SteppedGame();
        var source = Tone.Source(Tone.Constant(0.5f, 48_000));
        game.Host.SteppedSound.Mix(1000);
        source.Stop();
        var fading = Tone.Left(game.Host.SteppedSound.Mix(SoundMixer.Block * 2));
        Assert.InRange(fading[0], 0.45f, 0.5f);
        // Compares each sample with the next: the level may stay or fall by less than 0.002, but
        // must not rise.
        Assert.True(fading.Zip(fading.Skip(1)).All(static pair => pair.First - pair.Second is >= 0f and < 0.002f));
        Assert.Equal(0f, fading[SoundMixer.Block]);
    }

    [Fact]
    public void Sound_stops_when_its_audio_clip_is_destroyed()
    {
        using var game = new SteppedGame();
        var source = Tone.Source(Tone.Constant(0.5f, 48_000));
        game.StepFrames(1);
        source.Clip!.Destroy();
        Assert.False(source.IsPlaying);
        Assert.Null(source.Clip);
        game.StepFrames(2);
        Assert.All(game.Host.SteppedSound.Mix(10), static sample => Assert.Equal(0f, sample));
    }

    [Fact]
    public void Sample_rate_of_a_sound_file_does_not_change_its_audible_pitch()
    {
        using var game = new SteppedGame();
        var source = Tone.Source(new AudioClip("tone", Tone.Sine(44_100, 441.0, rate: 44_100), 1, 44_100));
        var expected = Tone.Sine(40_000, 441.0);
        var heard = Tone.Left(game.Host.SteppedSound.Mix(40_000));
        for (var frame = 0; frame < heard.Length; frame++) Assert.Equal(expected[frame], heard[frame], 1e-3f);
        // 40,000 output frames at 48,000 per second use 40,000 * 44,100 / 48,000 = 36,750 samples
        // of the clip.
        Assert.Equal(36_750, source.SamplePosition);

        source.Play();
        source.Pitch = 1e30f;
        source.Loop = true;
        Assert.All(game.Host.SteppedSound.Mix(1000), static sample => Assert.InRange(sample, -0.6f, 0.6f));

        source.Play();
        source.Pitch = 2f;
        heard = Tone.Left(game.Host.SteppedSound.Mix(20_000));
        expected = Tone.Sine(20_000, 882.0);
        // Starts after the first block, so the comparison covers the sound once the new pitch has
        // settled. At pitch 2, the 441 Hz tone sounds at 882 Hz.
        for (var frame = SoundMixer.Block; frame < heard.Length; frame++) Assert.Equal(expected[frame], heard[frame], 3e-3f);
    }
}
