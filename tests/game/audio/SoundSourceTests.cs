/*
 * Tests single sound sources: which of several competing sounds may play, how clips are chosen,
 * and how volume, copies and saved states behave. A lower priority number is more important, and a
 * sound that is refused simply does not play. Most tests start a source, step the game so that the
 * mixer and the sources catch up, and then check IsPlaying, the clip name or the mixed level. Save
 * and Load pass the state of a source through a byte array.
 */
using Engine;
using QuenbyCore.State;
using QuenbyCore.Utility;
using Vimbrel.Tests.Kit;
using Xunit;

namespace Vimbrel.Tests.Audio;

public sealed class SoundSourceTests
{
    /// <summary>
    /// Shared by the tests and one second long, so it must not be destroyed by any of them.
    /// </summary>
    private static readonly AudioClip Second = Sounds.Clip(0.25f, Sound.Rate, "second");

    [Fact]
    public void Less_important_sound_can_play_after_a_more_important_one_has_ended()
    {
        using var game = new SteppedGame();
        var cue = Sounds.Source(5f, Second);
        game.StepFrames(1);
        // Each way of ending the voice must release its priority: stopping, deactivating,
        // destroying the object and destroying the clip.
        foreach (var end in (System.Action<ControlledAudioSource>[])[
            static voice => voice.Stop(),
            static voice => voice.Object.SetActive(false),
            static voice => voice.Object.Destroy(),
            static voice => voice.CachedAudioSource.Clip!.Destroy()])
        {
            // Every round needs a new source with its own clip, because some of the endings
            // destroy them.
            var voice = Sounds.Source(1f, Sounds.Clip(0.25f, Sound.Rate));
            voice.Play();
            // Playing the source again must not count as a second sound. Otherwise, other sounds would remain blocked after the source has
            // ended.
            voice.Play();
            game.StepFrames(2);
            cue.Play();
            // The cue (5) is refused while the voice (1) plays.
            Assert.False(cue.IsPlaying);
            end(voice);
            game.StepFrames(2);
            cue.Play();
            Assert.True(cue.IsPlaying);
            cue.Stop();
        }

        var silent = Sounds.Source(1f, Second);
        // A source that is inactive cannot be heard, so trying to play it must not block the cue.
        silent.Object.SetActive(false);
        silent.Play();
        cue.Play();
        Assert.True(cue.IsPlaying);
    }

    [Fact]
    public void Randomly_chosen_clips_that_start_in_the_same_frame_are_different()
    {
        using var game = new SteppedGame();
        game.StepFrames(1);
        AudioClip[] takes = [Second, Sounds.Clip(0.25f, Sound.Rate), Sounds.Clip(0.25f, Sound.Rate)];
        var (one, other) = (Sounds.Source(0f, takes), Sounds.Source(0f, takes));
        // Both sources share the same takes, so the choice of one has to take the other into
        // account.
        one.sequence = other.sequence = SequenceMode.UniqueRandom;
        for (var blow = 0; blow < 20; blow++)
        {
            one.Play();
            other.Play();
            Assert.NotSame(one.Clip, other.Clip);
            game.StepFrames(1);
        }
    }

    [Fact]
    public void Randomly_chosen_clips_do_not_change_the_random_numbers_of_the_game()
    {
        using var game = new SteppedGame();
        game.StepFrames(1);
        // Choosing a clip must leave the shared generator untouched, since its sequence would
        // otherwise depend on which sounds were played.
        var before = SharedRandom.State;
        var source = Sounds.Source(0f, Second, Sounds.Clip(0.25f, Sound.Rate));
        source.sequence = SequenceMode.UniqueRandom;
        source.Play();
        source.Play();
        Assert.Equal(before, SharedRandom.State);
    }

    [Fact]
    public void Detached_sound_keeps_playing_after_its_source_is_destroyed()
    {
        using var game = new SteppedGame();
        game.StepFrames(1);
        var cue = Sounds.Source(5f, Second);
        var cry = Sounds.Source(2f, Second);
        // Each call of Play now starts a separate copy that outlives the source. Although Loop is
        // set, the copies are expected to end after one pass once the source is gone.
        cry.disconnectAudioSource = cry.Loop = true;
        cry.Play();
        game.Step(0.5);
        cry.Play();
        game.StepFrames(2);
        cry.Object.Destroy();
        game.StepFrames(1);
        // Two copies overlap: 0.25 + 0.25.
        Assert.Equal(0.5f, game.Host.SteppedSound.Mix(1)[0]);

        // The first disconnected copy has ended, but the second one still plays.
        game.Step(0.6);
        cue.Play();
        Assert.False(cue.IsPlaying);
        Assert.Equal(0.25f, game.Host.SteppedSound.Mix(1)[0]);
        game.Step(0.5);
        cue.Play();
        Assert.True(cue.IsPlaying);
        Assert.DoesNotContain(game.Log, static entry => entry.Level == LogLevel.Error);
    }

