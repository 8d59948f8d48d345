using System.Linq;
using Engine;
using QuenbyCore.Utility;
using Vimbrel.Tests.Kit;
using Xunit;

namespace QuenbyCore.Tests.Identifiable;

using ControlledAudioSource = QuenbyCore.Identifiable.ControlledAudioSource;
using ControlledAudioSourceClip = QuenbyCore.Identifiable.ControlledAudioSourceClip;

public sealed class ControlledAudioSourceTests
{
    [Theory]
    [InlineData(false, 0.5f)]
    [InlineData(true, 0.3f)]
    [InlineData(true, 0f)]
    public void Interrupted_sound_continues_at_the_same_point_after_loading(bool sceneIsReloaded, float volume)
    {
        using var game = new SteppedGame();
        var band = game.Build(MakeBand);
        game.StepFrames(2);
        band.Play(1);
        band.Volume = volume;
        game.Step(0.5);
        var saved = SavedState.Of(band);
        var position = band.TimeSamples;
        Assert.InRange(position, 20_000, 26_000);

        if (sceneIsReloaded) band = game.Build(MakeBand);
        else band.Play(0);
        game.StepFrames(2);
        saved.LoadInto(band);
        game.StepFrames(1);
        Assert.True(band.IsPlayingClip(1));
        Assert.InRange(band.TimeSamples - position, 0, 2000);
        Assert.Equal(volume, band.Volume, 1e-6f);
    }

    [Theory]
    [InlineData(0, "Drum")]
    [InlineData(1, "Flute")]
    [InlineData(2, "Own")]
    public void Clip_sequence_continues_with_the_next_clip_after_loading(int played, string next)
    {
        using var game = new SteppedGame();
        var band = game.Build(MakeBand);
        game.StepFrames(2);
        for (var i = 0; i < played; i++) band.Play();
        band.Stop();
        var saved = SavedState.Of(band);
        band.Play(1);
        saved.LoadInto(band);
        // Saves again before the loaded source has played a clip. This must not change its position in the sequence of clips.
        saved = SavedState.Of(band);
        band = game.Build(MakeBand);
        saved.LoadInto(band);
        band.Play();
        Assert.Equal(next, band.ClipName);
    }

    [Fact]
    public void Default_clip_of_an_audio_source_comes_last_in_its_list()
    {
        using var game = new SteppedGame();
        var band = game.Build(MakeBand);
        Assert.Equal(3, band.ClipCount);
        new ControlledAudioSourceClip { controlledAudioSource = band, index = 3 }.Play();
        Assert.Equal("Own", band.ClipName);
        new ControlledAudioSourceClip { controlledAudioSource = band, index = 4 }.Play();
        Assert.Equal("Cannot play index 3 of Band.", game.Log.Single().Message);
        Assert.Null(((ControlledAudioSourceClip?)null)?.ClipName);
    }

    private static ControlledAudioSource MakeBand()
    {
        var band = new SceneObject("Band").Add<ControlledAudioSource>();
        band.audioSource = band.Object.Add<AudioSource>();
        band.audioSource.Clip = Tone("Own");
        band.clips = [Tone("Drum"), Tone("Flute")];
        band.maxVolume = 0.5f;
        band.sequence = SequenceMode.SequentialCycle;
        return band;
    }

    private static AudioClip Tone(string name) => new(name, new float[96_000], 1, 48_000);
}
