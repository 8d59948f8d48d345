/*
 * Checks that sounds survive the way through a bundle. ContentBuilder writes them to the data
 * folder, PackagedData is initialised with that folder, and Open steps one frame so that the
 * bundle is ready. The results are judged by the samples that SteppedSound mixes on request.
 */
using System;
using Vimbrel.Tests.Kit;
using Xunit;

namespace Engine.Tests;

public sealed class BundledSoundTests
{
    [Fact]
    public void Audio_source_loaded_from_a_bundle_keeps_all_its_settings()
    {
        using var game = new SteppedGame();
        var builder = new ContentBuilder();
        builder.Bundle("music").AddTemplate("Music/Band", () =>
        {
            var mixer = AudioMixer.Create("Game");
            var music = mixer.AddGroup("Music");
            mixer.Expose("Music", music, -6.0206f);
            mixer.AddSnapshot("Calm");
            mixer.AddSnapshot("Duck", (music, -6.0206f));
            var band = new SceneObject("Band").Add<AudioSource>();
            (band.Clip, band.Group, band.PlayOnCreation, band.Loop, band.Volume) = (Tone.Constant(1f, 100), music, true, true, 0.5f);
            return band;
        });
        builder.Write(game.Host.DataFolder);
        PackagedData.Initialize(game.Host.DataFolder);
        var template = Open(game).Get<SceneObject>("Band")!;
        var source = template.Copy().Get<AudioSource>()!;
        Assert.True(source.IsPlaying);
        // The source's 0.5 times the group's 0.5 (-6.0206 dB) gives 0.25. A template that played
        // as well would raise the sum.
        Assert.Equal(0.25f, game.Host.SteppedSound.Mix(1)[0], 1e-4f);
        source.Group!.mixer!.snapshots[1].TransitionTo(0f);
        // Mixes one block and drops it, so that the change of level is complete before it is
        // measured: 0.25 times 0.5 is 0.125.
        game.Host.SteppedSound.Mix(SoundMixer.Block);
        Assert.Equal(0.125f, game.Host.SteppedSound.Mix(1)[0], 1e-4f);
        Assert.Empty(game.Log);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Compressed_sound_starts_immediately_at_any_playback_position(bool isUnpackedMeanwhile)
    {
        using var game = new SteppedGame();
        var samples = new float[200_000];
        var chance = new Random(1);
        // Multiples of 1/32768 within ±0.5 fit into 16 bits and stay below the range of the
        // limiter, so the results can be compared exactly.
        foreach (ref var sample in samples.AsSpan()) sample = chance.Next(short.MinValue / 2, short.MaxValue / 2) / 32768f;
        var played = new AudioClip("Song", samples, 2, Sound.Rate);
        var builder = new ContentBuilder();
        builder.Bundle("music").Add("Song", played);
        builder.Write(game.Host.DataFolder);
        PackagedData.Initialize(game.Host.DataFolder);
        var song = Open(game).Get<AudioClip>("Song")!;

        game.Host.HasWorkers = isUnpackedMeanwhile;
        var source = Tone.Source(song);
        // Positions count frames: in a stereo clip, frame 70,000 begins at sample 140,000, and 100
        // frames are 200 samples.
        source.SamplePosition = 70_000;
        Assert.Equal(samples[140_000..140_200], game.Host.SteppedSound.Mix(100));
        var all = new float[samples.Length];
        song.Read(all, 0);
        Assert.Equal(samples, all);

        // The stored clip must also sound like the original at another speed and across the end of a loop.
        source.Stop();
        game.Host.SteppedSound.Mix(SoundMixer.Block);
        Assert.Equal(Round(played), Round(song));

        float[] Round(AudioClip clip)
        {
            // 300 frames at a pitch of 0.83 use 249 frames of the clip, so playback from 99,900
            // crosses the end at 100,000 and gets to about 149.
            var circling = Tone.Source(clip);
            (circling.Loop, circling.Pitch, circling.SamplePosition) = (true, 0.83f, 99_900);
            var heard = game.Host.SteppedSound.Mix(300);
            circling.Stop();
            // Lets the stopped source fade out, or its rest would be heard in the next round.
            game.Host.SteppedSound.Mix(SoundMixer.Block);
            return heard;
        }
    }

    private static Bundle Open(SteppedGame game)
    {
        var opening = PackagedData.OpenBundle("AssetBundles/music");
        game.StepFrames(1);
        Assert.True(opening.IsCompletedSuccessfully);
        return opening.GetAwaiter().GetResult()!;
    }
}