    [Fact]
    public void Less_important_clip_never_interrupts_the_current_one()
    {
        using var game = new SteppedGame();
        game.StepFrames(1);
        var source = Sounds.Source(0f);
        // The priorities are 5, 6 and 3. While clip 0 plays, clip 1 is refused and clip 2 takes
        // over.
        source.prioritizedClips = new PrioritizedAudioClipCollection(new(Second, 5f), new(Sounds.Clip(1f, 100, "less"), 6f),
            new(Sounds.Clip(1f, 100, "more"), 3f));
        source.CachedAudioSource.Clip = Sounds.Clip(1f, 100, "own");
        source.Play(0);
        game.StepFrames(1);
        source.Play(1);
        Assert.Equal("second", source.ClipName);
        source.Play(2);
        Assert.Equal("more", source.ClipName);
        source.Play();
        // The source's own clip counts as an additional one after the three in the collection, so
        // it has index 3 of 4.
        Assert.Equal(("own", 3, 4), (source.ClipName, source.GetClipIndex(), source.ClipCount));
        // The index of a reference is one higher than that of the source, so 5 means 4, just past
        // the last valid index 3. This must be logged, not thrown.
        var reference = new ControlledAudioSourceClip { audioSource = source, index = 5 };
        reference.SafePlay();
        Assert.Contains(game.Log, static entry => entry.Message == "Cannot play index 4 of ControlledAudioSource.");
    }

    [Fact]
    public void Volume_of_a_sound_source_is_relative_to_its_configured_maximum()
    {
        using var game = new SteppedGame();
        var parts = new SceneObject("Lamp");
        // The object stays inactive until everything is configured, because the volume found on
        // activation becomes the maximum.
        parts.SetActive(false);
        parts.Add<AudioSource>().Volume = 0.8f;
        var source = parts.Add<ControlledAudioSource>();
        source.currentVolumeIsMaxVolume = true;
        parts.SetActive(true);
        source.Volume = 0.5f;
        // 0.5 * 0.8 = 0.4 reaches the audio source, while Volume still returns the relative 0.5.
        Assert.Equal(0.4f, source.CachedAudioSource.Volume, 1e-6f);
        Assert.Equal(0.5f, source.Volume, 1e-6f);
    }

    [Fact]
    public void Interrupted_sound_continues_at_the_same_point_after_loading()
    {
        using var game = new SteppedGame();
        game.StepFrames(1);
        var source = Sounds.Source(0f);
        source.prioritizedClips = new PrioritizedAudioClipCollection(new(Second, 5f), new(Sounds.Clip(0.5f, Sound.Rate, "other"), 1f));
        // Saved before anything plays, to check later that loading can also silence a source.
        var silence = Save(source);
        source.Play(0);
        game.Step(0.5);
        var position = source.TimeSamples;
        var playing = Save(source);

        // The more important clip replaces the first one, so loading has to restore the clip as
        // well as the position.
        source.Play(1);
        Load(source, playing);
        Assert.Equal(("second", position, true), (source.ClipName, source.TimeSamples, source.IsPlaying));
        game.StepFrames(5);
        // Five frames of 800 samples are at most 4000. The lower bound shows that the sound really
        // continues.
        Assert.InRange(source.TimeSamples, position + 1, position + 4000);
        Load(source, silence);
        Assert.False(source.IsPlaying);
        Assert.DoesNotContain(game.Log, static entry => entry.Level == LogLevel.Error);
    }

    [Fact]
    public void Copy_of_a_sound_source_does_not_interrupt_a_more_important_sound()
    {
        using var game = new SteppedGame();
        var original = Sounds.Source(5f, Second);
        original.Object.SetActive(false);
        // Set while the original is inactive, so that only the activated copies start by
        // themselves.
        original.PlayOnAwake = true;
        original.CachedAudioSource.Clip = Second;
        var voice = Sounds.Source(1f, Sounds.Clip(0.5f, Sound.Rate));
        // In the first round nothing competes, so the copy is heard until the voice interrupts it.
        // The voice is still playing in the second round, so that copy must stay silent. Its clip
        // is both in the collection and on the audio source, but counts once.
        foreach (var isHeard in (bool[])[true, false])
        {
            var copy = original.Copy();
            copy.Object.SetActive(true);
            game.StepFrames(2);
            Assert.Equal((1, isHeard), (copy.ClipCount, copy.IsPlaying));
            voice.Play();
            game.StepFrames(2);
            Assert.False(copy.IsPlaying);
        }
    }

    private static byte[] Save(ControlledAudioSource source)
    {
        var writer = new MemoryStreamStateWriter();
        source.GetState(writer);
        return writer.ToArray();
    }

    /// <summary>
    /// Also checks that loading reads exactly as many bytes as saving wrote.
    /// </summary>
    private static void Load(ControlledAudioSource source, byte[] state)
    {
        var reader = new MemoryStreamStateReader(state);
        source.SetState(reader);
        Assert.Equal(state.Length, reader.Position);
    }
}
