/*
 * Checks how mixer volumes, snapshots and audio filters change the mixed sound. The tests play
 * constant tones, so one mixed sample shows the product of the volumes on its way to the output.
 * Sound is mixed when a test asks for it or steps the game, which makes the levels repeatable.
 */
using Vimbrel.Tests.Kit;
using Xunit;

namespace Engine.Tests;

public sealed class MixerTests
{
    /// <summary>
    /// Decibels for half the amplitude: 10 to the power of -6.0206 / 20 is 0.5.
    /// </summary>
    private const float Half = -6.0206f;

    [Fact]
    public void Mixer_snapshot_does_not_overwrite_the_volume_set_by_the_player()
    {
        using var game = new SteppedGame();
        var mixer = AudioMixer.Create("Game");
        var music = mixer.AddGroup("Music");
        mixer.Expose("Master", mixer.groups[0]);
        mixer.Expose("Music", music);
        var calm = mixer.AddSnapshot("Calm");
        var duck = mixer.AddSnapshot("Duck", (music, Half));
        var silent = mixer.AddSnapshot("Silent", (music, -80f));
        var source = Tone.Source(Tone.Constant(1f, 600_000));
        source.Group = music;
        Assert.True(mixer.TrySetVolume("Music", Half));

        Assert.Equal(0.5f, Heard(), 1e-4f);
        duck.TransitionTo(0f);
        // The volume of the player and that of the snapshot multiply: 0.5 times 0.5. When Calm
        // returns, the player's 0.5 is left.
        Assert.Equal(0.25f, Heard(), 1e-4f);
        silent.TransitionTo(0f);
        Assert.Equal(0f, Heard(), 1e-4f);
        calm.TransitionTo(0f);
        Assert.Equal(0.5f, Heard(), 1e-4f);
        Assert.True(mixer.TryGetVolume("Music", out var decibels));
        Assert.Equal(Half, decibels);

        mixer.TrySetVolume("Master", -80f);
        // Compared without a tolerance: -80 dB has to be full silence, although the plain formula
        // would leave a factor of 0.0001.
        Assert.Equal(0f, Heard());

        float Heard()
        {
            // The first block takes up the change of level and is dropped. The sample after it has
            // the final level.
            game.Host.SteppedSound.Mix(SoundMixer.Block);
            return game.Host.SteppedSound.Mix(1)[0];
        }
    }

    [Fact]
    public void Fade_between_mixer_snapshots_continues_while_the_game_is_paused()
    {
        using var game = new SteppedGame();
        var mixer = AudioMixer.Create("Game");
        var loud = mixer.AddSnapshot("Loud");
        var silent = mixer.AddSnapshot("Silent", (mixer.groups[0], -80f));
        var source = Tone.Source(Tone.Constant(0.5f, 600_000));
        source.Group = mixer.groups[0];
        // Keeps this source audible while Sound.IsPaused is set, so the fade can be measured.
        source.IgnoreListenerPause = true;
        Sound.IsPaused = true;
        game.StepFrames(1);

        silent.TransitionTo(1f);
        game.Step(0.5);
        // Halfway to silence the factor is 0.5, so the fade runs in amplitude. Halfway in decibels
        // would be -40 dB, a factor of 0.01.
        Assert.Equal(0.25f, game.Host.SteppedSound.Mix(1)[0], 0.03f);
        loud.TransitionTo(1f);
        game.Step(0.5);
        // The new fade starts from the level reached, not from silence: halfway between 0.5 and 1
        // is 0.75, times 0.5 is 0.375.
        Assert.Equal(0.375f, game.Host.SteppedSound.Mix(1)[0], 0.03f);
        game.Step(1.0);
        // The weights are relative: Loud gets 3/4 and Silent 1/4, which gives 0.75 times 0.5.
        mixer.TransitionTo([loud, silent], [3f, 1f], 0f);
        game.Host.SteppedSound.Mix(SoundMixer.Block);
        Assert.Equal(0.375f, game.Host.SteppedSound.Mix(1)[0], 1e-4f);
    }

    [Fact]
    public void Audio_filter_on_one_sound_does_not_change_other_sounds()
    {
        using var game = new SteppedGame();
        var source = Tone.Source(Tone.Constant(0.125f, 48_000));
        Tone.Source(Tone.Constant(0.0625f, 48_000));
        var filter = source.Object.Add<Doubler>();
        // 0.125 doubled plus 0.0625. A filter applied to the whole mix would give 0.375.
        Assert.Equal(0.3125f, game.Host.SteppedSound.Mix(64)[63]);
        filter.Fails = true;
        // A filter that throws is passed over, and its source is heard unchanged: 0.125 + 0.0625.
        // The error is logged once, though several mixes fail.
        Assert.Equal(0.1875f, game.Host.SteppedSound.Mix(64)[63]);
        game.Host.SteppedSound.Mix(64);
        Assert.Single(game.Log, static entry => entry.Level == LogLevel.Error && entry.Context is Doubler);
        new SceneObject("Ears").Add<AudioListener>().Object.Add<Doubler>();
        // A filter on the listener's object works on the sum of the sources: 0.1875 times 2.
        Assert.Equal(0.375f, game.Host.SteppedSound.Mix(64)[63]);
    }

    private sealed class Doubler : Component
    {
        public bool Fails { get; set; }

        protected internal override void OnAudioFilterRead(float[] samples, int channels)
        {
            // Thrown before any sample is changed, so the buffer still holds the unfiltered sound.
            if (Fails) throw new System.InvalidOperationException("This is a test exception.");
            for (var i = 0; i < samples.Length; i++) samples[i] *= 2f;
        }
    }

    [Fact]
    public void Unknown_mixer_parameters_and_invalid_volumes_are_rejected()
    {
        using var game = new SteppedGame();
        var mixer = AudioMixer.Create("Game");
        mixer.Expose("Master", mixer.groups[0], -3f);
        Assert.False(mixer.TrySetVolume("Drums", 0f));
        Assert.False(mixer.TryGetVolume("Drums", out _));
        // NaN would spread into each product it enters, so it is refused and the earlier -3 dB
        // stays.
        Assert.False(mixer.TrySetVolume("Master", float.NaN));
        Assert.True(mixer.TryGetVolume("Master", out var decibels));
        Assert.Equal(-3f, decibels);
    }
}
