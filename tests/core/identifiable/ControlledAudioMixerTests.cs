using Engine;
using QuenbyCore.LegacyManagers;
using Vimbrel.Tests.Kit;
using Xunit;

namespace QuenbyCore.Tests.Identifiable;

public sealed class ControlledAudioMixerTests
{
    [Fact]
    public void Sound_mixer_transition_continues_after_loading()
    {
        using var game = new SteppedGame();
        var mixer = AudioMixer.Create("Music");
        var band = mixer.AddGroup("Band");
        var calm = mixer.AddSnapshot("Calm", (band, -20f));
        var fight = mixer.AddSnapshot("Fight", (band, 0f));
        mixer.Expose("Volume", band);
        var collection = new AudioMixerInfoCollection();
        collection.Add(mixer, [calm, fight], 0, ["Volume"]);
        Resources.Provide(AudioManager.AUDIO_MIXER_INFO_COLLECTION_RESOURCES_PATH, collection);
        game.StepFrames(2);
        Assert.True(AudioManager.IsInSnapshot(calm));

        // A transition of 0 seconds is complete immediately.
        AudioManager.TransitionTo(fight, 0f);
        Assert.True(AudioManager.IsInSnapshot(fight));
        AudioManager.TransitionTo(calm, 0f);

        AudioManager.TransitionTo(fight, 1f);
        mixer.TrySetVolume("Volume", -6f);
        game.Step(0.5);
        var saved = SavedState.Of(AudioManager.Instance);
        Assert.Equal(0.5f, AudioManager.GetTransitionProgressTowards(fight), 0.05f);

        AudioManager.TransitionTo(calm, 0f);
        mixer.TrySetVolume("Volume", 0f);
        game.Step(2.0);
        saved.LoadInto(AudioManager.Instance);
        Assert.Equal(0.5f, AudioManager.GetTransitionProgressTowards(fight), 0.05f);
        Assert.True(mixer.TryGetVolume("Volume", out var volume));
        Assert.Equal(-6f, volume);
        game.Step(0.6);
        Assert.True(AudioManager.IsInSnapshot(fight));
    }
}
