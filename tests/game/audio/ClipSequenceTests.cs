/*
 * Tests how clip sequences schedule their clips, by listening to the mixed output. Each test
 * builds sources through Sounds, whose clips hold one constant level, so a sample value tells
 * which clip is audible, a zero is silence and a sum is an overlap. SteppedGame advances time only
 * when a test steps it. The tests then read either one mixed frame through Mix or every sample
 * collected in Recording.
 */
using System.Collections.Generic;
using System.Linq;
using Engine;
using Vimbrel.Tests.Kit;
using Xunit;

namespace Vimbrel.Tests.Audio;

public sealed class ClipSequenceTests
{
    [Theory]
    [InlineData(30_000, 48_000, 1f)]
    [InlineData(6_000, 48_000, 1f)]
    [InlineData(30_000, 48_000, 1.37f)]
    [InlineData(30_000, 44_100, 1f)]
    public void Audio_clips_in_a_sequence_play_without_gaps(int frames, int rate, float pitch)
    {
        using var game = new SteppedGame();
        // The three lengths differ slightly, so the joints between clips drift against the frame
        // and mixer block boundaries instead of repeating at one offset.
        var music = Sounds.Source<ControlledAudioSequence>(0f, Sounds.Clip(0.25f, frames, rate: rate),
            Sounds.Clip(0.25f, frames + 321, rate: rate), Sounds.Clip(0.25f, frames - 5, rate: rate));
        game.StepFrames(1);
        music.CachedAudioSource.Pitch = pitch;
        music.Play();
        game.StepFrames(1);
        var heard = game.Host.SteppedSound.Recording = [];
        for (var pause = 0; pause < 40; pause++)
        {
            // The game is paused at different moments. Some of them are between the scheduling of a clip and its start.
            game.StepFrames(7);
            TimeManager.Instance.PauseGame();
            game.StepFrames(3);
            TimeManager.Instance.UnPauseGame();
        }

        // The music fades out and in around each pause.
        Assert.DoesNotContain(heard, static sample => sample > 0.25f);
        // The upper bound allows, for each of 40 pauses and both channels, three silent frames of
        // 800 samples plus 1024 samples of fading. The lower bound of 1 proves that the pauses
        // were audible at all.
        Assert.InRange(heard.Count(static sample => sample < 0.25f), 1, 40 * 2 * (3 * 800 + 1024));
        // The last unpause has not been stepped yet, so its fade-in is let through and discarded
        // before the exact comparison.
        game.StepFrames(2);
        heard.Clear();
        game.Step(20.0);
        // A gap would show as 0 and an overlap as more than 0.25.
        Assert.All(heard, static sample => Assert.Equal(0.25f, sample));
    }

    [Fact]
    public void Very_long_frame_does_not_stop_the_music()
    {
        using var game = new SteppedGame();
        var music = Sounds.Source<ControlledAudioSequence>(0f, Sounds.Clip(0.25f, 24_000), Sounds.Clip(0.5f, 24_000));
        game.StepFrames(1);
        music.Play();
        game.StepFrames(2);
        // Both clips last 0.5 s, so everything scheduled beforehand runs out within this frame.
        game.StepFrames(1, frame: 2.0);
        game.StepFrames(1);
        Assert.Equal(0.5f, game.Host.SteppedSound.Mix(1)[0]);

        // The volume of the sequence applies to all of its clips.
        music.Volume = 0.5f;
        game.Step(0.5);
        // Half a second later the first clip is audible again: 0.25 * 0.5 = 0.125.
        Assert.Equal(0.125f, game.Host.SteppedSound.Mix(1)[0]);
        music.Stop();
        game.StepFrames(2);
        Assert.False(music.IsPlaying);
        Assert.Equal(0f, game.Host.SteppedSound.Mix(1)[0]);
    }

    [Fact]
    public void Audio_sequence_waits_until_a_more_important_voice_has_ended()
    {
        using var game = new SteppedGame();
        Resources.Provide("Dialogue/Srt/first", new TextAsset("1\n0:0:0,0\n[RatEvent]"));
        Resources.Provide("Dialogue/Srt/then", new TextAsset("1\n0:0:0,0\n[ToothEvent]"));
        var voice = Sounds.Source(1f, Sounds.Clip(0.5f, 24_000));
        var song = Sounds.Source<SubtitledAudioSequence>(4f, Sounds.Clip(0.25f, 24_000, "first"), Sounds.Clip(0.25f, 24_000, "then"));
        game.StepFrames(1);
        voice.Play();
        game.StepFrames(1);
        song.Play();
        game.Step(0.4);
        // Only the voice is heard. A lower number means a higher priority, so the song (4) yields
        // to the voice (1).
        Assert.Equal(0.5f, game.Host.SteppedSound.Mix(1)[0]);
        game.Step(0.2);
        Assert.Equal((0.25f, "first"), (game.Host.SteppedSound.Mix(1)[0], song.ClipName));

        // Beat events follow the audible clip, not the one already scheduled.
        var told = new List<string?>();
        foreach (var beat in (DialogueEvent[])[DialogueEvent.RatEvent, DialogueEvent.ToothEvent])
            DialogueManager.Instance.AddSubscriber(() => told.Add($"{beat} {song.ClipName}"), beat);
        game.Step(1.2);
        // Listening starts about 0.6 s after the voice, when the first clip has already sent its
        // event. The second clip follows at about 1.0 s and the first one again at 1.5 s, hence
        // this order.
        Assert.Equal(["ToothEvent then", "RatEvent first"], told);
    }

    [Fact]
    public void Each_audio_clip_in_a_sequence_can_use_its_own_mixer_group()
    {
        using var game = new SteppedGame();
        var mixer = AudioMixer.Create("Mixer");
        var quiet = mixer.AddGroup("Quiet");
        mixer.Expose("Quiet", quiet, -80f);
        var music = Sounds.Source<ControlledAudioSequenceOverrideOutput>(0f, Sounds.Clip(0.25f, 24_000), Sounds.Clip(0.25f, 24_000));
        music.groupOverrides = [null, quiet];
        game.StepFrames(1);
        music.Play();
        game.StepFrames(1);
        var heard = game.Host.SteppedSound.Recording = [];
        game.Step(1.0);
        // The sequence repeats every second, so any window of one second holds 24,000 frames of
        // each clip, with two samples per frame. The group at -80 dB must come out as exact zeros.
        Assert.Equal(2 * 24_000, heard.Count(static sample => sample == 0.25f));
        Assert.Equal(2 * 24_000, heard.Count(static sample => sample == 0f));
    }
}
