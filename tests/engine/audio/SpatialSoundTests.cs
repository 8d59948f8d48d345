/*
 * Checks how the positions of a source and of the listener shape the left and right channels.
 * Constant tones make the channel levels directly readable, while Tone.Steps shows which frame is
 * being played. A large MinDistance switches off the loss by distance in the tests that are about
 * direction.
 */
using Vimbrel.Tests.Kit;
using Xunit;

namespace Engine.Tests;

public sealed class SpatialSoundTests
{
    [Fact]
    public void Distant_sound_is_silent_but_keeps_playing()
    {
        using var game = new SteppedGame();
        var source = Tone.Source(Tone.Steps(200_000));
        source.SpatialBlend = 1f;
        game.Step(0.5);
        source.Transform.Position = new Vector3(100_000f, 100_000f, 100_000f);
        game.Step(0.5);
        Assert.All(game.Host.SteppedSound.Mix(100), static sample => Assert.Equal(0f, sample));
        // There is no listener in this test, and the sound is at full volume at the origin again.
        source.Transform.Position = Vector3.Zero;
        game.Host.SteppedSound.Mix(SoundMixer.Block);
        var position = source.SamplePosition;
        Assert.True(position > 47_000);
        // The value heard belongs to the current position, so playback went on during the silence
        // instead of resuming where it became inaudible.
        Assert.Equal((position + 1) / 1_000_000f, game.Host.SteppedSound.Mix(1)[0], 1e-7f);
    }

    /// <summary>
    /// Within MinDistance the volume is full, and at MaxDistance it is zero for both curves. Linear
    /// at 6: (10 - 6) / (10 - 2) = 0.5. The logarithmic value at 4 equals 2 / 4 times (10 - 4) /
    /// (10 - 2), which is 0.375.
    /// </summary>
    [Theory]
    [InlineData(AudioRolloff.Linear, 1f, 1f)]
    [InlineData(AudioRolloff.Linear, 2f, 1f)]
    [InlineData(AudioRolloff.Linear, 6f, 0.5f)]
    [InlineData(AudioRolloff.Linear, 10f, 0f)]
    [InlineData(AudioRolloff.Logarithmic, 2f, 1f)]
    [InlineData(AudioRolloff.Logarithmic, 4f, 0.375f)]
    [InlineData(AudioRolloff.Logarithmic, 10f, 0f)]
    public void Sound_volume_decreases_with_distance(AudioRolloff rolloff, float distance, float expected)
    {
        using var game = new SteppedGame();
        var ears = new SceneObject("Ears").Add<AudioListener>();
        ears.Transform.Position = new Vector3(5f, 0f, 0f);
        var source = Tone.Source(Tone.Constant(0.5f, 48_000));
        (source.MinDistance, source.MaxDistance, source.Rolloff, source.SpatialBlend) = (2f, 10f, rolloff, 1f);
        // Straight ahead of the listener, so that direction doesn't make the channels differ.
        source.Transform.Position = new Vector3(5f, 0f, distance);
        var heard = game.Host.SteppedSound.Mix(1);
        Assert.Equal(expected * 0.5f, heard[0], 1e-5f);
        Assert.Equal(expected * 0.5f, heard[1], 1e-5f);
    }

    [Fact]
    public void Sound_to_the_right_of_the_listener_is_heard_on_the_right()
    {
        using var game = new SteppedGame();
        var ears = new SceneObject("Ears").Add<AudioListener>();
        var source = Tone.Source(Tone.Constant(0.5f, 48_000));
        source.MinDistance = 100f;
        source.SpatialBlend = 1f;
        source.Transform.Position = new Vector3(3f, 0f, 0f);
        Assert.Equal([0f, 0.5f], game.Host.SteppedSound.Mix(1));

        // Turned around, the listener has the source on the left.
        ears.Transform.EulerAngles = new Vector3(0f, 180f, 0f);
        source.SpatialBlend = 0.5f;
        game.Host.SteppedSound.Mix(SoundMixer.Block);
        var heard = game.Host.SteppedSound.Mix(1);
        // A blend of 0.5 is the mean of the plain sound (0.5, 0.5) and the positioned sound (0.5,
        // 0), hence 0.5 and 0.25.
        Assert.Equal(0.5f, heard[0], 1e-5f);
        Assert.Equal(0.25f, heard[1], 1e-5f);
    }

    [Fact]
    public void Second_audio_listener_is_ignored_until_the_first_one_is_destroyed()
    {
        using var game = new SteppedGame();
        var first = new SceneObject("First").Add<AudioListener>();
        var second = new SceneObject("Second").Add<AudioListener>();
        var source = Tone.Source(Tone.Constant(0.5f, 480_000));
        (source.MinDistance, source.SpatialBlend) = (100f, 1f);
        first.Transform.Position = new Vector3(-3f, 0f, 0f);
        second.Transform.Position = new Vector3(3f, 0f, 0f);
        game.StepFrames(3);
        // The source at the origin is to the right of the first listener and to the left of the
        // second, so the channel tells which listener is used.
        Assert.Equal([0f, 0.5f], game.Host.SteppedSound.Mix(1));
        first.Object.Destroy();
        game.StepFrames(3);
        Assert.Equal([0.5f, 0f], game.Host.SteppedSound.Mix(1));
        // The warning names the listener that is in use, so the user can find it.
        Assert.Contains(game.Log, static entry => entry.Level == LogLevel.Warning
            && entry.Message.Contains("First", System.StringComparison.Ordinal));
    }
}
